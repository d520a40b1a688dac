#include "avatars/AvatarAuthentication.h"
#include "avatars/ExtendedAvatarAPIRequests.h"
#include "avatars/ReadyPlayerMeSystem.h"
#include "framework/messaging/MessageBus.h"
#include "platform/assets/AssetFolder.h"
#include "platform/base/File.h"
#include "platform/base/Jobs.h"
#include "platform/base/LogCapture.h"
#include "platform/base/Preferences.h"
#include "platform/figure/TestFigure.h"
#include "platform/frame/FrameLoop.h"
#include "player/settings/QualityConfig.h"
#include "propagator/ConstantValue.h"
#include "propagator/TestGraph.h"
#include "views/avatars/AvatarRenderSettings.h"
#include "views/avatars/ReadyPlayerMeDatabases.h"
#include "views/entities/ElementDataAssets.h"

#include <gmock/gmock.h>

#include <deque>
#include <filesystem>
#include <unistd.h>

namespace ZUB
{
namespace
{

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

// A fake service that replies only when the test tells it to.
class PatientService final : public IAvatarService
{
public:
    void Handle(WebRequest request, Reply reply) override
    {
        asked.push_back(request);
        _replies.push_back(std::move(reply));
    }
    void Answer(WebReply reply)
    {
        _replies.at(0)(std::move(reply));
        _replies.pop_front();
    }

    bool IsAsked() const { return !_replies.empty(); }

    std::vector<WebRequest> asked;

private:
    std::deque<Reply> _replies;
};

class AvatarsTest : public testing::Test
{
protected:
    AvatarsTest()
    {
        jobs.RunInPlace();
        assets.Register<IBattlerViewData>(
            std::make_shared<const Platform::AssetFolder>(
                "content/figures", std::initializer_list<std::string_view>{".glb"}),
            [](const std::string& path) {
                return std::make_shared<BattlerViewData>(
                    std::filesystem::path(path).stem(), Platform::FigureModel::FromGlb(Platform::ReadFile(path), path));
            });
    }
    ~AvatarsTest() override { std::filesystem::remove_all(path); }

    void Frames(int count = 4)
    {
        for (int i = 0; i < count; i++)
        {
            frames.Step(1.0 / 60);
            graph.graph.Propagate(true);
        }
    }
    void Answer(const std::string& body, int status = 200)
    {
        service.Answer({status, body});
        Frames();
    }

    const std::string path = "/dev/shm/zub avatars test " + std::to_string(getpid());
    const std::string sessionPath = path + "/session";
    Platform::Log::Capture log;
    Platform::FrameLoop frames;
    Platform::Jobs jobs{1};
    Platform::Assets assets{frames, jobs};
    Propagator::TestGraph graph;
    PatientService service;
    AvatarServiceClient client{service, frames};
    AvatarAuthentication authentication{client, sessionPath};
    ExtendedAvatarAPIRequests requests{authentication};
};

struct NoDevice final : IGraphicsDevice
{
    int MemoryMegabytes() const override { return 0; }
    void SetSamples(int /*samples*/) override {}
    void SetRenderScale(float /*scale*/) override {}
    void SetShadows(const Shadows& /*shadows*/) override {}
};

TEST_F(AvatarsTest, ViewsShareOneModelWhichIsWornUntilABetterOneComes)
{
    MessageBus bus;
    const auto preferences = Platform::OpenPreferences("");
    NoDevice device;
    QualityConfig quality(graph.graph, {1, 100}, bus, *preferences, frames, device);
    const auto choose = [&](AvatarQualityLevel level) {
        quality.SetQualityConfig(QualityConfigType::AvatarQuality, static_cast<int>(level));
        Frames();
    };
    choose(AvatarQualityLevel::Low);
    ReadyPlayerMeCacheWrapper cache;
    ReadyPlayerMeAvatarDatabase database(
        graph.graph, {{9000, 10000}, {100000000, 100001000}}, {client, requests, frames, jobs, assets}, cache,
        &quality);
    const std::string address = AvatarModelAddress("abc");
    auto first = database.RequestAsset(address);
    auto second = database.RequestAsset(address);
    Frames();
    ASSERT_EQ(service.asked.size(), 1U);
    EXPECT_THAT(service.asked[0].address, StartsWith(address + "?pose=T&lod=1&textureAtlas=512"));

    const std::string model = Platform::WriteGlb(Platform::MakeBody());
    Answer(model);
    const auto old = database.GetAsset(address);
    ASSERT_TRUE(old);

    choose(AvatarQualityLevel::High);
    ASSERT_EQ(service.asked.size(), 2U);
    EXPECT_THAT(service.asked[1].address, HasSubstr("lod=0&textureAtlas=1024"));
    EXPECT_EQ(database.GetAsset(address), old);
    Answer(model);
    EXPECT_NE(database.GetAsset(address), old);

    cache.ForceUpdate(address);
    EXPECT_EQ(service.asked.size(), 3U);
    EXPECT_FALSE(database.GetAsset(address)) << "the avatar has changed";
    first.Dispose();
    second.Dispose();
    Frames();
    Answer(model);
    EXPECT_FALSE(database.GetAsset(address)) << "released while it loads";

    database.Dispose();
}

TEST_F(AvatarsTest, SomebodyStandsInUntilTheServiceAnswers)
{
    ReadyPlayerMeCacheWrapper cache;
    ReadyPlayerMeAvatarDatabase database(
        graph.graph, {{9000, 10000}, {100000000, 100001000}}, {client, requests, frames, jobs, assets}, cache, nullptr);
    const std::string address = AvatarModelAddress("abc");
    const auto shown = [&] {
        const auto asset = database.GetAsset(address);
        return asset ? asset->Id() : "";
    };
    auto request = database.RequestAsset(address);
    Frames();
    Answer("no model");
    EXPECT_THAT(shown(), StartsWith("DefaultAvatar"));
    EXPECT_THAT(log.Texts(Platform::Log::Level::Error), ElementsAre(HasSubstr(address)));

    for (int passed = 0; passed < 60; ++passed) // all requests fail for a minute
    {
        if (service.IsAsked())
            Answer("{}", 500);
        frames.Step(1);
    }
    EXPECT_THAT(shown(), StartsWith("DefaultAvatar"));
    EXPECT_LT(service.asked.size(), 12U) << "it isn't to be overrun when it is back";
    for (int passed = 0; passed < 16 && !service.IsAsked(); ++passed)
        frames.Step(1);
    Answer(Platform::WriteGlb(Platform::MakeBody()));
    EXPECT_EQ(shown(), address);
    EXPECT_EQ(log.Texts(Platform::Log::Level::Error).size(), 1U) << "said once";

    request.Dispose();
    Frames();
    auto slow = database.RequestAsset(address);
    Frames();
    EXPECT_EQ(shown(), "");
    frames.Step(3.1);
    Frames();
    EXPECT_THAT(shown(), StartsWith("DefaultAvatar")) << "nobody's half of the poster stays empty";
    Answer(Platform::WriteGlb(Platform::MakeBody()));
    EXPECT_EQ(shown(), address);
    slow.Dispose();
    database.Dispose();
}

TEST_F(AvatarsTest, KeepsModelsUntilTheyChange)
{
    const auto preferences = Platform::OpenPreferences("");
    const auto open = [&] { return std::make_shared<AvatarModelCache>(path + "/models", *preferences); };
    auto models = open();
    const std::string address = AvatarModelAddress("abc");
    const auto load = [&](const std::function<void(ReadyPlayerMeCacheWrapper&)>& then) {
        ReadyPlayerMeCacheWrapper cache(models);
        ReadyPlayerMeAvatarDatabase database(
            graph.graph, {{9000, 10000}, {100000000, 100001000}}, {client, requests, frames, jobs, assets}, cache,
            nullptr);
        auto request = database.RequestAsset(address);
        Frames();
        then(cache);
        EXPECT_TRUE(database.GetAsset(address));
        request.Dispose();
        database.Dispose();
    };
    const std::string model = Platform::WriteGlb(Platform::MakeBody());
    load([&](auto&) { Answer(model); });
    models = open();
    load([&](auto& cache) {
        EXPECT_EQ(service.asked.size(), 1U) << "it is at hand after a restart";
        cache.ForceUpdate(address);
        Frames();
        EXPECT_EQ(service.asked.size(), 2U);
        Answer(model);
    });
    preferences->SetText("ReadyPlayerMeAvatarCacheVersion", "old");
    models = open();
    load([&](auto&) {
        ASSERT_EQ(service.asked.size(), 3U);
        Answer(model);
    });

    for (const auto& file : std::filesystem::recursive_directory_iterator(path + "/models"))
        if (file.is_regular_file())
            std::filesystem::resize_file(file, file.file_size() / 2);
    load([&](auto&) {
        ASSERT_EQ(service.asked.size(), 4U) << "what is damaged comes anew";
        Answer(model);
    });
    load([&](auto&) { EXPECT_EQ(service.asked.size(), 4U); });
    const auto setTime = [this](std::filesystem::file_time_type time) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(path + "/models"))
            std::filesystem::last_write_time(file, time);
    };
    setTime(std::filesystem::last_write_time("/proc/self/exe"));
    load([&](auto&) {
        ASSERT_EQ(service.asked.size(), 5U) << "an older version of the game knew fewer bones";
        Answer(model);
    });
    setTime(std::filesystem::file_time_type::clock::now() + std::chrono::hours(1));
    load([&](auto&) {
        ASSERT_EQ(service.asked.size(), 6U) << "the clock was ahead, so nobody knows the model's age";
        Answer(model);
    });

    // A model that was requested before the avatar changed isn't cached.
    const auto moment = models->Generation();
    models->Forget(address);
    models->Keep(address, "", model, moment);
    EXPECT_FALSE(models->Find(address, ""));
}

TEST_F(AvatarsTest, KeepsTheSessionSecretAndAlive)
{
    const auto session = [](const char* token) {
        return std::string(R"({"data":{"id":"u","token":")") + token + R"(","refreshToken":"r"}})";
    };
    ReadyPlayerMeSystem system(graph.graph, {1000, 2000}, authentication, frames);
    const auto signIn = system.LoginAsAnonymous({});
    Answer(session("t1"));
    EXPECT_TRUE(signIn.IsCompleted());

    // An expired token is refreshed, and the request is sent again.
    const auto avatars = requests.GetUserAvatars("u");
    EXPECT_EQ(
        service.asked.back().address, "https://api.zub.example/v1/avatars/?userId=u&select=id,partner,data.bodyType");
    Answer(R"({"message":"over"})", 401);
    Answer(session("t2"));
    EXPECT_EQ(service.asked.back().headers["Authorization"], "Bearer t2");
    Answer(R"({"data":[{"id":"a","data":{"bodyType":"fullbody"}},{"id":"b","data":{"bodyType":"halfbody"}}]})");
    ASSERT_TRUE(avatars.IsCompleted());
    EXPECT_EQ(avatars.Result().size(), 1U);
    EXPECT_EQ(AvatarAuthentication(client, sessionPath).Session().token, "t2");
    EXPECT_EQ(
        std::filesystem::status(sessionPath).permissions(),
        std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);

    // Two requests with the same expired token refresh it only once, because each refresh token works only once.
    const auto first = requests.GetUserAvatars("u");
    const auto second = requests.GetUserAvatars("u");
    Answer("{}", 401);
    Answer("{}", 401);
    Answer(session("t3"));
    Answer(R"({"data":[]})");
    Answer(R"({"data":[]})");
    EXPECT_TRUE(first.IsCompleted());
    EXPECT_TRUE(second.IsCompleted());
    EXPECT_EQ(system.UserSession().token, "t3");

    const auto withCode = system.LoginWithCode("1234", {});
    Answer("{}", 403);
    EXPECT_TRUE(withCode.IsFailed());
    EXPECT_EQ(system.UserSession().token, "t3");
    EXPECT_THAT(log.Texts(Platform::Log::Level::Info), testing::Not(testing::Contains(HasSubstr("t1"))));

    const auto last = requests.GetUserAvatars("u");
    Answer("{}", 401);
    EXPECT_TRUE(system.IsLoggedIn());
    Answer("{}", 401);
    EXPECT_TRUE(last.IsFailed());
    EXPECT_FALSE(system.IsLoggedIn()) << "nothing but another sign-in helps";
    EXPECT_FALSE(system.WaitForUserSession({}).HasEnded()) << "the old user is of no use";

    Platform::WriteFile(sessionPath, "{\"Id\":");
    EXPECT_FALSE(AvatarAuthentication(client, sessionPath).IsSignedIn());
}

TEST_F(AvatarsTest, AsksInTheServicesWords)
{
    const std::string avatars = "https://api.zub.example/v2/avatars";
    const auto expect = [&](const std::string& method, const std::string& address) {
        ASSERT_FALSE(service.asked.empty());
        EXPECT_EQ(service.asked.back().method + " " + service.asked.back().address, method + " " + address);
    };
    requests.GetAvatar("a", false, "").Forget();
    expect("GET", avatars + "/a.glb?");
    requests.GetAvatar("a", true, "lod=1").Forget();
    expect("GET", avatars + "/a.glb?lod=1&preview=true");
    requests.GetAvatarColors("a", AssetType::HairStyle).Forget();
    expect("GET", avatars + "/a/colors?type=skin,beard,hair,eyebrow");
    requests.GetAvatarColors("a", AssetType::HairColor).Forget();
    expect("GET", avatars + "/a/colors?type=hair");
    requests.DeleteAvatar("a", false).Forget();
    expect("DELETE", avatars + "/a/");
    requests.DeleteAvatar("a", true).Forget();
    expect("DELETE", avatars + "/a/draft");
    requests.UpdateAvatar("a", {.assets = {{AssetType::Glasses, ""}}}).Forget();
    expect("PATCH", avatars + "/a?responseType=json");
    EXPECT_EQ(service.asked.back().body, "{\n  \"data\": {\n    \"assets\": {\n      \"glasses\": \"\"\n    }\n  }\n}");

    requests.UpdateAvatar("a", {.base64Image = "bWU="}).Forget();
    EXPECT_EQ(service.asked.back().body, "{\n  \"data\": {\n    \"base64Image\": \"bWU=\"\n  }\n}");

    const std::size_t count = service.asked.size();
    EXPECT_TRUE(requests.SaveAvatar("").IsFailed());
    EXPECT_TRUE(requests.SaveAvatar("../a").IsFailed());
    EXPECT_EQ(service.asked.size(), count);

    AvatarRenderSettings portrait{.blendShapes = {{"jawOpen", 0.5F}}};
    EXPECT_EQ(
        AvatarPortraitAddress("https://models.zub.example/a.glb", portrait.Query(256)),
        "https://models.zub.example/a.png?blendShapes%5BjawOpen%5D=0.5&camera=portrait&size=256&background=0,0,0");
}

} // namespace
} // namespace ZUB

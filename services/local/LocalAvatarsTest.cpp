#include "services/local/LocalAvatars.h"

#include "services/local/AvatarStudio.h"
#include "services/local/TestFolder.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include <atomic>
#include <filesystem>
#include <fstream>

namespace ZUB
{
namespace
{

using Json = nlohmann::json;

// Instead of models and portraits, makes texts that list what the avatar wears.
class FakeStudio final : public IAvatarStudio
{
public:
    const std::vector<Asset>& Assets(bool isFeminine) const override { return isFeminine ? _assets : _masculine; }
    const std::vector<AvatarParts>& Templates() const override { return _templates; }
    const std::vector<std::string>& Colors(const std::string& kind) const override
    {
        return kind == "skin" || kind == "hair" ? _colors : _none;
    }
    std::string MakeModel(const AvatarParts& parts, const Query&) const override
    {
        ++models;
        return Json(parts.assets).dump();
    }
    std::string TakePortrait(const std::string& model, const Query&) const override { return "portrait of " + model; }
    std::string PaintIcon(const Asset& asset, bool isFeminine) const override
    {
        return (isFeminine ? "her " : "his ") + asset.id;
    }
    std::map<std::string, std::string> ColorsOf(std::string_view photo) const override
    {
        if (photo != "me")
            throw std::runtime_error("no photo");
        return {{"skinColor", "1"}, {"hairColor", "0"}};
    }

    mutable std::atomic<int> models = 0;

private:
    std::vector<Asset> _assets{{"hairStyle", "Buns"}, {"glasses", "Round"}};
    std::vector<Asset> _masculine{{"beardStyle", "Block"}};
    std::vector<AvatarParts> _templates{{false, {{"glasses", "Round"}}}, {true, {}}};
    std::vector<std::string> _colors{"#000000", "#ffffff"};
    std::vector<std::string> _none;
};

class LocalAvatarsTest : public testing::Test
{
protected:
    WebReply Ask(const std::string& method, const std::string& address, const std::string& body = "")
    {
        WebReply answer;
        service->Handle({method, address, {{"Authorization", "Bearer " + token}}, body}, [&answer](WebReply reply) {
            answer = std::move(reply);
        });
        return answer;
    }
    Json Data(const std::string& method, const std::string& path, const std::string& body = "")
    {
        const WebReply reply = Ask(method, "https://api.zub.example/" + path, body);
        EXPECT_EQ(reply.status, 200) << method << ' ' << path << ": " << reply.body;
        return reply.body.empty() ? Json() : Json::parse(reply.body).at("data");
    }
    int Refusal(const std::string& method, const std::string& path, const std::string& body = "")
    {
        return Ask(method, "https://api.zub.example/" + path, body).status;
    }
    std::string Show(const std::string& file) { return Ask("GET", "https://models.zub.example/" + file).body; }
    std::string MakeAvatar()
    {
        return Data(
            "POST", "v2/avatars/templates/Template0", R"({"data":{"partner":"zub","bodyType":"fullbody"}})")["id"];
    }

    TestFolder folder;
    FakeStudio studio;
    std::unique_ptr<LocalAvatars> service = std::make_unique<LocalAvatars>(
        LocalAvatarSettings{.folder = folder.File("avatars"), .hasThread = false}, studio);
    std::string token;
};

TEST_F(LocalAvatarsTest, KeepsWhatAPlayerHasMade)
{
    token = Data("POST", "v1/users", "{}")["token"];
    const std::string id = MakeAvatar();
    const std::string avatar = "v2/avatars/" + id;
    Data("PATCH", avatar + "?responseType=json", R"({"data":{"assets":{"glasses":"","hairStyle":"Buns"}}})");
    EXPECT_EQ(Ask("GET", "https://models.zub.example/" + id + ".glb").status, 404)
        << "a draft is nobody else's business";
    EXPECT_EQ(Data("GET", avatar + ".json?preview=true")["assets"], Json({{"hairStyle", "Buns"}}));
    Data("PUT", avatar);

    // The saved avatar survives a restart, and other players can see it.
    service = std::make_unique<LocalAvatars>(
        LocalAvatarSettings{.folder = folder.File("avatars"), .hasThread = false}, studio);
    EXPECT_EQ(Data("GET", "v1/avatars/?userId=x&select=id")[0]["id"], id);
    EXPECT_EQ(Show(id + ".glb?lod=0"), R"({"hairStyle":"Buns"})");
    EXPECT_EQ(Show(id + ".png?size=256"), R"(portrait of {"hairStyle":"Buns"})");
    const int made = studio.models;
    Show(id + ".glb?lod=0");
    EXPECT_EQ(studio.models, made) << "it is made once";

    Data("PATCH", avatar + "?responseType=json", R"({"data":{"base64Image":"bWU="}})");
    EXPECT_EQ(Show(id + ".glb?lod=0"), R"({"hairStyle":"Buns"})") << "the change isn't saved yet";
    Data("PUT", avatar);
    EXPECT_EQ(Show(id + ".glb?lod=0"), R"({"hairColor":"0","hairStyle":"Buns","skinColor":"1"})");

    Data("DELETE", avatar + "/");
    EXPECT_EQ(Ask("GET", "https://models.zub.example/" + id + ".glb").status, 404);
}

TEST_F(LocalAvatarsTest, TheGamesOwnFightersAreMadePlainerForSlowDevices)
{
    const std::string models = folder.File("models");
    std::filesystem::create_directories(models);
    std::ofstream(models + "/DefaultAvatar0.glb") << "authored";
    service = std::make_unique<LocalAvatars>(
        LocalAvatarSettings{.folder = folder.File("avatars"), .modelFolder = models, .hasThread = false}, studio);
    EXPECT_EQ(Show("DefaultAvatar0.glb?lod=0&morphTargets=ARKit"), "authored");
    const char* const plain = R"({"glasses":"Round"})";
    EXPECT_EQ(Show("DefaultAvatar0.glb?lod=1&morphTargets=ARKit"), plain);
    EXPECT_EQ(Show("DefaultAvatar0.glb?lod=0&morphTargets=none"), plain);
}

TEST_F(LocalAvatarsTest, NobodyFillsTheDisk)
{
    token = Data("POST", "v1/users", "{}")["token"];
    const std::string worn = MakeAvatar();
    Data("PUT", "v2/avatars/" + worn);
    const std::string leftover = folder.File("avatars/" + worn + "/avatar.json.a1B2c3");
    std::ofstream(leftover) << "half an av";
    std::filesystem::last_write_time(leftover, std::filesystem::file_time_type::clock::now() - std::chrono::hours(1));

    service = std::make_unique<LocalAvatars>(
        LocalAvatarSettings{.folder = folder.File("avatars"), .hasThread = false}, studio);
    std::string latest;
    for (int i = 0; i < 30; ++i)
        latest = MakeAvatar();
    const Json avatars = Data("GET", "v1/avatars");
    ASSERT_EQ(avatars.size(), 2U) << "nobody comes back to what was never saved";
    EXPECT_EQ(avatars.front()["id"], worn);
    EXPECT_EQ(avatars.back()["id"], latest);
    constexpr int k_otherFolders = 1; // the folder with the users
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.File("avatars")), {}), 2 + k_otherFolders);
    EXPECT_FALSE(std::filesystem::exists(leftover));

    for (int saved = 2; Data("PUT", "v2/avatars/" + latest), saved < 10; ++saved)
        latest = MakeAvatar();
    EXPECT_EQ(Refusal("POST", "v2/avatars/templates/Template0", R"({"data":{"partner":"zub"}})"), 403);
    EXPECT_EQ(Data("GET", "v1/avatars").size(), 10U) << "what was saved stays";
}

TEST_F(LocalAvatarsTest, AnUnchangedCopyIsTheFighterHimself)
{
    token = Data("POST", "v1/users", "{}")["token"];
    const std::string id = MakeAvatar();
    const auto show = [&] { return Show(id + ".glb?lod=0") + Show(id + ".png?pose=power-stance") + Show(id + ".png"); };
    const std::string original =
        Show("DefaultAvatar0.glb") + Show("DefaultAvatar0.png?pose=power-stance") + Show("DefaultAvatar0.png");
    Data("PUT", "v2/avatars/" + id);
    EXPECT_TRUE(show() == original);
    Data("PATCH", "v2/avatars/" + id, R"({"data":{"assets":{"hairStyle":"Buns"}}})");
    Data("PUT", "v2/avatars/" + id);
    EXPECT_EQ(Show(id + ".glb"), R"({"glasses":"Round","hairStyle":"Buns"})");

    std::ofstream(folder.File("avatars/" + id + "/avatar.json")) << "{\"owner";
    EXPECT_EQ(Refusal("GET", "v2/avatars/" + id + ".json"), 404) << "as if it were lost";
    MakeAvatar();
}

TEST_F(LocalAvatarsTest, ListsWhatEachGenderCanWear)
{
    token = Data("POST", "v1/users", "{}")["token"];
    const Json hers = Data("GET", "v1/assets?gender=feminine");
    ASSERT_EQ(hers.size(), 2U);
    EXPECT_EQ(hers[0]["type"], "hairStyle");
    EXPECT_EQ(Ask("GET", hers[0]["iconUrl"]).body, "her Buns");
    const Json his = Data("GET", "v1/assets?gender=masculine");
    ASSERT_EQ(his.size(), 1U);
    EXPECT_EQ(Ask("GET", his[0]["iconUrl"]).body, "his Block");
    EXPECT_EQ(Refusal("GET", "v1/icons/masculine/hairStyle/..%2FBuns.png"), 404);
}

TEST_F(LocalAvatarsTest, ShowsWhatOthersWearToWhoeverCopiesIt)
{
    token = Data("POST", "v1/users", "{}")["token"];
    const std::string avatar = "v2/avatars/" + MakeAvatar();
    Data("PUT", avatar);
    Data("PATCH", avatar, R"({"data":{"assets":{"hairStyle":"Buns"}}})");
    token = Data("POST", "v1/users", "{}")["token"];
    EXPECT_EQ(Data("GET", avatar + ".json?")["assets"], Json({{"glasses", "Round"}}));
    EXPECT_EQ(Refusal("GET", avatar + ".json?preview=true"), 403);
    EXPECT_EQ(Data("GET", "v2/avatars/DefaultAvatar1.json?")["gender"], "feminine");
    EXPECT_EQ(Refusal("PATCH", "v2/avatars/DefaultAvatar1", "{}"), 403);
}

TEST_F(LocalAvatarsTest, RefusesWhatIsNobodysRight)
{
    EXPECT_EQ(Refusal("GET", "v1/avatars"), 401);
    const Json first = Data("POST", "v1/users", "{}");
    token = first["token"];
    const std::string avatar = "v2/avatars/" + MakeAvatar();
    EXPECT_EQ(Refusal("PATCH", avatar, R"({"data":{"assets":{"hairStyle":"Crown"}}})"), 400);
    EXPECT_EQ(Refusal("PATCH", avatar, R"({"data":{"base64Image":"bWV0"}})"), 400);
    EXPECT_EQ(Refusal("PATCH", avatar, "nonsense"), 400);
    const std::string endless(1'000'000, 'a');
    EXPECT_EQ(Refusal("PATCH", avatar, R"({"data":{"gender":")" + endless + "\"}}"), 400);
    EXPECT_EQ(Refusal("POST", "v2/avatars", R"({"data":{"partner":")" + endless + "\"}}"), 400);
    const std::string deep = std::string(200'000, '[') + std::string(200'000, ']');
    EXPECT_EQ(Refusal("POST", "v2/avatars", R"({"data":{"gender":"masculine","partner":)" + deep + "}}"), 400);

    token = Data("POST", "v1/users", "{}")["token"];
    EXPECT_EQ(Refusal("PATCH", avatar, "{}"), 403);
    EXPECT_EQ(Refusal("DELETE", avatar + "/"), 403);
    for (const char* file : {"..%2Fusers.glb", "../users/a.glb", ".glb", "users.glb", "a.png.glb"})
        EXPECT_EQ(Ask("GET", std::string("https://models.zub.example/") + file).status, 404) << file;
    EXPECT_EQ(Ask("GET", "https://models.zub.example.evil/a.glb").status, 404);

    token = Data("POST", "v1/auth/refresh", Json{{"data", {{"refreshToken", first["refreshToken"]}}}}.dump())["token"];
    Data("GET", avatar + ".json?preview=true");
    const std::string renewed = std::exchange(token, first["token"]);
    EXPECT_EQ(Refusal("GET", avatar + ".json"), 401) << "the old token is void";

    token = renewed;
    std::ofstream(folder.File("avatars/users/" + first["id"].get<std::string>() + ".json")) << "{\"token";
    EXPECT_EQ(Refusal("GET", avatar + ".json"), 401) << "whose file is damaged, they sign in anew";
}

} // namespace
} // namespace ZUB

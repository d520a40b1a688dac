#include "views/main/avatar/AvatarCreator.h"

#include "avatars/AvatarAuthentication.h"
#include "avatars/ReadyPlayerMeSystem.h"
#include "framework/screens/BattlerCameraModel.h"
#include "framework/screens/ReadyPlayerMeAvatarCreatorModel.h"
#include "framework/screens/Screens.h"
#include "metagame/PlayerData.h"
#include "platform/base/Jobs.h"
#include "platform/ui/GridGroup.h"
#include "platform/ui/ScrollView.h"
#include "services/AvatarServiceClient.h"
#include "services/local/TestFolder.h"
#include "views/avatars/AvatarAssetRequests.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/entities/IElementData.h"
#include "views/entities/MetagameBattler.h"
#include "views/framework/TestScreens.h"
#include "views/main/avatar/AvatarCreatorView.h"
#include "views/main/avatar/AvatarItems.h"
#include "views/main/common/BattlerCamera.h"
#include "views/main/common/CameraDragger.h"
#include "views/main/common/Currencies.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;
using testing::ElementsAre;

TEST(ColorFromHex, IsWhiteForWhatIsNoColor)
{
    constexpr Color k_white{1, 1, 1, 1};
    for (const auto& [text, color] : std::initializer_list<std::pair<const char*, Color>>{
             {"#ff0000", {1, 0, 0, 1}},
             {"#0f0", {0, 1, 0, 1}},
             {"#00f0", {0, 0, 1, 0}},
             {"#0000ff00", {0, 0, 1, 0}},
             {"", k_white},
             {"#", k_white},
             {"ff0000", k_white},
             {"#ff00", {1, 1, 0, 0}},
             {"#ff00z0", k_white},
             {"#-10000", k_white}})
        EXPECT_EQ(ColorFromHex(text), color) << text;
}

// A fake service that replies only when the test tells it to.
struct PatientService final : IAvatarService
{
    void Handle(WebRequest request, Reply reply) override { asked.emplace_back(request.address, std::move(reply)); }
    // Answers the latest request whose URL contains `part`.
    void Answer(const std::string& part, const std::string& body)
    {
        const auto found = std::find_if(
            asked.rbegin(), asked.rend(), [&](const auto& one) { return one.first.find(part) != std::string::npos; });
        ASSERT_NE(found, asked.rend()) << part;
        found->second({200, body});
    }
    std::vector<std::pair<std::string, Reply>> asked;
};

struct NoBodies final : IAssetLoaderCreator<IBattlerViewData>
{
    std::shared_ptr<IValue<Asset>> LoadAsset(NodeGroupComposer&, const AssetId&) override
    {
        return ConstantValue::Create(Asset());
    }
    std::shared_ptr<IValue<AssetLoadStatus>> GetLoadingStatus(NodeGroupComposer&, const AssetId&) override
    {
        return ConstantValue::Create(AssetLoadStatus::None);
    }
};

// The service's reply: `count` assets. For the name "Suit", their ids are "Suit0", "Suit1" and so on.
std::string AssetsAnswer(const std::string& type, int count, const std::string& name)
{
    nlohmann::json list = nlohmann::json::array();
    for (int i = 0; i < count; i++)
        list.push_back({{"id", name + std::to_string(i)}, {"type", type}});
    return nlohmann::json{{"data", list}}.dump();
}

struct AvatarCreatorTest : TestScreens
{
    AvatarCreatorTest()
    {
        parent.Add<Canvas>().SetFillsScreen(true);
        Build([&](NodeGroupComposer& composer) {
            const WidgetChannel<MetagameBattlerInput> battlers(composer);
            const WidgetChannel<BattlerCameraInput> cameras(composer);
            scope = root->CreateChild("Views", [&](Scope&, ScopeBuilder& builder) {
                builder.RegisterInstance(std::ref(requests));
                builder.RegisterInstance(std::ref(bodies)).As<IAssetLoaderCreator<IBattlerViewData>>();
                builder.RegisterInstance(battlers);
                builder.RegisterInstance(cameras);
                builder.RegisterInstance(WidgetChannel<CameraDraggerInput>(composer));
                builder.RegisterInstance(WidgetChannel<CurrenciesInput>(composer));
            });
            PresentScreens(
                composer, stack.ScreenStack(),
                {{Keys<ReadyPlayerMeAvatarCreatorScreen>(), ViewTransition::Up, Show<k_avatarCreator>}}, scope, parent);
            const auto battler = battlers.Chosen(composer);
            address = Follow(composer, battler, &MetagameBattlerInput::readyPlayerMeUrl);
            pose = Follow(composer, battler, &MetagameBattlerInput::animationId);
            camera = Follow(composer, cameras.Chosen(composer), &BattlerCameraInput::cameraConfigName);
        });
        player.LoadBattlerViewData("DefaultAvatar0");
        system.LoginAsAnonymous({}).Forget();
        service.Answer("v1/users", R"({"data": {"id": "me", "token": "t", "refreshToken": "r"}})");
        Push<ReadyPlayerMeAvatarCreatorScreen>([&](ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(player)).As<IObservablePlayerData>();
            builder.RegisterInstance(std::ref(turning)).As<IObservableBattlerCameraModel>();
            builder.RegisterInstance(std::ref(system)).As<IObservableReadyPlayerMeSystem>();
            builder.RegisterInstance(std::ref(editor)).As<IObservableReadyPlayerMeAvatarCreatorModel>();
        });
        Pass(0.5);
        screen = parent.FindBelow<ReadyPlayerMeAvatarCreatorPresenter>();
    }
    ~AvatarCreatorTest() override
    {
        views.Dispose();
        pushed.clear();
        scope.reset();
        player.Dispose();
        turning.Dispose();
        system.Dispose();
        editor.Dispose();
    }

    void Change(const std::function<void(AvatarProperties&)>& change)
    {
        AvatarProperties properties = editor.GetAvatarProperties();
        change(properties);
        editor.SetAvatarProperties(std::move(properties));
        Pass(0.1);
    }
    std::vector<std::string> Tiles() const
    {
        std::vector<std::string> names;
        for (const auto& tile : screen->view->assetsContainer->Object().Children())
            names.push_back(tile->Name());
        return names;
    }
    std::vector<std::string> Worn() const
    {
        std::vector<std::string> names;
        for (const AvatarAssetPresenter* tile : parent.FindAllBelow<AvatarAssetPresenter>())
            if (tile->selected->IsSwitchedOn())
                names.push_back(tile->Object().Name());
        return names;
    }

    TestFolder folder;
    Jobs jobs{1};
    PatientService service;
    AvatarServiceClient client{service, frames};
    AvatarAuthentication authentication{client, folder.File("session")};
    AvatarAssetRequests requests{client, frames, jobs};
    NoBodies bodies;
    PlayerData player{graph, PriorityBands::rootModels, frames};
    ReadyPlayerMeSystem system{graph, PriorityBands::rootModels, authentication, frames};
    BattlerCameraModel turning{graph, PriorityBands::rootModels, bus};
    ReadyPlayerMeAvatarCreatorModel editor{graph, PriorityBands::rootModels};
    std::shared_ptr<Scope> scope;
    SceneObject& parent = scenes.Active().AddObject("Screens");
    Ref<ReadyPlayerMeAvatarCreatorPresenter> screen;
    SharedValue<std::string> address;
    SharedValue<std::string> pose;
    SharedValue<std::string> camera;
};

TEST_F(AvatarCreatorTest, TheFighterIsSeenFromWhereHeChanges)
{
    EXPECT_EQ(address->GetSilently(), "DefaultAvatar0") << "until the draft is there";
    Change([](auto& avatar) { avatar = {.id = "abc", .gender = OutfitGender::Masculine}; });
    EXPECT_THAT(address->GetSilently(), testing::EndsWith("/v2/avatars/abc.glb?"));
    Change([](auto& avatar) { avatar.isDraft = true; });
    EXPECT_THAT(address->GetSilently(), testing::EndsWith("/v2/avatars/abc.glb?preview=true"));

    struct Case
    {
        AssetType category;
        OutfitGender gender;
        const char* camera;
        const char* pose;
    };
    for (const auto& [category, gender, wantedCamera, wantedPose] : std::initializer_list<Case>{
             {AssetType::Footwear, OutfitGender::Masculine, "HomeCamera", "HomeBattler"},
             {AssetType::Shirt, OutfitGender::Masculine, "MaleFaceCamera", "AvatarCreator"},
             {AssetType::HairStyle, OutfitGender::Feminine, "FemaleFaceCamera", "AvatarCreator"},
             {AssetType::HairStyle, OutfitGender::Neutral, "FemaleFaceCamera", "AvatarCreator"}})
    {
        editor.SetSelectedCategory(category);
        Change([&](auto& avatar) { avatar.gender = gender; });
        EXPECT_EQ(camera->GetSilently(), wantedCamera);
        EXPECT_EQ(pose->GetSilently(), wantedPose);
    }
}

TEST_F(AvatarCreatorTest, TheLastGendersPiecesAreListed)
{
    Change([](auto& avatar) { avatar = {.id = "abc", .gender = OutfitGender::Masculine}; });
    Change([](auto& avatar) { avatar.gender = OutfitGender::Feminine; });
    service.Answer("gender=feminine", AssetsAnswer("outfit", 2, "Gown"));
    service.Answer("gender=masculine", AssetsAnswer("outfit", 2, "Suit"));
    Pass(0.2);
    EXPECT_THAT(Tiles(), ElementsAre("Asset None", "Asset Gown0", "Asset Gown1"));

    Change([](auto& avatar) { avatar.gender = OutfitGender::Masculine; });
    EXPECT_EQ(Tiles().size(), 3) << "the old ones stay until others come";
    editor.SetSelectedCategory(AssetType::Top);
    Pass(0.1);
    EXPECT_THAT(Tiles(), ElementsAre());
    EXPECT_TRUE(screen->categoryLoadingElement->IsActive());
}

TEST_F(AvatarCreatorTest, WhatIsWornIsMarkedAndInSight)
{
    Change([](auto& avatar) {
        avatar = {.id = "abc", .gender = OutfitGender::Masculine, .assets = {{AssetType::Outfit, "Suit8"}}};
    });
    service.Answer("gender=masculine", AssetsAnswer("outfit", 12, "Suit"));
    Pass(0.5);
    EXPECT_THAT(Worn(), ElementsAre("Asset Suit8"));
    const SceneObject& content = screen->view->assetsContainer->Object();
    const SceneObject& tile = *content.FindBelow("Asset Suit8");
    EXPECT_NEAR(tile.WorldPosition().x, 540, 2) << "in the middle";

    std::vector<std::optional<std::string>> wanted;
    const auto subscription =
        bus.Subscribe<UpdateAvatarAssetMessage>([&](const auto& message) { wanted.push_back(message.id); });
    content.FindBelow("Asset Suit9")->Find<AvatarAssetPresenter>()->ButtonClicked();
    content.FindBelow("Asset None")->Find<AvatarAssetPresenter>()->ButtonClicked();
    EXPECT_THAT(wanted, ElementsAre("Suit9", std::nullopt));

    Change([](auto& avatar) { avatar.assets[AssetType::Outfit] = ""; });
    EXPECT_THAT(Worn(), ElementsAre("Asset None"));
    EXPECT_EQ(content.FindBelow("Asset Suit8"), &tile) << "the list stays";

    Change([](auto& avatar) { avatar.assets[AssetType::Outfit] = "Suit7"; });
    editor.SetIsOptionsExpanded(true);
    editor.SetSelectedCategory(AssetType::Top);
    Pass(0.5);
    editor.SetSelectedCategory(AssetType::Outfit);
    Pass(0.5);
    EXPECT_EQ(content.AnchoredPosition(), Vector2()) << "four rows are seen as a whole";
    EXPECT_EQ(content.Children()[3]->WorldPosition().y, content.Children()[0]->WorldPosition().y);
    EXPECT_LT(content.Children()[4]->WorldPosition().y, content.Children()[0]->WorldPosition().y);
}

TEST_F(AvatarCreatorTest, OnlySomeKindsHaveColors)
{
    Change([](auto& avatar) { avatar = {.id = "abc", .assets = {{AssetType::HairColor, "1"}}}; });
    service.Answer("/colors", R"({"data": {"hair": ["#ff0000", "#00ff00"], "skin": ["#0000ff"]}})");
    editor.SetSelectedCategory(AssetType::HairStyle);
    Pass(0.2);
    const auto samples = screen->colorsContainer->FindAllBelow<AvatarColorPresenter>();
    ASSERT_EQ(samples.size(), 2);
    AssetType wanted{};
    const auto subscription =
        bus.Subscribe<UpdateAvatarAssetMessage>([&](const auto& message) { wanted = message.assetType; });
    samples[0]->ButtonClicked();
    EXPECT_EQ(wanted, AssetType::HairColor);

    editor.SetSelectedCategory(AssetType::Glasses);
    Pass(0.1);
    EXPECT_FALSE(screen->colorsRoot->IsActive());
}

TEST_F(AvatarCreatorTest, ChoicesSleepOnlyWhileNobodyHears)
{
    const auto light = [this] { return screen->choices.front()->Tint().r; };
    editor.SetIsChanging(true);
    Pass(0.1);
    editor.SetIsChanging(false);
    Pass(1);
    EXPECT_EQ(light(), 1);
    editor.SetIsChanging(true);
    Pass(1);
    EXPECT_LT(light(), 0.7F);
    EXPECT_FALSE(screen->choices.front()->IsInteractive());
    editor.SetIsChanging(false);
    Pass(1);
    EXPECT_EQ(light(), 1);
}

} // namespace
} // namespace ZUB

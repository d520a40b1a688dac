#include "tools/screens/SampleGame.h"

#include "app/GameContent.h"
#include "avatars/IReadyPlayerMeCache.h"
#include "avatars/ReadyPlayerMeSystem.h"
#include "framework/messaging/MessageBus.h"
#include "framework/screens/AddBasicStateSetToStyleModel.h"
#include "framework/screens/AddCardToDeckModel.h"
#include "framework/screens/BattlerCameraModel.h"
#include "framework/screens/CardInfoModel.h"
#include "framework/screens/CardUpgradeModel.h"
#include "framework/screens/DeckInventoryModel.h"
#include "framework/screens/DialogViewData.h"
#include "framework/screens/FriendsListModel.h"
#include "framework/screens/MessageModel.h"
#include "framework/screens/NavigationParameters.h"
#include "framework/screens/ReadyPlayerMeAvatarCreatorModel.h"
#include "framework/screens/Screens.h"
#include "framework/screens/SelectTrainerModel.h"
#include "framework/screens/SettingsModel.h"
#include "framework/screens/StoreModel.h"
#include "framework/screens/TimeProvider.h"
#include "framework/screens/TrainingCompleteModel.h"
#include "framework/screens/TrainingInfoModel.h"
#include "metagame/BackendResults.h"
#include "metagame/IAPAndAdsPlayFabAPI.h"
#include "metagame/PlayerData.h"
#include "metagame/PlayerInventory.h"
#include "metagame/PlayFabPlayerStore.h"
#include "metagame/ProductDataProvider.h"
#include "metagame/TitleCatalog.h"
#include "metagame/TitleData.h"
#include "metagame/ZUBPlayFabApi.h"
#include "platform/commands/Program.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/scene/Screen.h"
#include "player/accounts/LinkConflictModel.h"
#include "player/settings/AudioConfig.h"
#include "player/settings/LocalizationConfig.h"
#include "player/settings/QualityConfig.h"
#include "propagator/NodeGraphUpdater.h"
#include "services/AvatarAddresses.h"
#include "services/local/LocalAds.h"
#include "services/shop/LocalShop.h"
#include "tools/screens/SampleBattle.h"
#include "views/avatars/ReadyPlayerMeDatabases.h"
#include "views/common/DialogContent.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <set>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr int k_people = 20;

// A stub, because the settings screen needs a graphics device. Its settings change nothing.
struct NoDevice final : IGraphicsDevice
{
    int MemoryMegabytes() const override { return 0; }
    void SetSamples(int) override {}
    void SetRenderScale(float) override {}
    void SetShadows(const Shadows&) override {}
};

// Keeps the avatar pieces' icons between runs, because rendering one takes a second.
std::string Folder() { return (std::filesystem::temp_directory_path() / "zub-screens").string(); }
std::string AvatarFolder() { return Folder() + "/avatars"; }

Task<> LoadAvatar(
    std::shared_ptr<IReadyPlayerMeSystem> system, const ExtendedAvatarAPIRequests& requests,
    std::shared_ptr<IReadyPlayerMeAvatarCreatorModel> editor)
{
    if (!system->IsLoggedIn())
        co_await system->LoginAsAnonymous({});
    const auto templates = co_await requests.GetAvatarTemplates();
    AvatarProperties avatar = co_await requests.CreateFromTemplateAvatar(templates.at(1).id, "zub");
    avatar.isDraft = true;
    editor->SetAvatarProperties(std::move(avatar));
}

Task<> LoadPlayer(BackendClient& client, std::shared_ptr<Scope> player, SampleRanking& ranking)
{
    co_await client.Call(LoginWithCustomIDRequest{"screens"});
    co_await player->Resolve<IAPAndAdsPlayFabAPI>()->Initialize();
    co_await player->Resolve<IZUBAppApi>()->GetFullPlayerInfo();
    const auto data = player->Resolve<IPlayerData>();
    if (!data->GetReadyPlayerMeUrl())
        data->LoadBattlerViewData(AvatarModelAddress("DefaultAvatar0"));
    data->LoadDisplayName(k_longestName);
    data->LoadVirtualCurrencies(k_longestNumber, k_longestNumber);
    data->UpdateTrophies(k_longestNumber);
    data->UpdateXP(k_longestNumber);
    ranking.Make(k_people, client.PlayerId());

    std::vector<GrantedItemInstance> items(1);
    items[0].itemClass = "Training";
    items[0].itemId = items[0].itemInstanceId = "TrainingLong";
    for (const char* const trainer : {"TrainerBeka", "TrainerMina", "TrainerOdo", "TrainerRok"})
    {
        GrantedItemInstance& item = items.emplace_back();
        item.itemClass = "Trainer";
        item.itemId = trainer;
        item.remainingUses = static_cast<int>(items.size());
    }
    GrantedItemInstance& card = items.emplace_back(); // unlocks a move set
    card.itemClass = "Card";
    card.itemId = card.itemInstanceId = "Thrust";
    card.remainingUses = 1;
    player->Resolve<IPlayerInventory>()->UpdateInventory(items);
}

} // namespace

SampleGame::SampleGame(FrameLoop& frames, ViewSettings settings, const std::string& language)
    : _assets(frames, _jobs), _preferences(OpenPreferences("")), _localization(*_preferences),
      _backend({.databasePath = ":memory:", .hasThread = false}, frames), _client(_backend, frames),
      _avatarService({.folder = AvatarFolder()}, _avatarStudio), _avatarClient(_avatarService, frames),
      _avatarAuthentication(_avatarClient, AvatarFolder() + "/session")
{
    _cameras.SetPicture("content/portraits/DefaultAvatar1.png");
    _localization.Select(_localization.Find(language));
    RegisterContent(_assets);
    for (const PresenterExtension& scene : settings.scenes)
        _keys.insert(_keys.end(), scene.keys.begin(), scene.keys.end());

    _root = Scope::Create("Root", [&](ScopeBuilder& builder) {
        constexpr PriorityInterval k_models = PriorityBands::rootModels;
        builder.RegisterInstance(std::ref(frames));
        builder.RegisterInstance(std::ref(_graph));
        builder.RegisterInstance(std::ref(_assets));
        builder.RegisterInstance(std::ref(_jobs));
        builder.RegisterInstance(std::ref(_avatarClient));
        builder.RegisterInstance(std::ref(_avatarAuthentication));
        builder.RegisterInstance(std::ref(_avatarRequests));
        builder.RegisterInstance(std::ref(_cameras)).As<ICameras>();
        builder.Register<ReadyPlayerMeCacheWrapper>().As<IReadyPlayerMeCache, ReadyPlayerMeCacheWrapper>();
        builder.Register<MessageBus>().As<IMessageBusPublisher, IMessageBusSubscriber>();
        builder.Register<MessageModel>().As<IMessageModel, IObservableMessageModel>().With(k_models);
        builder.Register<TimeProvider>().As<IObservableTimeProvider>().AsEntryPoint().With(k_models);
        builder.Register<ScreenStackModel>().As<IScreenStackModel, IObservableScreenStackModel>().With(k_models);
        settings.registrations.emplace_back(RegisterAvatarLoaders);
        RegisterViews(builder, std::move(settings));
        builder.Register<NodeGraphUpdater>().AsEntryPoint();
    });
    _player = _root->CreateChild("Player", [&](Scope&, ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(_client));
        builder.RegisterInstance(std::ref(_analytics));
        builder.RegisterInstance(PriorityBands::scopes);
        builder.Register<TitleData>().As<ITitleData, IObservableTitleData>();
        builder.Register<TitleCatalog>().As<ITitleCatalog, IObservableTitleCatalog>();
        builder.Register<PlayerData>().As<IPlayerData, IObservablePlayerData>();
        builder.Register<PlayerInventory>().As<IPlayerInventory, IObservablePlayerInventory>();
        builder.Register<PlayFabPlayerStore>().As<IPlayFabPlayerStore, IObservablePlayerStore>();
        // The store shows prices, but sells nothing.
        builder.Register<NoDeviceSheets>().As<IDeviceSheets>();
        builder
            .RegisterFactory([&frames](Scope& scope) {
                return std::make_shared<LocalShop>(
                    LocalShopSettings{.ordersPath = Folder() + "/orders.json", .keyPath = Folder() + "/shop.key"},
                    *scope.Resolve<IDeviceSheets>(), frames);
            })
            .As<IPurchasing>();
        builder
            .RegisterFactory([](Scope& scope) { return std::make_shared<LocalAds>(*scope.Resolve<IDeviceSheets>()); })
            .As<IRewardedAds>();
        builder.Register<IAPAndAdsPlayFabAPI>().As<IAPAndAdsPlayFabAPI>();
        builder.Register<ProductDataProvider>().As<IProductDataProvider>();
        builder.Register<ZUBPlayFabApi>().As<IZUBAppApi, IZUBEventApi, IObservableZUBApi>().AsEntryPoint();
    });
    _signIn = LoadPlayer(_client, _player, _ranking);
    _friends.Make(k_people);

    _messages = _root->Resolve<IMessageBusSubscriber>()->SubscribeGeneric([](const IMessage& message) {
        std::printf("%s\n", message.Type().Name().c_str());
        std::fflush(stdout);
    });
}

SampleGame::~SampleGame()
{
    _pushed.clear();
    _editor.clear();
    _friends.Dispose();
    _ranking.Dispose();
    _player.reset();
    _root->Close();
}

std::vector<std::string> SampleGame::AllScreens()
{
    std::vector<std::string> screens{
        "HomeScreen",
        "FriendsListScreen",
        "LeaderboardScreen",
        "SettingsScreen",
        "AudioSettingsScreen",
        "VideoSettingsScreen",
        "AdvancedSettingsScreen",
        "LanguageSettingsScreen",
        "LinkConflictDialogScreen",
        "TrainingInfoScreen",
        "SelectTrainerScreen",
        "TrainingCompleteScreen",
        "DeckInventoryScreen",
        "DeckMenuScreen",
        "AddCardToDeckScreen",
        "StyleInventoryScreen",
        "BasicStateSetMenuScreen",
        "AddBasicStateSetToStyleScreen",
        "StoreScreen",
        "CardInfoScreen",
        "CardUpgradeScreen",
        "ReadyPlayerMeAvatarCreatorScreen",
        "AvatarFromPhotoDialogScreen",
        "LoadPlayerDataScreen",
        "RandomMatchmakerScreen",
        "BattleLoadingController",
        "BattleResultScreen",
        "BattleTutorialCompleteScreen"};
    std::set<std::string> dialogs;
    for (const auto& dialog : std::filesystem::directory_iterator("content/views/dialogs"))
        dialogs.insert(dialog.path().stem());
    screens.insert(screens.end(), dialogs.begin(), dialogs.end());
    return screens;
}

void SampleGame::OpenEditor(Scope& screen)
{
    const auto editor = screen.Resolve<IReadyPlayerMeAvatarCreatorModel>();
    LoadAvatar(screen.Resolve<IReadyPlayerMeSystem>(), _avatarRequests, editor).Forget();
    _editor.clear();
    _editor.push_back(_root->Resolve<IMessageBusSubscriber>()->Subscribe<SetAvatarCreatorCategoryMessage>(
        [editor](const auto& message) { editor->SetSelectedCategory(message.category); }));
    _editor.push_back(_root->Resolve<IMessageBusSubscriber>()->Subscribe<ToggleOptionsExpandedMessage>(
        [editor](const auto&) { editor->SetIsOptionsExpanded(!editor->GetIsOptionsExpanded()); }));
}

void SampleGame::Take(const std::string& step)
{
    if (step == "-")
    {
        if (!_pushed.empty())
            _pushed.pop_back();
        return;
    }
    const auto key = std::ranges::find(_keys, step, [](TypeId screen) { return screen.Name(); });
    const bool isDialog = key == _keys.end();
    if (isDialog && !_assets.Has<DialogContent>(step))
        throw UsageError("There is neither a screen nor a dialog \"" + step + "\".");
    if (step == "BattleScreen" || step == "BattleController")
        throw UsageError(step + " shows a running fight, and there is none here. ./run battle --help plays some.");
    const auto scope = _player->CreateChild(step, [&](Scope&, ScopeBuilder& builder) {
        if (isDialog)
            builder.RegisterInstance(DialogViewData{step, false, "Iron Heron"});
        builder.RegisterInstance(StoreItemProductData("Cards", "AxeKick", "SC", 150));
        builder.Register<DeckInventoryModel>().As<IDeckInventoryModel, IObservableDeckInventoryModel>();
        builder.Register<AddCardToDeckModel>().As<IAddCardToDeckModel, IObservableAddCardToDeckModel>();
        builder.Register<AddBasicStateSetToStyleModel>()
            .As<IAddBasicStateSetToStyleModel, IObservableAddBasicStateSetToStyleModel>();
        const Vector2 middle = CurrentScreen().size / 2;
        builder.RegisterInstance(DeckMenuData(middle));
        builder.RegisterInstance(BasicStateSetMenuData("DefaultSet", middle));
        builder.Register<StoreModel>().As<IStoreModel, IObservableStoreModel>();
        builder.RegisterInstance(std::ref(*_preferences));
        builder.RegisterInstance(std::ref(_localization));
        builder.Register<SettingsModel>().As<ISettingsModel, IObservableSettingsModel>();
        builder.Register<LocalizationConfig>().As<IObservableLocalizationConfig>();
        builder.Register<AudioConfig>().As<IObservableAudioConfig>();
        builder.Register<NoDevice>().As<IGraphicsDevice>();
        builder.Register<QualityConfig>().As<IObservableQualityConfig>();
        builder.RegisterInstance(
            LinkConflictDialogViewData{std::make_shared<LocalizedString>("Core", "google-play.name")});
        builder.Register<LinkConflictModel>().As<ILinkConflictModel, IObservableLinkConflictModel>();
        builder.RegisterInstance(std::ref(_friends)).As<IObservableFriendsSystem>();
        builder.Register<FriendsListModel>().As<IFriendsListModel, IObservableFriendsListModel>();
        builder.RegisterInstance(std::ref(_ranking)).As<IObservableLeaderboardsSystem>();
        builder.Register<TrainingInfoModel>().As<ITrainingInfoModel, IObservableTrainingInfoModel>();
        builder.Register<SelectTrainerModel>().As<ISelectTrainerModel, IObservableSelectTrainerModel>();
        builder.Register<ReadyPlayerMeSystem>().As<IReadyPlayerMeSystem, IObservableReadyPlayerMeSystem>();
        builder.Register<ReadyPlayerMeAvatarCreatorModel>()
            .As<IReadyPlayerMeAvatarCreatorModel, IObservableReadyPlayerMeAvatarCreatorModel>();
        builder.Register<CardInfoModel>().As<ICardInfoModel, IObservableCardInfoModel>();
        if (step == "CardUpgradeScreen")
            builder.Register<CardUpgradeModel>().As<ICardUpgradeModel, IObservableCardUpgradeModel>();
        if (step == "TrainingCompleteScreen")
            builder.Register<TrainingCompleteModel>().As<ITrainingCompleteModel, IObservableTrainingCompleteModel>();
        if (step.starts_with("Battle")) // only then, because the battle's scene would appear behind any other screen
            RegisterSampleBattle(builder);
        builder.Register<BattlerCameraModel>().As<IBattlerCameraModel, IObservableBattlerCameraModel>();
    });
    scope->Resolve<ILinkConflictModel>()->SetConflictAccountData(
        {"Iron Heron", 450, std::chrono::sys_days(std::chrono::March / 5 / 2026)});
    scope->Resolve<ICardInfoModel>()->SetCardItemId("GroundPound");
    scope->Resolve<IAddCardToDeckModel>()->SetCardItemIdToAdd("BackstepShot");
    scope->Resolve<IAddBasicStateSetToStyleModel>()->SetBasicStateSetItemIdToAdd("MixedStarterSet");
    if (step == "CardUpgradeScreen")
    {
        const auto upgrade = scope->Resolve<ICardUpgradeModel>();
        upgrade->StartUpgradingCard("GroundPound", 0);
        upgrade->StartUpgradingAnimation(-40);
    }
    if (step == "TrainingCompleteScreen")
    {
        const auto reveal = scope->Resolve<ITrainingCompleteModel>();
        reveal->StartWaitingForResponse("TrainingLong");
        reveal->StartAnimation(MakeSharedList<Reward>({{"Coins", 150}, {"AxeKick", 3}, {"GroundPound", 1}}));
    }
    scope->Resolve<ITrainingInfoModel>()->SetSelectedTrainingItemInstanceId("TrainingLong");
    scope->Resolve<ISelectTrainerModel>()->SetSelectedTrainerItemId("TrainerBeka", 2);
    if (step == "ReadyPlayerMeAvatarCreatorScreen")
        OpenEditor(*scope);
    _pushed.push_back(
        _root->Resolve<IScreenStackModel>()->PushScreen(isDialog ? TypeId::Of<OptionsDialogScreen>() : *key, scope));
}

} // namespace ZUB

#include "views/main/MainScene.h"

#include "framework/navigation/MessageHandlerControllers.h"
#include "framework/screens/Screens.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleData.h"
#include "platform/audio/AudioMixer.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/scene/Canvas.h"
#include "player/settings/AudioConfig.h"
#include "views/common/Dialog.h"
#include "views/common/FloatingMessage.h"
#include "views/common/InternetConnectionWarning.h"
#include "views/common/SceneCanvas.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/content/ItemViewData.h"
#include "views/entities/EntityView.h"
#include "views/entities/MetagameBattler.h"
#include "views/framework/Music.h"
#include "views/framework/TopModel.h"
#include "views/framework/WidgetChannel.h"
#include "views/main/avatar/AvatarCreator.h"
#include "views/main/avatar/AvatarFromPhotoDialog.h"
#include "views/main/cardinfo/CardInfo.h"
#include "views/main/common/BackButton.h"
#include "views/main/common/BattlerCamera.h"
#include "views/main/common/CameraConfig.h"
#include "views/main/common/CameraDragger.h"
#include "views/main/common/Currencies.h"
#include "views/main/common/FighterGround.h"
#include "views/main/common/NavigationBar.h"
#include "views/main/common/TrainingInstance.h"
#include "views/main/home/Home.h"
#include "views/main/loadout/BasicStateSetMenu.h"
#include "views/main/loadout/DeckMenu.h"
#include "views/main/loadout/Loadout.h"
#include "views/main/settings/AudioSettings.h"
#include "views/main/settings/LanguageSettings.h"
#include "views/main/settings/LinkConflictDialog.h"
#include "views/main/settings/Settings.h"
#include "views/main/settings/VideoSettings.h"
#include "views/main/social/FriendsList.h"
#include "views/main/social/Leaderboard.h"
#include "views/main/store/Store.h"
#include "views/main/training/SelectTrainer.h"
#include "views/main/training/TrainingComplete.h"
#include "views/main/training/TrainingInfo.h"
#include "views/widgets/Area.h"
#include "views/widgets/SafeArea.h"

#include <algorithm>
#include <cmath>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

// Which view shows which screens. The index is the position of the screen's tab in the navigation bar.
std::vector<PresenterExtension> Rows()
{
    return {
        {Keys<HomeScreen>(), ViewTransition::Horizontal, Show<k_home>, 2},
        {LoadoutKeys(), ViewTransition::Horizontal, Show<k_loadout>, 1},
        {Keys<FriendsListScreen>(), ViewTransition::Horizontal, Show<k_friendsList>, 3},
        {Keys<LeaderboardScreen>(), ViewTransition::Horizontal, Show<k_leaderboard>, 4},
        {Keys<StoreScreen>(), ViewTransition::Horizontal, Show<k_store>, 0},
        {Keys<TrainingInfoScreen>(), ViewTransition::Overlay, Show<k_trainingInfo>},
        {Keys<SelectTrainerScreen>(), ViewTransition::Overlay, Show<k_selectTrainer>},
        {Keys<TrainingCompleteScreen>(), ViewTransition::Down, Show<k_trainingComplete>},
        {Keys<CardInfoScreen, CardUpgradeScreen>(), ViewTransition::Cover, Show<k_cardInfo>},
        {Keys<DeckMenuScreen>(), ViewTransition::Overlay, Show<k_deckMenu>},
        {Keys<BasicStateSetMenuScreen>(), ViewTransition::Overlay, Show<k_basicStateSetMenu>},
        {Keys<SettingsScreen>(), ViewTransition::Right, Show<k_settings>},
        {Keys<ReadyPlayerMeAvatarCreatorScreen>(), ViewTransition::Up, Show<k_avatarCreator>},
        {Keys<AvatarFromPhotoDialogScreen>(), ViewTransition::Overlay, Show<k_avatarFromPhotoDialog>},
        {Keys<AudioSettingsScreen>(), ViewTransition::Overlay, Show<k_audioSettings>},
        {Keys<VideoSettingsScreen, AdvancedSettingsScreen>(), ViewTransition::Overlay, Show<k_videoSettings>},
        {Keys<LanguageSettingsScreen>(), ViewTransition::Overlay, Show<k_languageSettings>},
        {Keys<LinkConflictDialogScreen>(), ViewTransition::None, Show<k_linkConflictDialog>},
        {Keys<ConfirmationDialogController, OptionsDialogScreen>(), ViewTransition::None, Show<k_dialog>},
    };
}

float Decibels(float volume) { return 20 * std::log10(std::max(volume, 0.0001F)); }

} // namespace

// Through these channels, screens request the widgets that they share.
struct MainPresenter::Channels
{
    explicit Channels(NodeGroupComposer& composer)
        : battlerCamera(composer), battler(composer), cameraDragger(composer), navigationBar(composer),
          currencies(composer), backButton(composer), trainings(composer)
    {}

    WidgetChannel<BattlerCameraInput> battlerCamera;
    WidgetChannel<MetagameBattlerInput> battler;
    WidgetChannel<CameraDraggerInput> cameraDragger;
    WidgetChannel<NavigationBarInput> navigationBar;
    WidgetChannel<CurrenciesInput> currencies;
    WidgetChannel<BackButtonInput> backButton;
    WidgetChannel<TrainingInstanceInput> trainings;
};

void MainPresenter::Present(
    NodeGroupComposer& composer, const SharedValue<Screens>& screens, const std::shared_ptr<Scope>& scope)
{
    floatingMessage->Present(composer, screens);
    internetConnectionWarning->Present(composer, screens, *scope);

    const Channels channels(composer);
    const auto shared = scope->CreateChild("Main menu", [&](Scope&, ScopeBuilder& builder) {
        builder.RegisterInstance(channels.battlerCamera);
        builder.RegisterInstance(channels.battler);
        builder.RegisterInstance(channels.cameraDragger);
        builder.RegisterInstance(channels.navigationBar);
        builder.RegisterInstance(channels.currencies);
        builder.RegisterInstance(channels.backButton);
        builder.RegisterInstance(channels.trainings);
    });
    PresentScreens(composer, screens, Rows(), shared, uiRoot, overlayRoot);
    PresentFighter(composer, channels, *scope);
    PresentBars(composer, channels, *scope);
    PresentTrainings(composer, channels, *scope);
    PresentSound(composer, screens, *scope);
}

void MainPresenter::PresentFighter(NodeGroupComposer& composer, const Channels& channels, Scope& scope)
{
    const auto camera = channels.battlerCamera.Chosen(composer);
    battlerCamera->Present(
        composer,
        {Follow(composer, camera, &BattlerCameraInput::cameraConfigName),
         Follow(composer, camera, &BattlerCameraInput::targetScreenPosition),
         Follow(composer, camera, &BattlerCameraInput::yaw), Follow(composer, camera, &BattlerCameraInput::pitch),
         Follow(composer, camera, &BattlerCameraInput::area)},
        scope);
    const auto fighter = channels.battler.Chosen(composer);
    battler->Present(
        composer,
        {Follow(composer, fighter, &MetagameBattlerInput::readyPlayerMeUrl),
         Follow(composer, fighter, &MetagameBattlerInput::animationId)},
        scope);
    channels.cameraDragger.Show(composer, [](NodeGroupComposer& child, const auto& input) {
        using Input = CameraDraggerInput;
        Instantiate(child, k_cameraDragger)
            .Present(
                child, {Follow(child, input, &Input::parent), FollowLast(child, input, &Input::showLoadingElement),
                        Follow(child, input, &Input::navigateToAvatarEditorOnButtonClicked),
                        Follow(child, input, &Input::messageBusPublisher)});
    });
}

void MainPresenter::PresentBars(NodeGroupComposer& composer, const Channels& channels, Scope& scope)
{
    const auto show = [&, parent = widgetRoot](const auto& channel, const auto& source, auto follow) {
        channel.Show(composer, [=, &scope](NodeGroupComposer& child, const auto& input) {
            if (parent)
                Instantiate(child, source, *parent).Present(child, follow(child, input), scope);
        });
    };
    show(channels.navigationBar, k_navigationBar, [](NodeGroupComposer& child, const auto& input) {
        using Input = NavigationBarInput;
        return Input{
            Follow(child, input, &Input::model), FollowLast(child, input, &Input::selectedButton),
            Follow(child, input, &Input::shouldHide, true), Follow(child, input, &Input::messageBusPublisher)};
    });
    show(channels.currencies, k_currencies, [](NodeGroupComposer& child, const auto& input) {
        using Input = CurrenciesInput;
        return Input{
            Follow(child, input, &Input::shouldHide, true), Follow(child, input, &Input::model),
            FollowLast(child, input, &Input::state), Follow(child, input, &Input::messageBusPublisher),
            Follow(child, input, &Input::xpAnimationData)};
    });
    show(channels.backButton, k_backButton, [](NodeGroupComposer& child, const auto& input) {
        using Input = BackButtonInput;
        return Input{
            Follow(child, input, &Input::shouldHide, true), FollowLast(child, input, &Input::direction),
            Follow(child, input, &Input::messageBusPublisher)};
    });
}

void MainPresenter::PresentTrainings(NodeGroupComposer& composer, const Channels& channels, Scope& scope)
{
    channels.trainings.ShowEach(composer, [&scope](NodeGroupComposer& child, const std::string&, const auto& input) {
        using Input = TrainingInstanceInput;
        Instantiate(child, k_trainingInstance)
            .Present(
                child,
                {Follow(child, input, &Input::parent), Follow(child, input, &Input::shouldFadeOut),
                 Follow(child, input, &Input::model), FollowLast(child, input, &Input::trainingInstanceId),
                 FollowLast(child, input, &Input::trainingId), FollowLast(child, input, &Input::trainerId),
                 FollowLast(child, input, &Input::isRunning), FollowLast(child, input, &Input::timeToOpen)},
                scope);
    });
}

void MainPresenter::PresentSound(NodeGroupComposer& composer, const SharedValue<Screens>& screens, Scope& scope)
{
    PlayMusic(composer, ConstantValue::Create(std::string("MenuTheme")), music, scope, 1);

    const auto audio = TopModel<IObservableAudioConfig>(composer, screens);
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const auto current = GetValue(subscriptions, audio);
        if (!current || !AudioMixer::Exists())
            return;
        AudioMixer& mixer = AudioMixer::Current();
        mixer.SetParameter("MusicVolume", Decibels(GetValue(subscriptions, current->FinalMusicVolume())));
        mixer.SetParameter("EffectsVolume", Decibels(GetValue(subscriptions, current->FinalEffectsVolume())));
    });
}

void KeepMenuLoaded(NodeGroupComposer& composer, const SharedValue<Screens>& screens, Scope& scope)
{
    // Preloads animations and cameras, so that the fighter is visible in every frame, whatever screen comes next.
    const auto poses = scope.Resolve<IAssetLoaderDatabase<EntityView::IPoseBuilderData>>();
    for (const char* const pose : {"HomeBattler", "AvatarCreator", "TrainingBattler", "Wave", "Cheer"})
        composer.DisposableObjects().Add(poses->RequestAsset(pose));
    const auto cameras = scope.Resolve<IAssetLoaderDatabase<CameraConfig>>();
    for (const char* const camera : {"HomeCamera", "ListCamera", "MaleFaceCamera", "FemaleFaceCamera"})
        composer.DisposableObjects().Add(cameras->RequestAsset(camera));
    // Preloads all cards, so that none is ever seen without its picture.
    composer.SingleFactoryNode(
        TopModel<IObservableTitleData>(composer, screens),
        [basics = scope.Resolve<IAssetLoaderDatabase<CardBasicViewData>>(),
         details = scope.Resolve<IAssetLoaderDatabase<CardMetagameViewData>>()](
            NodeGroupComposer& child, const auto& titleData) {
            if (!titleData)
                return;
            for (const std::string& card : titleData->AllCards())
            {
                child.DisposableObjects().Add(basics->RequestAsset(card));
                child.DisposableObjects().Add(details->RequestAsset(card));
            }
        });
    // Preloads the pictures of the player's trainings for the home screen.
    composer.SingleFactoryNode(
        TopModel<IObservablePlayerInventory>(composer, screens),
        [pictures =
             scope.Resolve<IAssetLoaderDatabase<TrainingViewData>>()](NodeGroupComposer& child, const auto& inventory) {
            if (!inventory)
                return;
            const auto& trainings = inventory->Trainings();
            child.FactoryNode(trainings, [=](NodeGroupComposer& owned, const std::string& id) {
                const auto training = trainings->GetSilently(id);
                owned.DisposableObjects().Add(pictures->RequestAsset(training ? training->itemId : ""));
            });
        });
}

void BuildMain(Scene& scene)
{
    SceneObject& background = AddSceneCanvas(scene, "Background");
    background.Find<Canvas>()->SetBehindStage(true);

    SceneObject& canvas = AddSceneCanvas(scene, "Main");
    auto& presenter = canvas.Add<MainPresenter>();
    // These layers need a sorting order, because raised and flying widgets have one, too (WidgetTransition.h).
    const auto raise = [](SceneObject& object, int order) {
        auto& layer = object.FindOrAdd<Canvas>();
        layer.SetOverridesSorting(true);
        layer.SetSortingOrder(order);
    };
    presenter.uiRoot = canvas.AddChild("Screens", Fill());
    presenter.widgetRoot = canvas.AddChild("Widgets", Fill());
    raise(*presenter.widgetRoot, 60);
    canvas.Add<SafeArea>().panels = {presenter.widgetRoot};
    presenter.overlayRoot = canvas.AddChild("Overlays", Fill());
    raise(*presenter.overlayRoot, 70);
    presenter.floatingMessage = Instantiate(k_floatingMessage, canvas);
    presenter.internetConnectionWarning = Instantiate(k_internetConnectionWarning, canvas);
    raise(*presenter.floatingMessage, 80);
    raise(*presenter.internetConnectionWarning, 80);
    presenter.music = AddMusic(canvas);

    const auto add = [&]<typename T>(const Template<T>& source) -> T& {
        return source.Build(scene.AddObject(std::string(source.Name())));
    };
    presenter.battler = add(k_metagameBattler);
    presenter.battlerCamera = add(k_battlerCamera);
    presenter.battlerCamera->ground = Instantiate(FighterGroundIn(Area::home), background);
}

PresenterExtension MainExtension()
{
    return {KeysOf(Rows()), ViewTransition::Cover, ShowScene(std::string(k_mainScene.name))};
}

} // namespace ZUB

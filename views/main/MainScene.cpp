#include "views/main/MainScene.h"

#include "app/settings/AudioConfig.h"
#include "framework/screens/Screens.h"
#include "platform/audio/AudioClip.h"
#include "platform/audio/AudioMixer.h"
#include "platform/audio/AudioSource.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/scene/Canvas.h"
#include "views/common/Dialog.h"
#include "views/common/FloatingMessage.h"
#include "views/common/InternetConnectionWarning.h"
#include "views/common/SceneCanvas.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/entities/EntityView.h"
#include "views/framework/TopModel.h"
#include "views/framework/WidgetChannel.h"
#include "views/main/common/BattlerCamera.h"
#include "views/main/common/CameraDragger.h"
#include "views/main/common/FighterGround.h"
#include "views/main/common/MetagameBattler.h"
#include "views/main/home/Home.h"
#include "views/widgets/Area.h"

#include <algorithm>
#include <cmath>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

// Who shows which screens. Those with an index are the navigation bar's tabs.
const std::vector<PresenterExtension>& Rows()
{
    static const std::vector<PresenterExtension> s_rows{
        {Keys<HomeScreen>(), ViewTransition::Horizontal, Show<k_home>, 2},
        {Keys<OptionsDialogScreen>(), ViewTransition::None, Show<k_dialog>},
    };
    return s_rows;
}

float Decibels(float volume) { return 20 * std::log10(std::max(volume, 0.0001F)); }

// Screens ask for these; the widgets follow.
struct Channels
{
    explicit Channels(NodeGroupComposer& composer) : battlerCamera(composer), battler(composer), cameraDragger(composer)
    {}

    WidgetChannel<BattlerCameraInput> battlerCamera;
    WidgetChannel<MetagameBattlerInput> battler;
    WidgetChannel<CameraDraggerInput> cameraDragger;
};

} // namespace

void MainPresenter::Present(
    NodeGroupComposer& composer, const SharedValue<Screens>& screens, const std::shared_ptr<Scope>& scope)
{
    // So that nobody waits for it who comes home.
    composer.DisposableObjects().Add(
        scope->Resolve<IAssetLoaderDatabase<EntityView::IPoseBuilderData>>()->RequestAsset("HomeBattler"));
    floatingMessage->Present(composer, screens);
    internetConnectionWarning->Present(composer, screens, *scope);

    const Channels channels(composer);
    const auto shared = scope->CreateChild("Main menu", [&](Scope&, ScopeBuilder& builder) {
        builder.RegisterInstance(channels.battlerCamera);
        builder.RegisterInstance(channels.battler);
        builder.RegisterInstance(channels.cameraDragger);
    });
    PresentScreens(composer, screens, Extensions(), shared, uiRoot);
    PresentWidgets(composer, *shared, *scope);
    PresentSound(composer, screens, *scope);
}

std::vector<PresenterExtension> MainPresenter::Extensions() const
{
    std::vector<PresenterExtension> rows = Rows();
    for (PresenterExtension& row : rows)
        if (!IsOpaque(row.transition))
            row.present = [present = row.present,
                           parent = overlayRoot](NodeGroupComposer& composer, const ShownScreens& shown) {
                ShownScreens above = shown;
                above.parent = parent;
                return present(composer, above);
            };
    return rows;
}

void MainPresenter::PresentWidgets(NodeGroupComposer& composer, Scope& shared, Scope& scope)
{
    const auto camera = shared.Resolve<WidgetChannel<BattlerCameraInput>>()->Chosen(composer);
    battlerCamera->Present(
        composer,
        {Follow(composer, camera, &BattlerCameraInput::cameraConfigName),
         Follow(composer, camera, &BattlerCameraInput::targetScreenPosition),
         Follow(composer, camera, &BattlerCameraInput::yaw), Follow(composer, camera, &BattlerCameraInput::pitch)},
        scope);
    const auto fighter = shared.Resolve<WidgetChannel<MetagameBattlerInput>>()->Chosen(composer);
    battler->Present(
        composer,
        {Follow(composer, fighter, &MetagameBattlerInput::readyPlayerMeUrl),
         Follow(composer, fighter, &MetagameBattlerInput::animationId)},
        scope);
    shared.Resolve<WidgetChannel<CameraDraggerInput>>()->Show(
        composer, [](NodeGroupComposer& child, const auto& input) {
            using Input = CameraDraggerInput;
            Instantiate(child, k_cameraDragger)
                .Present(
                    child, {Follow(child, input, &Input::parent), FollowLast(child, input, &Input::showLoadingElement),
                            Follow(child, input, &Input::navigateToAvatarEditorOnButtonClicked),
                            Follow(child, input, &Input::messageBusPublisher)});
        });
}

void MainPresenter::PresentSound(NodeGroupComposer& composer, const SharedValue<Screens>& screens, Scope& scope)
{
    const auto clip = scope.Resolve<IAssetLoaderCreator<AudioClip>>()->LoadAsset(
        composer, ConstantValue::Create(std::string("Beat")));
    composer.FunctionNode(
        [=, music = music] {
            if (!music || !clip->GetSilently())
                return;
            music->SetClip(clip->GetSilently());
            music->Play();
        },
        clip);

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

void BuildMain(Scene& scene)
{
    SceneObject& background = AddSceneCanvas(scene, "Background");
    background.Find<Canvas>()->SetBehindStage(true);

    SceneObject& canvas = AddSceneCanvas(scene, "Main");
    auto& presenter = canvas.Add<MainPresenter>();
    presenter.uiRoot = canvas.AddChild("Screens", Fill());
    presenter.widgetRoot = canvas.AddChild("Widgets", Fill());
    presenter.overlayRoot = canvas.AddChild("Overlays", Fill());
    presenter.floatingMessage = Instantiate(k_floatingMessage, canvas);
    presenter.internetConnectionWarning = Instantiate(k_internetConnectionWarning, canvas);
    presenter.music = canvas.Add<AudioSource>();
    presenter.music->SetGroup(AudioGroup::Music);
    presenter.music->SetLoops(true);

    const auto add = [&]<typename T>(const Template<T>& source) -> T& {
        return source.Build(scene.AddObject(std::string(source.Name())));
    };
    presenter.battler = add(k_metagameBattler);
    presenter.battlerCamera = add(k_battlerCamera);
    presenter.battlerCamera->ground = Instantiate(FighterGroundIn(Area::home), background);
}

PresenterExtension MainExtension()
{
    std::vector<TypeId> keys;
    for (const PresenterExtension& row : Rows())
        keys.insert(keys.end(), row.keys.begin(), row.keys.end());
    return {std::move(keys), ViewTransition::Cover, ShowScene(std::string(k_mainScene.name))};
}

} // namespace ZUB

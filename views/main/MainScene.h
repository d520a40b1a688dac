#pragma once

#include "platform/scene/Scenes.h"
#include "views/framework/SceneLoader.h"

namespace Platform
{
class AudioSource;
}

namespace ZUB
{

class BattlerCameraPresenter;
class FloatingMessagePresenter;
class InternetConnectionWarningPresenter;
class MetagameBattlerPresenter;

// The main menu: shows its screens, and the widgets that they share.
class MainPresenter : public ScenePresenter
{
public:
    // From back to front:
    Platform::Ref<Platform::SceneObject> uiRoot;      // parent of the screens
    Platform::Ref<Platform::SceneObject> widgetRoot;  // parent of the widgets that screens share
    Platform::Ref<Platform::SceneObject> overlayRoot; // parent of dialogs and other overlays

    Platform::Ref<BattlerCameraPresenter> battlerCamera;
    Platform::Ref<MetagameBattlerPresenter> battler;
    Platform::Ref<FloatingMessagePresenter> floatingMessage;
    Platform::Ref<InternetConnectionWarningPresenter> internetConnectionWarning;
    Platform::Ref<Platform::AudioSource> music;

    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens,
        const std::shared_ptr<Platform::Scope>& scope) override;

private:
    struct Channels;

    void PresentFighter(Propagator::NodeGroupComposer& composer, const Channels& channels, Platform::Scope& scope);
    void PresentBars(Propagator::NodeGroupComposer& composer, const Channels& channels, Platform::Scope& scope);
    void PresentTrainings(Propagator::NodeGroupComposer& composer, const Channels& channels, Platform::Scope& scope);
    void
    PresentSound(Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens, Platform::Scope& scope);
};

void BuildMain(Platform::Scene& scene);
inline constexpr Platform::SceneTemplate k_mainScene{"Main", BuildMain};

// Preloads what the menu shows in its first frame. The composer must outlive the scene; otherwise the content appears
// some frames late.
void KeepMenuLoaded(
    Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens, Platform::Scope& scope);

// The main menu's row in RootPresenter's table.
PresenterExtension MainExtension();

} // namespace ZUB

#pragma once

#include "platform/scene/Scenes.h"
#include "views/framework/SceneLoader.h"

namespace Platform
{
class Text;
}

namespace ZUB
{

class InternetConnectionWarningPresenter;

// The splash screen: shown while the app starts, signs the player in and loads.
class SplashPresenter : public ScenePresenter
{
public:
    Platform::Ref<Platform::SceneObject> uiRoot;
    Platform::Ref<Platform::Text> statusLabel;
    Platform::Ref<InternetConnectionWarningPresenter> internetConnectionWarning;

    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens,
        const std::shared_ptr<Platform::Scope>& scope) override;
};

void BuildSplash(Platform::Scene& scene);
inline constexpr Platform::SceneTemplate k_splashScene{"Splash", BuildSplash};

// The splash screen's row in RootPresenter's table.
PresenterExtension SplashExtension();

} // namespace ZUB

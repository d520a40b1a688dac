#pragma once

#include "platform/scene/Canvas.h"
#include "platform/scene/Template.h"
#include "views/framework/PresenterExtension.h"

namespace Platform
{
class Text;
}

namespace ZUB
{

// Blinks while the backend or the game server keeps the player waiting.
class InternetConnectionWarningPresenter : public Platform::Component
{
public:
    enum class State
    {
        Good,
        Slow,
        Searching, // the client is looking for the game server
    };

    Platform::Ref<Platform::CanvasGroup> group;
    Platform::Ref<Platform::Text> text;

    void Present(Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens, Platform::Scope& scope);

    void SetState(State state);
};

InternetConnectionWarningPresenter& BuildInternetConnectionWarning(Platform::SceneObject& root);
inline constexpr Platform::Template<InternetConnectionWarningPresenter> k_internetConnectionWarning{
    "Connection warning", BuildInternetConnectionWarning};

} // namespace ZUB

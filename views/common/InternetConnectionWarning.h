#pragma once

#include "platform/scene/Canvas.h"
#include "platform/scene/Template.h"
#include "views/framework/PresenterExtension.h"

namespace ZUB
{

// Blinks while the backend keeps the player waiting.
class InternetConnectionWarningPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::CanvasGroup> group;

    void Present(Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens, Platform::Scope& scope);

    void SetState(bool isShown);
};

InternetConnectionWarningPresenter& BuildInternetConnectionWarning(Platform::SceneObject& root);
inline constexpr Platform::Template<InternetConnectionWarningPresenter> k_internetConnectionWarning{
    "Connection warning", BuildInternetConnectionWarning};

} // namespace ZUB

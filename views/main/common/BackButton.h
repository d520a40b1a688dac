#pragma once

#include "platform/scene/Template.h"
#include "propagator/SharedValue.h"
#include "views/framework/ViewBase.h"

namespace ZUB
{

enum class ArrowDirection
{
    Left,
    Down
};

struct BackButtonInput
{
    SharedValue<bool> shouldHide;
    SharedValue<ArrowDirection> direction;
    SharedValue<std::shared_ptr<IMessageBusPublisher>> messageBusPublisher;
};

// The shared back button, for screens without their own.
class BackButtonPresenter : public ViewBase
{
public:
    Platform::Ref<Platform::SceneObject> panel;
    Platform::Ref<Platform::SceneObject> leftArrow;

    void Present(Propagator::NodeGroupComposer& composer, const BackButtonInput& input, Platform::Scope& resolver);

    void SetArrowDirection(ArrowDirection direction);
};

// Adds a screen's own back button at the lower left of the parent. Returns the button's arrow.
Platform::SceneObject& AddBackButton(Platform::SceneObject& parent, ViewBase& view);

BackButtonPresenter& BuildBackButton(Platform::SceneObject& root);
inline constexpr Platform::Template<BackButtonPresenter> k_backButton{"Back button", BuildBackButton};

} // namespace ZUB

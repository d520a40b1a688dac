#pragma once

#include "platform/scene/Template.h"
#include "propagator/SharedValue.h"
#include "views/framework/ViewBase.h"
#include "views/framework/WidgetTransition.h"

namespace ZUB
{

struct CameraDraggerInput
{
    SharedValue<Slot> parent;
    SharedValue<bool> showLoadingElement;
    SharedValue<bool> navigateToAvatarEditorOnButtonClicked;
    SharedValue<std::shared_ptr<IMessageBusPublisher>> messageBusPublisher;
};

// An invisible surface over the menu's fighter: a drag turns him, and a tap opens the avatar editor.
class CameraDraggerPresenter : public ViewBase
{
public:
    Platform::Ref<Platform::SceneObject> loadingElement;
    bool navigateToAvatarEditorOnButtonClicked = false;

    void Present(Propagator::NodeGroupComposer& composer, const CameraDraggerInput& input);

    void OnDrag(Platform::Vector2 normalizedDelta);
    void OnClick();
};

CameraDraggerPresenter& BuildCameraDragger(Platform::SceneObject& root);
inline constexpr Platform::Template<CameraDraggerPresenter> k_cameraDragger{"Camera dragger", BuildCameraDragger};

} // namespace ZUB

#include "views/main/common/CameraDragger.h"

#include "framework/messaging/AvatarMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "platform/drawing/Image.h"
#include "propagator/ConstantValue.h"
#include "views/widgets/CameraDraggerElement.h"
#include "views/widgets/LoadingElement.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void CameraDraggerPresenter::Present(NodeGroupComposer& composer, const CameraDraggerInput& input)
{
    PresentTransition(composer, Object(), {}, ConstantValue::False(), input.parent, 0.3F);
    FollowPublisher(composer, input.messageBusPublisher);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const bool isLoading = GetValue(subscriptions, input.showLoadingElement);
        const bool leadsToEditor = GetValue(subscriptions, input.navigateToAvatarEditorOnButtonClicked);
        if (!view)
            return;
        view->loadingElement->SetActive(isLoading);
        view->navigateToAvatarEditorOnButtonClicked = leadsToEditor;
    });
}

void CameraDraggerPresenter::OnDrag(Vector2 normalizedDelta) { Publish(BattlerDraggedMessage{normalizedDelta}); }

void CameraDraggerPresenter::OnClick()
{
    if (navigateToAvatarEditorOnButtonClicked)
        Publish(OpenAvatarEditorMessage{});
}

CameraDraggerPresenter& BuildCameraDragger(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<Canvas>();
    root.Add<Image>().SetColor({0, 0, 0, 0});
    auto& dragger = root.Add<CameraDraggerPresenter>();
    auto& surface = root.Add<CameraDraggerElement>();
    surface.onDrag.Add(Call<&CameraDraggerPresenter::OnDrag>(dragger));
    surface.onClick.Add(Call<&CameraDraggerPresenter::OnClick>(dragger));
    dragger.loadingElement = AddLoading(root, Centre(240, 60));
    return dragger;
}

} // namespace ZUB

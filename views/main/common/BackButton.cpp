#include "views/main/common/BackButton.h"

#include "framework/messaging/DialogMessages.h"
#include "platform/drawing/Image.h"
#include "platform/tween/Tween.h"
#include "views/main/common/EdgePanel.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void BackButtonPresenter::Present(NodeGroupComposer& composer, const BackButtonInput& input, Scope& resolver)
{
    clickSFX = resolver.TryResolve<GenericClickSFX>();
    PresentEdgePanel(composer, panel, input.shouldHide, -400);
    composer.FunctionNode(
        [view = Ref(*this), direction = input.direction] {
            if (view)
                view->SetArrowDirection(direction->GetSilently());
        },
        input.direction);
    FollowPublisher(composer, input.messageBusPublisher);
}

void BackButtonPresenter::SetArrowDirection(ArrowDirection direction)
{
    Tween(leftArrow, k_rotation, {0, 0, direction == ArrowDirection::Down ? 90.0F : 0.0F}, 0.3F);
}

SceneObject& AddBackButton(SceneObject& parent, ViewBase& view)
{
    Button& button =
        AddButton(parent, At({0, 0}, 180, Space::touch).Right(60).Up(60), Look::quiet, "", Publish<BackMessage>(view));
    SceneObject& arrow = FaceOf(button).Object().AddChild("Arrow", Centre(80, 80));
    Image& picture = AddPicture(arrow, Fill(), "Arrow"); // mirrored, because the picture points to the right
    picture.Object().SetLocalScale({-1, 1, 1});
    picture.SetColor(Palette::ink);
    return arrow;
}

BackButtonPresenter& BuildBackButton(SceneObject& root)
{
    Fill().Apply(root);
    auto& view = root.Add<BackButtonPresenter>();
    SceneObject& panel = root.AddChild("Panel", Bottom(Space::touch));
    view.panel = panel;
    view.leftArrow = AddBackButton(panel, view);
    return view;
}

} // namespace ZUB

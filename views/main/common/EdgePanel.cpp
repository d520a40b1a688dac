#include "views/main/common/EdgePanel.h"

#include "platform/tween/Tween.h"

namespace ZUB
{

using namespace Platform;

void PresentEdgePanel(
    Propagator::NodeGroupComposer& composer, const Ref<SceneObject>& panel, const SharedValue<bool>& shouldHide,
    float hiddenY)
{
    composer.FunctionNode(
        [=, isFirst = true]() mutable {
            if (!panel)
                return;
            const bool hides = shouldHide->GetSilently();
            const float place = hides ? hiddenY : 0;
            if (std::exchange(isFirst, false))
            {
                panel->SetAnchoredPosition({0, place});
                panel->SetActive(!hides);
                return;
            }
            panel->SetActive(true);
            const TweenHandle slide =
                Tween(panel, k_anchoredY, place, 0.3F).Easing(hides ? Ease::InQuad : Ease::OutBack, 1);
            if (hides)
                slide.Then([=] { panel->SetActive(false); });
        },
        shouldHide);
}

} // namespace ZUB

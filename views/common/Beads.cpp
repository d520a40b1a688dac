#include "views/common/Beads.h"

#include "platform/tween/Tween.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;

SceneObject& AddBeads(SceneObject& parent, const Place& place)
{
    SceneObject& row = parent.AddChild("Beads", place);
    for (int i = 0; i < 3; ++i)
    {
        Plate& bead = AddPanel(
            row, Centre(40, 40).Right(62 * static_cast<float>(i - 1)),
            {.fill = Palette::gold, .line = Palette::ink, .ink = Palette::ink, .lineWidth = 6, .lean = k_lean});
        Tween(bead.Object(), k_anchoredY, 30, 0.36F)
            .After(0.12F * static_cast<float>(i))
            .Easing(Ease::OutQuad)
            .Times(k_forever, Loop::PingPong);
    }
    return row;
}

} // namespace ZUB

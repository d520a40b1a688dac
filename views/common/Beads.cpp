#include "views/common/Beads.h"

#include "platform/frame/FrameLoop.h"
#include "views/widgets/Style.h"

#include <cmath>

namespace ZUB
{

using namespace Platform;

void Beads::OnUpdate()
{
    constexpr float k_seconds = 0.7F; // seconds from one hop to the next
    constexpr float k_height = 34;
    float time = static_cast<float>(std::fmod(Frames().GameTime(), k_seconds)) / k_seconds;
    for (const auto& bead : Object().Children())
    {
        const float share = time - std::floor(time);
        bead->SetAnchoredPosition({bead->AnchoredPosition().x, 4 * k_height * share * (1 - share)});
        time -= 0.16F;
    }
}

Beads& AddBeads(SceneObject& parent, const Place& place)
{
    SceneObject& row = parent.AddChild("Beads", place);
    for (const float x : {-62.0F, 0.0F, 62.0F})
        AddPanel(
            row, Centre(40, 40).Right(x),
            {.fill = Palette::gold, .line = Palette::ink, .lineWidth = 6, .lean = k_lean});
    return row.Add<Beads>();
}

} // namespace ZUB

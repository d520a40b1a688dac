#include "platform/text/Text.h"
#include "tools/gallery/Cards.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

void BuildCards(SceneObject& page)
{
    constexpr const char* k_ids[] = {"AxeKick",       "EnergyBall", "GroundPound",  "DynamicEntry",
                                     "UppercutSlash", "Flurry",     "BackstepShot", "ShieldBash"};
    constexpr float k_width = 234;
    for (int i = 0; i < 8; ++i)
        AddCard(
            page,
            At({0, 1}, k_width, 330)
                .Right(Space::wide + static_cast<float>(i % 4) * (k_width + 18))
                .Down(10 + static_cast<float>(i / 4) * 360),
            k_ids[i], i == 5);
    // Cards of any size, and one that the content doesn't know.
    AddCard(page, At({0, 0}, 120, 168).Right(Space::wide).Up(200), "JumpSlash");
    AddCard(page, At({0, 0}, 380, 532).Right(210).Up(150), "ChargeShot");
    AddCard(page, At({1, 0}, 300, 420).Left(Space::wide).Up(200), "Unheard-of");
}

} // namespace Gallery

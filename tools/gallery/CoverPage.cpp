#include "platform/tween/Tween.h"
#include "tools/gallery/Booklet.h"
#include "tools/gallery/Cards.h"
#include "tools/gallery/Pages.h"
#include "views/common/Poster.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

void BuildCover(SceneObject& page)
{
    AddPoster(page);

    // A hand of cards.
    constexpr const char* k_hand[] = {"AxeKick", "EnergyBall", "GroundPound", "DynamicEntry"};
    for (int i = 0; i < 4; ++i)
    {
        const float aside = static_cast<float>(i) - 1.5F;
        SceneObject& card = AddCard(page, At({0.5F, 0}, 240, 336).Right(222 * aside).Down(500), k_hand[i]);
        card.SetLocalRotation(Quaternion::FromDegrees({0, 0, -6 * aside}));
        Tween(card, k_anchoredY, 264 - 16 * aside * aside, 0.4F)
            .After(0.3F + 0.07F * static_cast<float>(i))
            .Easing(Ease::OutBack);
    }
    AddButton(
        page, Bottom(170).Inset(180, 0).Up(60), Look::reward, "Leaf through",
        Call<&Booklet::Leaf>(*page.FindAbove<Booklet>(), 1));
}

} // namespace Gallery

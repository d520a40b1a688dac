#include "views/battle/hud/Banner.h"

#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;

Banner AddBanner(SceneObject& parent, const BannerLook& look)
{
    constexpr float k_beyond = 1900;
    constexpr float k_way = 0.18F;
    SceneObject& root =
        parent.AddChild("Banner", {{0, 0.3F}, {1, 0.3F}, {0.5F, 0.5F}, {-k_beyond, 0}, {300, look.height}});
    root.SetLocalRotation(Quaternion::FromDegrees({0, 0, 5}));
    Plate& band = AddPanel(
        root, Fill(), {.fill = look.color, .line = Palette::ink, .ink = look.ink, .lineWidth = 14, .lean = k_lean});
    band.SetTakesTouches(false);
    Text& words = AddText(band, Fill().Inset(200, 0), {Type::Face::Display, 0.86F * look.height});
    words.SetWraps(false);
    words.SetSmallestSize(Type::strong.size);
    words.Object().SetLocalScale(1.7F);
    root.SetActive(false);

    Banner banner{words, Sequence(root)};
    banner.timeline.Append([root = Ref(root)] { root->SetActive(true); })
        .Insert(0, Tween(root, k_anchoredX, 0, k_way).Easing(Ease::OutCubic))
        .Insert(k_way / 2, Tween(words.Object(), k_scale, {1, 1, 1}, 0.25F).Easing(Ease::OutBack))
        .Insert(k_way + look.rest, Tween(root, k_anchoredX, k_beyond, k_way).Easing(Ease::InCubic))
        .Append([root = Ref(root)] { root->SetActive(false); });
    return banner;
}

} // namespace ZUB

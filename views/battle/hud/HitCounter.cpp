#include "views/battle/hud/HitCounter.h"

#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_away = -520;
constexpr float k_in = 0.1F;
constexpr float k_out = 0.25F;
constexpr float k_holdTime = 0.5F; // seconds that the final count stays

} // namespace

void HitCounterPresenter::Present(NodeGroupComposer& composer, const HitCounterInput& input)
{
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            const int hits = input.hitCount->GetSilently();
            if (!view)
                return;
            if (hits > 0)
                view->Show(hits, input.totalDamage->GetSilently());
            else
                view->Hide();
        },
        input.hitCount, input.totalDamage);
}

void HitCounterPresenter::Show(int hitCount, int totalDamage)
{
    hitCounter->SetText(std::to_string(hitCount));
    LocalizedText& label = Localized(*hitsLabel);
    label.Set("isRow", hitCount > 1);
    label.Refresh();
    LocalizedText& damage = Localized(*totalDamageCounter);
    damage.Set("amount", totalDamage);
    damage.Refresh();
    if (!std::exchange(_isShown, true))
    {
        StopTweens(Object()); // the counter may be sliding out
        Object().SetActive(true);
        Tween(Object(), k_anchoredX, 0, k_in);
    }
    StopTweens(hitCounter->Object());
    hitCounter->Object().SetLocalScale(0.7F);
    Tween(hitCounter->Object(), k_scale, {1, 1, 1}, 0.3F).Easing(Ease::OutBack);
}

void HitCounterPresenter::Hide()
{
    if (!std::exchange(_isShown, false))
        return;
    // If the counter is still sliding in, the hit was mispredicted, and a rollback has undone it.
    const float holdTime = IsTweening(Object()) ? 0 : k_holdTime;
    Tween(Object(), k_anchoredX, k_away, k_out).After(holdTime).Easing(Ease::InQuad).Then([object = Ref(Object())] {
        object->SetActive(false);
    });
}

HitCounterPresenter& AddHitCounter(SceneObject& parent, float fromTop)
{
    SceneObject& root = parent.AddChild("Hits", At({0, 1}, 440, 170).Down(fromTop));
    root.SetAnchoredPosition({k_away, -fromTop});
    auto& presenter = root.Add<HitCounterPresenter>();
    Plate& band = AddPanel(
        root, Fill().Inset(0, 14).Left(40),
        {.fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = 0, .lean = k_lean});
    band.SetTakesTouches(false);

    const auto add = [&](const Place& place, const Type& type, const Color& color, std::string_view entry = {}) {
        Text& text = AddText(root, place, type, entry);
        text.SetColor(color);
        text.SetOutline(6, Palette::ink);
        text.SetWraps(false);
        text.SetSmallestSize(30);
        return Ref<Text>(text);
    };
    presenter.hitCounter = add(At({0, 0.5F}, 180, 220).Right(0), {Type::Face::Display, 190}, Palette::gold);
    presenter.hitCounter->SetSmallestSize(90);
    presenter.hitsLabel = add(
        At({0, 0.5F}, 194, 90).Right(180).Up(28), Type{Type::Face::Display, 78}.Left(), Palette::bone, "battle.hits");
    presenter.totalDamageCounter =
        add(At({0, 0.5F}, 210, 56).Right(172).Down(40), Type{Type::Face::Display, 48}.Left(), Palette::sand,
            "battle.damage");
    root.SetActive(false);
    return presenter;
}

} // namespace ZUB

#include "views/battle/hud/Bars.h"

#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "propagator/ValueExtensions.h"
#include "views/widgets/SegmentBar.h"
#include "views/widgets/Style.h"

#include <algorithm>
#include <clocale>
#include <cmath>
#include <cstdlib>
#include <cwctype>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_slide = 0.25F;    // seconds that bars and numbers take to change
constexpr float k_lossDelay = 0.4F; // seconds before the lost part shrinks, too
constexpr float k_barHeight = 64;
constexpr float k_heavyLoss = 300; // health points; a loss of this size shakes the bar at full strength
constexpr float k_shake = 20;
constexpr float k_healthPerSegment = 500;
constexpr float k_fromMiddle = 92;
constexpr float k_fromEdge = 36;
constexpr float k_timeSize = 92;
constexpr float k_endlessSize = 170; // the font size of "∞", which is a small character
constexpr float k_beat = 1.3F;       // the scale at which each of the last seconds appears
constexpr float k_beatTime = 0.35F;
constexpr Color k_spent = Palette::Hex(0x3F334F);

constexpr Property<SegmentBar, float> k_barValue{
    {0},
    [](const SegmentBar& bar) { return bar.Value(); },
    [](SegmentBar& bar, const float& value) { bar.SetValue(value); }};

constexpr Plate::Style Flat(const Color& color, float lean)
{
    return {.fill = color, .line = Palette::ink, .ink = Palette::bone, .lineWidth = 0, .lean = lean};
}

constexpr Plate::Style ClockStyle(const Color& fill)
{
    return {.fill = fill, .line = Palette::bone, .ink = Palette::bone, .lineWidth = Line::panel, .lean = k_lean};
}

SegmentBar& AddSegments(SceneObject& inside, const Color& color, float lean)
{
    auto& bar = inside.AddChild("Bar", Fill()).Add<SegmentBar>();
    bar.segmentTemplate = Template<SceneObject>(std::string("Segment"), [=](SceneObject& segment) -> SceneObject& {
        Plate& fill = AddPanel(segment, Fill(), Flat(color, lean));
        fill.SetTakesTouches(false);
        return segment;
    });
    bar.SetSegmentSpacing(5);
    return bar;
}

// Adds a text with an outline, which is readable in front of every arena.
Text& AddOutlined(SceneObject& parent, const Place& place, const Type& type)
{
    Text& text = AddText(parent, place, type);
    text.SetColor(Palette::bone);
    text.SetOutline(5, Palette::ink);
    text.SetWraps(false);
    return text;
}

// Works for letters of all languages, whatever the player's locale is. Returns names with invalid UTF-8 unchanged.
std::string InUpperCase(const std::string& name)
{
    static const locale_t s_anyLanguage = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    if (!s_anyLanguage)
        return name;
    const locale_t own = uselocale(s_anyLanguage);
    std::wstring letters(name.size(), L'\0');
    const std::size_t count = std::mbstowcs(letters.data(), name.c_str(), letters.size());
    std::string upper = name;
    if (count != static_cast<std::size_t>(-1))
    {
        letters.resize(count);
        for (wchar_t& letter : letters)
            letter = letter == L'ß' ? L'ẞ' : static_cast<wchar_t>(std::towupper(static_cast<std::wint_t>(letter)));
        upper.resize(MB_CUR_MAX * count);
        upper.resize(std::wcstombs(upper.data(), letters.c_str(), upper.size()));
    }
    uselocale(own);
    return upper;
}

} // namespace

void BattlerHUDPresenter::Present(NodeGroupComposer& composer, const BattlerHUDInput& input)
{
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (view)
                view->Object().SetActive(input.battlerId->GetSilently() >= 0);
        },
        input.battlerId);
    composer.Parallel().FunctionNode(
        [=, text = nameText] {
            if (text)
                text->SetText(InUpperCase(input.name->GetSilently()));
        },
        input.name);
    composer.Parallel().FunctionNode(
        [=, view = Ref(*this)] {
            if (!view)
                return;
            const auto maximum = static_cast<float>(input.maxHealth->GetSilently());
            view->healthBar->SetMaxValue(maximum);
            view->lostBar->SetMaxValue(maximum);
        },
        input.maxHealth);
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (view)
                view->SetHealth(input.battlerId->GetSilently(), input.currentHealth->GetSilently());
        },
        input.currentHealth, input.battlerId);
}

void BattlerHUDPresenter::SetHealth(int battlerId, int health)
{
    health = std::max(health, 0); // the last blow may do more damage than there is health left
    healthText->SetText(std::to_string(health));
    const auto value = static_cast<float>(health);
    StopTweens(healthBar);
    if (std::exchange(_shownBattlerId, battlerId) == battlerId)
    {
        Shake(healthBar->Value() - value);
        Tween(healthBar, k_barValue, value, k_slide);
        Tween(lostBar, k_barValue, value, k_slide).After(k_lossDelay);
        return;
    }
    StopTweens(lostBar);
    healthBar->SetValue(value);
    lostBar->SetValue(value);
}

void BattlerHUDPresenter::Shake(float loss)
{
    if (loss <= 0)
        return;
    const float force = std::min(loss / k_heavyLoss, 1.0F);
    frame->SetAnchoredPosition({0, -k_shake * force});
    Tween(frame, k_anchoredY, 0, 0.3F).Easing(Ease::OutBack, 6);
    healthText->Object().SetLocalScale(1 + 0.4F * force);
    Tween(healthText->Object(), k_scale, {1, 1, 1}, 0.3F);
}

BattlerHUDPresenter& AddBattlerHUD(SceneObject& parent, Side side)
{
    const Building building;
    const bool isLeft = side == Side::Left;
    const float direction = isLeft ? 1 : -1;
    // Half of the screen's width, minus margins.
    SceneObject& root = parent.AddChild(
        "Battler", Place{
                       {isLeft ? 0 : 0.5F, 1},
                       {isLeft ? 0.5F : 1, 1},
                       {0.5F, 1},
                       {direction * (k_fromEdge - k_fromMiddle) / 2, -36},
                       {-k_fromEdge - k_fromMiddle, 130}});
    auto& presenter = root.Add<BattlerHUDPresenter>();

    Plate& frame = AddPanel(root, Bottom(k_barHeight), Flat(Palette::ink, k_lean));
    frame.SetTakesTouches(false);
    presenter.frame = frame;
    SceneObject& inside = frame.Object().AddChild("Inside", Fill().Inset(Line::panel + 4, Line::panel));
    AddPanel(inside, Fill(), Flat(k_spent, k_lean)).SetTakesTouches(false);
    if (isLeft) // mirrored, except for the lean
        inside.SetLocalScale({-1, 1, 1});
    presenter.lostBar = AddSegments(inside, Palette::bone, direction * -k_lean);
    presenter.healthBar = AddSegments(inside, isLeft ? Palette::mint : Palette::chili, direction * -k_lean);
    for (const auto& bar : {presenter.lostBar, presenter.healthBar})
        bar->SetValuePerSegment(k_healthPerSegment);

    constexpr Type k_name{Type::Face::Display, 56};
    constexpr Type k_number{Type::Face::Display, 58};
    presenter.nameText = AddOutlined(root, Top(66).Inset(12, 0), isLeft ? k_name.Left() : k_name.Right());
    presenter.nameText->SetSmallestSize(30);
    presenter.nameText->SetRich(false);
    // The number is at the bar's inner end, which is the last part to empty.
    const Place inner{{0, 0}, {1, 1}, {isLeft ? 1.0F : 0.0F, 0.5F}, {-24 * direction, 0}, {-48, 0}};
    presenter.healthText = AddOutlined(frame, inner, isLeft ? k_number.Right() : k_number.Left());
    presenter.healthText->SetOutline(6, Palette::ink);
    return presenter;
}

void TimePresenter::Present(NodeGroupComposer& composer, const SharedValue<int>& time)
{
    const auto seconds = SelectToValue(
        time, composer, [](int ticks) { return ticks < 0 ? -1 : ticks / BattleConstants::TicksPerSecond; });
    composer.FunctionNode(
        [=, label = timeLabel, plate = plate] {
            const int left = seconds->GetSilently();
            if (!label)
                return;
            label->SetText(left < 0 ? "∞" : std::to_string(left));
            label->SetFontSize(left < 0 ? k_endlessSize : k_timeSize);
            const bool isLast = left >= 0 && left <= k_lastSeconds;
            plate->SetStyle(ClockStyle(isLast ? Palette::chili : Palette::ink));
            if (!isLast)
                return;
            label->Object().SetLocalScale(k_beat);
            Tween(label->Object(), k_scale, {1, 1, 1}, k_beatTime).Easing(Ease::OutQuad);
        },
        seconds);
}

TimePresenter& AddTime(SceneObject& parent)
{
    Plate& plate = AddPanel(parent, At({0.5F, 1}, 156, 124).Down(44), ClockStyle(Palette::ink));
    plate.SetTakesTouches(false);
    auto& presenter = plate.Object().Add<TimePresenter>();
    presenter.plate = plate;
    presenter.timeLabel = AddText(plate, Fill().Inset(12, -40), {Type::Face::Display, k_timeSize});
    presenter.timeLabel->SetWraps(false);
    presenter.timeLabel->SetSmallestSize(60);
    return presenter;
}

void StaminaPresenter::Present(
    NodeGroupComposer& composer, const SharedValue<float>& stamina, const SharedValue<bool>& lacksStamina)
{
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (view && lacksStamina->GetSilently())
                view->Refuse();
        },
        lacksStamina);
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (view)
                view->SetStamina(stamina->GetSilently());
        },
        stamina);
    const auto points =
        SelectToValue(stamina, composer, [](float value) { return static_cast<int>(std::floor(value)); });
    composer.FunctionNode(
        [=, text = playerStaminaText] {
            if (!text)
                return;
            text->SetText(std::to_string(points->GetSilently()));
            text->Object().SetLocalScale(1.2F);
            Tween(text->Object(), k_scale, {1, 1, 1}, k_slide);
        },
        points);
}

void StaminaPresenter::Refuse()
{
    constexpr Color k_toRed{1, 0.36F, 1, 1}; // multiplied by the purse's gold, this gives red
    constexpr float k_time = 0.5F;
    purse->SetColor(k_toRed);
    Tween(purse, k_color, {1, 1, 1, 1}, k_time).Easing(Ease::InQuad);
    purse->Object().SetLocalScale(1.25F);
    Tween(purse->Object(), k_scale, {1, 1, 1}, k_time).Easing(Ease::OutBack, 4);
}

void StaminaPresenter::SetStamina(float stamina)
{
    const float former = playerStaminaBar->Value();
    playerStaminaBar->SetValue(stamina);
    if (stamina >= former)
        return;
    StopTweens(spentBar);
    spentBar->SetValue(std::max(former, spentBar->Value()));
    Tween(spentBar, k_barValue, stamina, k_slide).After(k_lossDelay);
}

StaminaPresenter& AddStamina(SceneObject& parent, const Place& place)
{
    const Building building;
    SceneObject& root = parent.AddChild("Stamina", place);
    auto& presenter = root.Add<StaminaPresenter>();
    Plate& frame = AddPanel(root, Fill(), Flat(Palette::ink, k_lean));
    frame.SetTakesTouches(false);
    SceneObject& inside = frame.Object().AddChild("Inside", Fill().Inset(Line::panel + 4, Line::panel));
    AddPanel(inside, Fill(), Flat(k_spent, k_lean)).SetTakesTouches(false);
    presenter.spentBar = AddSegments(inside, Palette::bone, k_lean);
    presenter.playerStaminaBar = AddSegments(inside, Palette::gold, k_lean);
    for (const auto& bar : {presenter.spentBar, presenter.playerStaminaBar})
        bar->SetMaxValue(BattleConstants::MaxStamina);

    // Looks like the costs on the cards, because cards are paid for with stamina.
    Plate& purse = AddPanel(
        root, At({0, 0.5F}, 160, 92).Left(152),
        {.fill = Palette::gold, .line = Palette::ink, .ink = Palette::ink, .lean = k_lean});
    purse.SetTakesTouches(false);
    presenter.purse = purse;
    AddPicture(purse, At({0, 0.5F}, 72, 72).Right(6), "Bolt").SetTakesTouches(false);
    presenter.playerStaminaText = AddText(purse, Fill(), {Type::Face::Display, 80});
    presenter.playerStaminaText->Object().SetOffsets({60, 0}, {-8, 0});
    presenter.playerStaminaText->SetWraps(false);
    return presenter;
}

} // namespace ZUB

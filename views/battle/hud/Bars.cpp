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

constexpr float k_slide = 0.25F; // seconds
constexpr float k_regret = 0.4F; // before what was lost goes, too
constexpr float k_barHeight = 60;
constexpr float k_healthPerSegment = 500;
constexpr float k_fromMiddle = 92;
constexpr float k_fromEdge = 36;
constexpr float k_timeSize = 92;
constexpr float k_endlessSize = 170; // its sign is small
constexpr float k_beat = 1.3F;       // of the last seconds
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

// Readable on whatever the arena shows.
Text& AddOutlined(SceneObject& parent, const Place& place, const Type& type)
{
    Text& text = AddText(parent, place, type);
    text.SetColor(Palette::bone);
    text.SetOutline(5, Palette::ink);
    text.SetWraps(false);
    return text;
}

// Letters of all languages, whatever the player's own is. A name that is no UTF-8 stays as it is.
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
            letter = static_cast<wchar_t>(std::towupper(static_cast<std::wint_t>(letter)));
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
    health = std::max(health, 0); // the last blow may take more than there is
    healthText->SetText(std::to_string(health));
    const auto value = static_cast<float>(health);
    StopTweens(healthBar);
    if (std::exchange(_shownBattlerId, battlerId) == battlerId)
    {
        Tween(healthBar, k_barValue, value, k_slide);
        Tween(lostBar, k_barValue, value, k_slide).After(k_regret);
        return;
    }
    StopTweens(lostBar);
    healthBar->SetValue(value);
    lostBar->SetValue(value);
}

BattlerHUDPresenter& AddBattlerHUD(SceneObject& parent, Side side)
{
    const Building building;
    const bool isLeft = side == Side::Left;
    const float direction = isLeft ? 1 : -1;
    // From near the edge to near the middle.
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
    SceneObject& inside = frame.Object().AddChild("Inside", Fill().Inset(Line::panel + 4, Line::panel));
    AddPanel(inside, Fill(), Flat(k_spent, k_lean)).SetTakesTouches(false);
    if (isLeft) // mirrored, and leaning as before
        inside.SetLocalScale({-1, 1, 1});
    presenter.lostBar = AddSegments(inside, Palette::bone, direction * -k_lean);
    presenter.healthBar = AddSegments(inside, isLeft ? Palette::mint : Palette::chili, direction * -k_lean);
    for (const auto& bar : {presenter.lostBar, presenter.healthBar})
        bar->SetValuePerSegment(k_healthPerSegment);

    constexpr Type k_name{Type::Face::Display, 56};
    constexpr Type k_number{Type::Face::Display, 46};
    const Place above = Top(66);
    presenter.nameText = AddOutlined(root, above, isLeft ? k_name.Left() : k_name.Right());
    presenter.nameText->Object().SetOffsets({isLeft ? 12.0F : 130.0F, -66}, {isLeft ? -130.0F : -4.0F, 0});
    presenter.nameText->SetSmallestSize(30);
    presenter.nameText->SetRich(false);
    presenter.healthText = AddOutlined(root, above.Inset(16, 0), isLeft ? k_number.Right() : k_number.Left());
    return presenter;
}

void TimePresenter::Present(NodeGroupComposer& composer, const SharedValue<int>& time)
{
    const auto seconds = SelectToValue(
        time, composer, [](int ticks) { return ticks < 0 ? -1 : ticks / BattleConstants::TicksPerSecond; });
    composer.FunctionNode(
        [=, label = timeLabel] {
            const int left = seconds->GetSilently();
            if (!label)
                return;
            label->SetText(left < 0 ? "∞" : std::to_string(left));
            label->SetFontSize(left < 0 ? k_endlessSize : k_timeSize);
            const bool isLast = left >= 0 && left <= k_lastSeconds;
            label->SetColor(isLast ? Palette::chili : Palette::bone);
            if (!isLast)
                return;
            label->Object().SetLocalScale(k_beat);
            Tween(label->Object(), k_scale, {1, 1, 1}, k_beatTime).Easing(Ease::OutQuad);
        },
        seconds);
}

TimePresenter& AddTime(SceneObject& parent)
{
    Plate& plate = AddPanel(
        parent, At({0.5F, 1}, 156, 124).Down(44),
        {.fill = Palette::ink, .line = Palette::bone, .ink = Palette::bone, .lineWidth = Line::panel, .lean = k_lean});
    plate.SetTakesTouches(false);
    auto& presenter = plate.Object().Add<TimePresenter>();
    presenter.timeLabel = AddText(plate, Fill().Inset(12, -40), {Type::Face::Display, k_timeSize});
    presenter.timeLabel->SetWraps(false);
    presenter.timeLabel->SetSmallestSize(60);
    return presenter;
}

void StaminaPresenter::Present(NodeGroupComposer& composer, const SharedValue<float>& stamina)
{
    composer.FunctionNode(
        [=, bar = playerStaminaBar] {
            if (bar)
                bar->SetValue(stamina->GetSilently());
        },
        stamina);
    const auto points =
        SelectToValue(stamina, composer, [](float value) { return static_cast<int>(std::floor(value)); });
    composer.FunctionNode(
        [=, text = playerStaminaText] {
            if (text)
                text->SetText(std::to_string(points->GetSilently()));
        },
        points);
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
    presenter.playerStaminaBar = AddSegments(inside, Palette::gold, k_lean);
    presenter.playerStaminaBar->SetMaxValue(BattleConstants::MaxStamina);

    Image& bolt = AddPicture(root, At({0, 0.5F}, 124, 124).Left(62), "Bolt");
    bolt.SetColor(Palette::gold);
    bolt.SetTakesTouches(false);
    presenter.playerStaminaText = AddOutlined(bolt, Fill(), {Type::Face::Display, 84});
    presenter.playerStaminaText->SetOutline(9, Palette::ink);
    return presenter;
}

} // namespace ZUB

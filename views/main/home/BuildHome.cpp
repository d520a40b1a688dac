#include "framework/messaging/MenuMessages.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/tween/Sequence.h"
#include "platform/ui/Button.h"
#include "views/binding/Bind.h"
#include "views/main/common/FlyingDrops.h"
#include "views/main/home/Home.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/SkewAndGradient.h"
#include "views/widgets/Style.h"
#include "views/widgets/UIFilledBar.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr Vector2 k_slot{180, 228}; // size of a training
constexpr int k_trainingSlots = 4;

constexpr Plate::Style k_tag{
    .fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = 0, .lean = k_lean};
constexpr Plate::Style k_frame{
    .fill = Palette::gold, .line = Palette::ink, .ink = Palette::ink, .lineWidth = Line::touch, .lean = k_lean};

// The player's portrait and name, below the currencies on the left.
void AddPlayer(SceneObject& root, HomePresenter& home)
{
    SceneObject& player = root.AddChild("AvatarEditor", At({0, 1}, 500, 190).Right(52).Down(164));
    player.Add<Image>().SetColor({0, 0, 0, 0});
    player.Add<Button>().onClick.Add(Publish<OpenAvatarEditorMessage>(home));

    Plate& name = AddPanel(player, At({0, 1}, 340, 76).Right(140).Down(16), k_tag);
    Text& nameText = AddText(name, Fill().Inset(44, 0).Right(12), {Type::Face::Display, 52, TextAlign::Start});
    nameText.SetWraps(false);
    nameText.SetSmallestSize(Type::small.size);
    nameText.SetRich(false);
    Bind<std::string>(name, "player.name", [plate = Ref(name), text = Ref(nameText)](const std::string& current) {
        constexpr float k_shortest = 340;
        constexpr float k_longest = 540; // up to the settings' button
        if (!plate || !text)
            return;
        text->SetText(current);
        plate->Object().SetWidth(std::clamp(text->LayoutWidth().preferred + 88, k_shortest, k_longest));
    });
    Plate& trophies = AddPanel(player, At({0, 0}, 290, 70).Right(130).Up(20), k_tag);
    AddPicture(trophies, At({0, 0.5F}, 74, 74).Right(46), "Trophy");
    Text& amount = AddText(trophies, Fill().Inset(62, 0).Right(62), {Type::Face::Display, 50, TextAlign::Start});
    amount.SetWraps(false);
    amount.SetSmallestSize(Type::small.size);
    BindText(amount, "player.trophies");

    Plate& frame = AddPanel(player, At({0, 0.5F}, 176, 184), k_frame);
    home.avatarRenderImage = AddPicture(frame, Fill().Inset(Line::touch, Line::touch), "Glove");
    home.avatarRenderImage->Object().Add<SkewAndGradient>().SetGradientColor({1, 1, 1, 1});
    for (Plate* plate : {&name, &trophies, &frame})
        plate->SetTakesTouches(false);
}

// The progress bar of the battle reward. Every fight fills it, so it is right above the fight button.
void AddBattleReward(SceneObject& root, HomePresenter& home)
{
    constexpr float k_gift = 160;
    SceneObject& reward = root.AddChild("Reward", At({0.5F, 0}, 660, k_gift).Up(462));
    UIFilledBar& bar = AddBar(reward, {{0, 0}, {1, 0}, {0, 0}, {6, 20}, {-k_gift / 2, 76}}, Palette::gold);
    Bind<&UIFilledBar::SetNormalizedValue>(bar, "battleReward.progressFactor");
    const auto addText = [&](const char* entry) -> SceneObject& {
        Text& text =
            AddText(reward, {{0, 0}, {1, 0}, {0, 0}, {40, 20}, {-k_gift - 40, 76}}, {Type::Face::Strong, 36}, entry);
        text.SetOutline(4, Palette::ink);
        BindTexts(text, {"battleReward"});
        return text;
    };
    BindActive(addText("home.reward-progress"), "battleReward.isAvailable");
    BindInactive(addText("home.reward-wait"), "battleReward.isAvailable");

    Button& open = AddButton(
        reward, At({1, 0}, 150, k_gift).Right(14), Look::quiet, "", Publish<CompleteDailyTrainingMessage>(home));
    AddPicture(FaceOf(open), Centre(112, 112), "goods/Chest");
    Bind<bool>(reward, "battleReward.isComplete", [open = Ref(open)](bool isComplete) {
        if (open)
            SetLook(*open, isComplete ? Look::reward : Look::quiet);
    });
    home.tokenDropTarget = open;
}

// Adds the slots for trainings, two on each side of the fighter.
void AddTrainings(SceneObject& root, HomePresenter& home)
{
    for (int i = 0; i < k_trainingSlots; ++i)
    {
        constexpr float k_fromFighter = 402;
        SceneObject& place = root.AddChild(
            "Training", Centre(k_slot.x, k_slot.y)
                            .Right(i % 2 == 0 ? -k_fromFighter : k_fromFighter)
                            .Up(40 - (k_slot.y + 16) * static_cast<float>(i / 2)));
        Plate& empty = AddPanel(
            place, Fill(),
            {.fill = Area::home.panel,
             .line = Palette::ink,
             .ink = Palette::bone,
             .lineWidth = Line::panel,
             .cut = 24});
        AddPicture(empty, Centre(112, 112).Up(30), "goods/TrainingShort").SetColor(Palette::Hex(0x5A120E));
        AddText(empty, Bottom(90).Inset(12, 0).Up(4), Type::small, "home.training-place");
        // A separate object, because the widget in a slot survives this screen.
        SceneObject& slot = place.AddChild("Slot", Fill());
        home.trainingSlots.push_back({slot, empty.Object()});
        home.slots.emplace_back(slot);
    }
}

// The fight button. To draw attention, it jumps every few seconds, and a highlight runs over it.
void AddFight(SceneObject& root, HomePresenter& home)
{
    constexpr float k_width = 660;
    constexpr float k_pause = 2.4F; // seconds between two jumps
    Button& fight = AddButton(
        root, At({0.5F, 0}, k_width, 220).Up(214), Look::primary, "home.fight",
        Call<&HomePresenter::FightButtonClicked>(home));
    Text& label = LabelOf(fight);
    label.SetFontSize(136);
    label.SetOutline(7, Palette::ink);

    Plate& gleam = AddPanel(
        FaceOf(fight), {{0, 0}, {0, 1}, {0.5F, 0.5F}, {}, {0, -2 * Line::touch}},
        {.fill = Look::primary.gleam, .line = Palette::ink, .ink = Palette::ink, .lineWidth = 0, .lean = k_lean});
    gleam.SetTakesTouches(false);
    gleam.Object().MoveFirst(); // below the label
    const auto run = [&](float to, float width) {
        Sequence part(fight);
        part.Append(Tween(gleam.Object(), k_anchoredX, to, 0.22F).Easing(Ease::Linear))
            .Insert(0, Tween(gleam.Object(), k_sizeDelta, {width, -2 * Line::touch}, 0.22F).Easing(Ease::Linear));
        return part;
    };
    SceneObject& key = fight;
    home.attentionAnimation = Sequence(key);
    home.attentionAnimation.Wait(k_pause)
        .Append(Tween(key, k_scale, {1.07F, 0.9F, 1}, 0.12F))
        .Append(Tween(key, k_scale, {1.04F, 1.16F, 1}, 0.12F))
        .Append(Tween(key, k_scale, {1, 1, 1}, 0.35F).Easing(Ease::OutBack, 5))
        .Insert(k_pause + 0.1F, run(k_width * 0.5F, 90))
        .Insert(k_pause + 0.32F, run(k_width - 20, -1))
        .Repeat();
    home.attentionAnimation.Play();
}

} // namespace

HomePresenter& BuildHome(SceneObject& root)
{
    auto& home = AddScreen<HomePresenter>(root);
    home.cameraDraggerRoot = root.AddChild("Fighter", Fill());
    home.slots = {home.cameraDraggerRoot};
    home.tokenSourceTarget = root.AddChild("Tokens", Centre(0, 0).Up(100));
    SceneObject& safe = root.AddChild("Safe", Fill());
    root.Add<SafeArea>().panels = {safe};
    AddPlayer(safe, home);
    Button& settings = AddButton(
        safe, At({1, 1}, 150, Space::touch).Left(36).Down(170), Look::quiet, "", Publish<OpenSettingsMessage>(home));
    AddPicture(FaceOf(settings), Centre(92, 92), "Gear");
    AddBattleReward(safe, home);
    AddTrainings(safe, home);
    AddFight(safe, home);
    home.tokenDrops = AddFlyingDrops(root, "Fang", 80);
    return home;
}

} // namespace ZUB

#include "battle/content/ScriptedBattleData.h"

#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"
#include "battle/content/InputNames.h"
#include "platform/base/JsonReader.h"
#include "simulation/BattleConstants.h"

#include <algorithm>

namespace ZUB
{

std::optional<GameInputActions> ScriptedBattleInputs::Input::ExpectedInput() const
{
    return playerInput0 == GameInputActions::Idle ? std::nullopt : std::optional(playerInput0);
}

std::vector<ScriptedBattleInputs::Input>::const_iterator ScriptedBattleInputs::EntryBefore(int frame) const
{
    const auto next = std::ranges::upper_bound(inputs, frame, {}, &Input::frame);
    return next == inputs.begin() ? next : next - 1;
}

const ScriptedBattleInputs::Input* ScriptedBattleInputs::EntryAt(int frame) const
{
    const auto entry = std::ranges::lower_bound(inputs, frame, {}, &Input::frame);
    return entry != inputs.end() && entry->frame == frame ? &*entry : nullptr;
}

int ScriptedBattleInputs::GetInput(int frame, int player) const
{
    const auto entry = EntryBefore(frame);
    const auto input = player == 0 ? entry->playerInput0 : entry->playerInput1;
    const bool holds = entry->frame == frame || input == GameInputActions::Guard;
    return static_cast<int>(holds ? input : GameInputActions::Idle);
}

std::optional<std::string> ScriptedBattleInputs::GetId(int frame) const
{
    const auto* entry = EntryAt(frame);
    return spectatorOnly || !entry ? std::nullopt : std::optional(entry->id);
}

std::optional<GameInputActions> ScriptedBattleInputs::GetExpectedInput(int frame) const
{
    const auto* entry = EntryAt(frame);
    return spectatorOnly || !entry ? std::nullopt : entry->ExpectedInput();
}

int ScriptedBattleInputs::GetNextPauseFrame(int frame) const
{
    if (spectatorOnly)
        return frameCount;
    const auto pause =
        std::find_if(EntryBefore(frame) + 1, inputs.end(), [](const Input& input) { return input.ExpectedInput(); });
    return pause == inputs.end() ? frameCount : pause->frame;
}

BattleScriptedState ScriptedBattleInputs::GetScriptedState(int frame) const
{
    if (spectatorOnly)
        return {.isHudVisible = true};
    BattleScriptedState state{.isHudVisible = frameToShowHUD <= frame, .expectedInput = GetExpectedInput(frame)};
    if (const auto* entry = EntryAt(frame))
    {
        state.mask = entry->mask;
        state.text = entry->text;
    }
    return state;
}

static void ReadBattler(Platform::JsonReader& json, BattlerDefinition& battler, const ContentLinks& content)
{
    battler.basicStateSet = "DefaultSet";
    json.Field("randomSeed", battler.randomSeed);
    json.Field("level", battler.level, k_levels);
    json.Required("deck", battler.deck, [&content](Platform::JsonReader& json, BattlerCard& card) {
        json.Field("cardId", card.cardId, content);
        json.Field("level", card.level, k_levels);
    });
}

static void Read(Platform::JsonReader& json, BattlerViewDefinition& battler)
{
    json.Required("name", battler.name);
    json.Required("readyPlayerMeUrl", battler.readyPlayerMeUrl);
}

static void Read(Platform::JsonReader& json, BattleViewDefinition& views)
{
    json.Required("battlerViews", views.battlerViews);
    json.Required("battleArena", views.battleArena);
}

// In JSON, the mask is a list of element names.
static void ReadMask(Platform::JsonReader& json, BattleHUDMask& mask)
{
    static constexpr Platform::EnumName<BattleHUDMask> k_elements[] = {
        {"Card0", BattleHUDMask::Card0},
        {"Card1", BattleHUDMask::Card1},
        {"Card2", BattleHUDMask::Card2},
        {"Card3", BattleHUDMask::Card3},
        {"Stamina", BattleHUDMask::Stamina},
        {"NextStance", BattleHUDMask::NextStance},
        {"SequenceNextStance", BattleHUDMask::SequenceNextStance},
    };
    std::vector<BattleHUDMask> elements;
    json.Value(elements, k_elements);
    for (const auto element : elements)
        mask = static_cast<BattleHUDMask>(static_cast<int>(mask) | static_cast<int>(element));
}

static void Read(Platform::JsonReader& json, ScriptedBattleInputs::Input& input)
{
    json.Field("id", input.id);
    json.Required("frame", input.frame, k_frames);
    json.Field("playerInput0", input.playerInput0, k_inputNames);
    json.Field("playerInput1", input.playerInput1, k_inputNames);
    json.Field("mask", input.mask, ReadMask);
    json.Field("text", input.text);
}

static void Read(Platform::JsonReader& json, ScriptedBattleInputs& inputs)
{
    json.Field("spectatorOnly", inputs.spectatorOnly);
    json.Field("frameToShowHUD", inputs.frameToShowHUD, k_frames);
    json.Required("frameCount", inputs.frameCount, k_frames);
    json.Required("inputs", inputs.inputs);
    if (inputs.inputs.empty() || !IsInOrder(inputs.inputs, &ScriptedBattleInputs::Input::frame))
        json.Fail("expected inputs, each at a later frame than the one before");
}

void ScriptedBattleData::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    int stamina = 10;
    json.Field("stamina", stamina, Platform::Between{0, BattleConstants::MaxStamina});
    battleSettings.battleInitialSettings = {
        false, true, BattleConstants::InitialHealth, stamina, BattleConstants::TimeLimitTicks};
    json.Required(
        "battlers", battleSettings.battleDefinition.battlers,
        [&content](Platform::JsonReader& json, BattlerDefinition& battler) { ReadBattler(json, battler, content); });
    json.Required("battleViewDefinition", battleSettings.battleViewDefinition);
    json.Required("battleInputs", *battleInputs);
    if (battleSettings.battleDefinition.battlers.size() != 2 ||
        battleSettings.battleViewDefinition.battlerViews.size() != 2)
        json.Fail("expected two battlers");
}

} // namespace ZUB

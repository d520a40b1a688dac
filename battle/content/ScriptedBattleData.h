#pragma once

#include "battle/content/BattleSettings.h"
#include "battle/content/ContentData.h"
#include "simulation/GameInputActions.h"
#include "simulation/IBattleInputs.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace ZUB
{

// Elements of the battle's HUD that a script can single out.
enum class BattleHUDMask
{
    None = 0,
    Card0 = 1,
    Card1 = 2,
    Card2 = 4,
    Card3 = 8,
    Stamina = 16,
    NextStance = 32,
    SequenceNextStance = 64,
};

// What the HUD should show at a frame of a scripted battle. No HUD uses this yet.
struct BattleScriptedState
{
    bool isHudVisible = false;
    BattleHUDMask mask = BattleHUDMask::None;
    std::optional<std::string> text;
    std::optional<GameInputActions> expectedInput;

    bool operator==(const BattleScriptedState&) const = default;
};

// Both battlers' inputs by frame. The battle pauses at some frames until the player gives the expected input.
class ScriptedBattleInputs final : public IBattleInputs
{
public:
    struct Input
    {
        std::string id; // names the entry in analytics
        int frame = 0;
        GameInputActions playerInput0 = GameInputActions::Idle; // unless it's Idle, the battle waits for this input
        GameInputActions playerInput1 = GameInputActions::Idle;
        BattleHUDMask mask = BattleHUDMask::None;
        std::string text;

        std::optional<GameInputActions> ExpectedInput() const;
    };

    bool spectatorOnly = false; // the player only watches
    int frameToShowHUD = 0;
    int frameCount = 0;        // the script's length: the inputs of all frames before this are known
    std::vector<Input> inputs; // sorted by frame; never empty

    // A battler holds its guard between two entries; everything else happens at its entry's frame only.
    int GetInput(int frame, int player) const override;
    int GetFirstUnconfirmedIndex() const override { return frameCount; }

    // These are empty if the frame has no entry of its own.
    std::optional<std::string> GetId(int frame) const;
    std::optional<GameInputActions> GetExpectedInput(int frame) const;
    int GetNextPauseFrame(int frame) const; // frameCount when there is none
    BattleScriptedState GetScriptedState(int frame) const;

private:
    // The last entry at or before the frame, or the first entry if all come later.
    std::vector<Input>::const_iterator EntryBefore(int frame) const;
    const Input* EntryAt(int frame) const;
};

// A battle whose settings and inputs are all authored.
struct ScriptedBattleData : ContentData
{
    ZUB::BattleSettings battleSettings;
    std::shared_ptr<ScriptedBattleInputs> battleInputs = std::make_shared<ScriptedBattleInputs>();

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

} // namespace ZUB

#pragma once

#include "battle/runtime/BattleDrivers.h"

#include <optional>
#include <string>

namespace ZUB
{
class IPlayerInputs;
}

enum class DullPlay
{
    normal, // only presses the normal attack
    dash,   // only dashes
    guard,  // guards, and hits every 40 ticks
};

std::optional<DullPlay> ParseDullPlay(const std::string& name);

// A player who repeats one action and never plays a card. If such a player wins, the content isn't balanced.
class DullPlayer final : public ZUB::IBattleAIUpdater
{
public:
    // `inputs` must outlive this.
    DullPlayer(ZUB::IPlayerInputs& inputs, DullPlay play);

    void Update(const ZUB::BattleModel& battleModel) override;
    bool NeedsForecasts() const override { return false; }

private:
    ZUB::IPlayerInputs& _inputs;
    const DullPlay _play;
};

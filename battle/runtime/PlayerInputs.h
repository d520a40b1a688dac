#pragma once

#include "battle/runtime/BattleInputsBase.h"

namespace ZUB
{

// Keeps all inputs of the battle.
class PlayerInputs final : public IPlayerInputs
{
public:
    PlayerInputs() = default;
    explicit PlayerInputs(std::vector<int> inputs) : _inputs(std::move(inputs)) {}

    int InputCount() const override { return static_cast<int>(_inputs.size()); }
    int GetInput(int index) const override;
    void SetInput(int index, int input) override;

private:
    std::vector<int> _inputs;
};

class BattleInputs final : public BattleInputsBase<PlayerInputs>
{
public:
    using BattleInputsBase::BattleInputsBase;
    explicit BattleInputs(const std::vector<std::vector<int>>& inputsOfPlayers)
        : BattleInputsBase(std::vector<PlayerInputs>(inputsOfPlayers.begin(), inputsOfPlayers.end()))
    {}

    int GetFirstUnconfirmedIndex() const override { return MinimumOf(&PlayerInputs::InputCount); }
};

} // namespace ZUB

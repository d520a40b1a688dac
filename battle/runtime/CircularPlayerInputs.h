#pragma once

#include "battle/runtime/BattleInputsBase.h"

#include <array>

namespace ZUB
{

// Keeps the last second of inputs, because offline battles never read older ones.
class CircularPlayerInputs final : public IPlayerInputs
{
public:
    int InputCount() const override { return _inputCount; } // including overwritten ones
    int GetInput(int index) const override;
    void SetInput(int index, int input) override;

private:
    static constexpr int k_inputBufferSize = 60;

    std::array<int, k_inputBufferSize> _inputs{}; // a ring buffer: input i is at i % k_inputBufferSize
    int _inputCount = 0;
};

class CircularBattleInputs final : public BattleInputsBase<CircularPlayerInputs>
{
public:
    using BattleInputsBase::BattleInputsBase;

    int GetFirstUnconfirmedIndex() const override { return MinimumOf(&CircularPlayerInputs::InputCount); }
};

} // namespace ZUB

#pragma once

namespace ZUB
{

constexpr int k_noInput = -1;

// One player's inputs by tick, as GameInputActions codes, written one after the other.
class IPlayerInputs
{
public:
    virtual ~IPlayerInputs() = default;

    virtual int InputCount() const = 0;
    virtual int GetInput(int index) const = 0; // k_noInput where there is none
    // Throws std::invalid_argument unless the index is InputCount().
    virtual void SetInput(int index, int input) = 0;

    // The last input before the index; Idle when there is none.
    int GetPreviousInput(int index) const;
};

} // namespace ZUB

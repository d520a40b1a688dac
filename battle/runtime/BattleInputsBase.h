#pragma once

#include "battle/runtime/IPlayerInputs.h"
#include "simulation/IBattleInputs.h"

#include <algorithm>
#include <limits>
#include <stdexcept>
#include <vector>

namespace ZUB
{

// The input lists of all players. If a tick's input isn't known yet, the player's last input serves as a prediction.
template <typename T>
class BattleInputsBase : public IBattleInputs
{
public:
    explicit BattleInputsBase(int playerCount) : _playerInputsList(static_cast<std::size_t>(playerCount)) {}

    // Null if there is no such player. The pointer stays valid for as long as this object exists.
    T* GetPlayerInputs(int index)
    {
        if (index < 0)
            throw std::out_of_range("index");
        return index < std::ssize(_playerInputsList) ? &_playerInputsList[static_cast<std::size_t>(index)] : nullptr;
    }

    int GetInput(int frame, int player) const final
    {
        if (frame < 0 || player < 0 || player >= std::ssize(_playerInputsList))
            return k_noInput;
        const T& inputs = _playerInputsList[static_cast<std::size_t>(player)];
        const int input = inputs.GetInput(frame);
        return input >= 0 ? input : inputs.GetPreviousInput(frame);
    }

protected:
    explicit BattleInputsBase(std::vector<T> playerInputsList) : _playerInputsList(std::move(playerInputsList)) {}

    // The minimum of `count` over all players.
    int MinimumOf(int (T::*count)() const) const
    {
        int least = std::numeric_limits<int>::max();
        for (const T& inputs : _playerInputsList)
            least = std::min(least, (inputs.*count)());
        return least;
    }

private:
    std::vector<T> _playerInputsList;
};

} // namespace ZUB

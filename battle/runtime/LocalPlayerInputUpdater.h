#pragma once

#include "battle/runtime/BattleDrivers.h"
#include "simulation/GameInputActions.h"

#include <vector>

namespace ZUB
{

class IPlayerInputs;

class ILocalPlayerInputSetter
{
public:
    virtual ~ILocalPlayerInputSetter() = default;
    virtual void SetLocalPlayerInput(int input) = 0; // a GameInputActions code
};

class ILocalPlayerInput
{
public:
    virtual ~ILocalPlayerInput() = default;
    virtual int LocalPlayerInput() const = 0;
};

// Collects what the player presses between two frames and writes it into the player's list, a tick for each press.
class LocalPlayerInputUpdater final : public ILocalPlayerInputSetter, public IBattleInputsUpdater
{
public:
    // The list must outlive this.
    explicit LocalPlayerInputUpdater(IPlayerInputs& playerInputs) : _playerInputs(playerInputs) {}

    void SetLocalPlayerInput(int input) override;
    void Update(int frame) override;

private:
    static constexpr std::size_t k_queuedInputLimit = 5;

    IPlayerInputs& _playerInputs;
    std::vector<int> _localPlayerInputs;
    int _heldInput = static_cast<int>(GameInputActions::Idle); // for ticks without a press: Guard while it is held
};

// For a scripted battle, whose clock looks at what the player presses. Writes nothing.
class DisconnectedLocalPlayerInputUpdater final : public ILocalPlayerInput,
                                                  public ILocalPlayerInputSetter,
                                                  public IBattleInputsUpdater
{
public:
    int LocalPlayerInput() const override { return _localPlayerInput; }
    void SetLocalPlayerInput(int input) override { _localPlayerInput = input; }
    void Update(int frame) override; // what isn't held is seen for one frame

private:
    int _localPlayerInput = static_cast<int>(GameInputActions::Idle);
};

} // namespace ZUB

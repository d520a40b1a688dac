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

// Collects the player's presses between two frames, and writes them into the player's list, one press for each tick.
class LocalPlayerInputUpdater final : public ILocalPlayerInputSetter, public IBattleInputsUpdater
{
public:
    // `playerInputs` must outlive this object.
    explicit LocalPlayerInputUpdater(IPlayerInputs& playerInputs) : _playerInputs(playerInputs) {}

    void SetLocalPlayerInput(int input) override;
    void Update(int frame) override;

private:
    static constexpr std::size_t k_queuedInputLimit = 5;

    IPlayerInputs& _playerInputs;
    std::vector<int> _localPlayerInputs;
    // Written for ticks without a press: Guard while the player holds it, otherwise Idle.
    int _heldInput = static_cast<int>(GameInputActions::Idle);
};

// For scripted battles. It writes no inputs, but lets the battle's clock read what the player presses.
class DisconnectedLocalPlayerInputUpdater final : public ILocalPlayerInput,
                                                  public ILocalPlayerInputSetter,
                                                  public IBattleInputsUpdater
{
public:
    int LocalPlayerInput() const override { return _localPlayerInput; }
    void SetLocalPlayerInput(int input) override { _localPlayerInput = input; }
    void Update(int frame) override; // resets the input to Idle, unless it is a held guard

private:
    int _localPlayerInput = static_cast<int>(GameInputActions::Idle);
};

} // namespace ZUB

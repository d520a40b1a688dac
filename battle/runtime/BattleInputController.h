#pragma once

#include "battle/runtime/WaitingCard.h"
#include "platform/base/Disposable.h"
#include "platform/reactive/DisposableHandle.h"

#include <functional>
#include <vector>

namespace ZUB
{

class IBattleDefinitionModel;
class IBattleInputModel;
class IBattleSimulationModel;
class IMessageBusSubscriber;
class IMessageModel;

// Turns the HUD's messages into inputs, and warns the player if a card probably can't be played. The input is sent all
// the same, because only the simulation decides. If there is enough stamina, a card waits until the battler can act.
// All arguments of the constructor must outlive this object.
class BattleInputController final : public Platform::IDisposable
{
public:
    BattleInputController(
        IBattleInputModel& battleInputModel, const IBattleDefinitionModel& battleDefinitionModel,
        const IBattleSimulationModel& battleSimulationModel, IMessageModel& messageModel, IMessageBusSubscriber& bus,
        std::function<void(int)> setLocalPlayerInput);

    // Call it after each step of the battle.
    void Update(int inputDelayFrames);

    void Dispose() override { _subscriptions.clear(); }

private:
    void Play(GameInputActions code);
    void Warn(GameInputActions code) const;
    void WarnAboutCard(int handIndex) const;
    void WarnAboutSuper(int firstHandIndex, int secondHandIndex) const;

    IBattleInputModel& _battleInputModel;
    const IBattleDefinitionModel& _battleDefinitionModel;
    const IBattleSimulationModel& _battleSimulationModel;
    IMessageModel& _messageModel;
    const std::function<void(int)> _setLocalPlayerInput;
    WaitingCard _waiting;
    std::vector<Platform::DisposableHandle> _subscriptions;
};

} // namespace ZUB

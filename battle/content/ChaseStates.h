#pragma once

#include "battle/content/State.h"

namespace ZUB
{

// Runs towards the opponent, and enters the next state once the opponent is near.
class BaseChaseState : public State
{
public:
    int minDuration = 1;
    int movementStartTick = 0;
    float movementPerTick = 0;
    float distance = 0; // how near the opponent must be for the next state; 0 for any distance
    const State* nextState = nullptr;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;

protected:
    explicit BaseChaseState(ActionType cancellableInto) : _cancellableInto(cancellableInto) {}

private:
    ActionType _cancellableInto;
};

// The homing dash.
struct NormalChaseState : BaseChaseState
{
    NormalChaseState()
        : BaseChaseState(ActionType::Dodge | ActionType::Normal | ActionType::Special | ActionType::SuperActivation)
    {}
};

struct SpecialChaseState : BaseChaseState
{
    SpecialChaseState() : BaseChaseState(ActionType::SuperActivation) {}
};

struct SuperChaseState : BaseChaseState
{
    SuperChaseState() : BaseChaseState(ActionType::None) {}

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
};

} // namespace ZUB

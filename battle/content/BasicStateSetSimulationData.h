#pragma once

#include "battle/content/BasicStates.h"
#include "battle/content/ChaseStates.h"

namespace ZUB
{

// A move set: all that a battler can do without cards.
struct BasicStateSetSimulationData : ContentData
{
    struct DodgeStates
    {
        const DodgeState* left = nullptr;
        const DodgeState* right = nullptr;

        void Read(Platform::JsonReader& json, const ContentLinks& content);
    };

    const IdleState* idleState = nullptr;
    const IntroState* introState = nullptr;
    const GuardState* guardState = nullptr;
    std::vector<DodgeStates> dodgeStates; // by staling tier: 0 at first, raised by repeated dodges
    const DodgeState* backdashState = nullptr;
    const NormalChaseState* homingDashState = nullptr;
    std::vector<const State*> autoComboStates; // the normal combo, in order

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;
};

} // namespace ZUB

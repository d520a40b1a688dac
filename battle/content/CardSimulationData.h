#pragma once

#include "battle/content/State.h"

namespace ZUB
{

// Only its id matters. In a super, a card can follow one whose final stance is its own initial stance.
struct StanceSimulationData : ContentData
{};

// What the views need of a card; their records name the card itself as their core.
struct CardCore : ContentData
{
    int cost = 2; // stamina points
    const StanceSimulationData* initialStance = nullptr;
    const StanceSimulationData* finalStance = nullptr;

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

struct CardSimulationData : CardCore
{
    const State* singleCardState = nullptr; // played alone
    const State* state = nullptr;           // the activation, as a super's first card
    float cinematicStateRange = 0;          // how far away this card wants the target when it continues a super
    const State* cinematicStarterState = nullptr;
    const State* cinematicPreLinkerState = nullptr; // may be empty
    const State* cinematicLinkerState = nullptr;
    const State* cinematicPreFinisherState = nullptr; // may be empty
    const State* cinematicFinisherState = nullptr;

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;
};

} // namespace ZUB

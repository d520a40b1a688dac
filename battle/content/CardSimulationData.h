#pragma once

#include "battle/content/State.h"

namespace ZUB
{

// A stance has no data but its id. In a super, each card's initial stance must be the previous card's final stance.
struct StanceSimulationData : ContentData
{};

// The part of a card's data that the views need, too. The views' own card records refer to it by its content id, in the
// field "core".
struct CardCore : ContentData
{
    int cost = 2; // stamina points
    const StanceSimulationData* initialStance = nullptr;
    const StanceSimulationData* finalStance = nullptr;

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

struct CardSimulationData : CardCore
{
    const State* singleCardState = nullptr; // the state in which the card is played alone
    const State* state = nullptr;           // activates a super that begins with this card
    float cinematicStateRange = 0;          // the distance to the target that this card needs when it continues a super
    const State* cinematicStarterState = nullptr;
    const State* cinematicPreLinkerState = nullptr; // optional
    const State* cinematicLinkerState = nullptr;
    const State* cinematicPreFinisherState = nullptr; // optional
    const State* cinematicFinisherState = nullptr;

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;
};

} // namespace ZUB

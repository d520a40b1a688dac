#include "battle/content/BasicStateSetSimulationData.h"

#include "battle/content/ContentLinks.h"

namespace ZUB
{

void BasicStateSetSimulationData::DodgeStates::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Required("left", left, content);
    json.Required("right", right, content);
}

void BasicStateSetSimulationData::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Required("idleState", idleState, content);
    json.Required("introState", introState, content);
    json.Required("guardState", guardState, content);
    json.Required("dodgeStates", dodgeStates, content);
    json.Required("backdashState", backdashState, content);
    json.Required("homingDashState", homingDashState, content);
    json.Required("autoComboStates", autoComboStates, content);
    if (dodgeStates.empty() || autoComboStates.empty())
        json.Fail("expected at least one pair of dodges and one step of the combo");
}

void BasicStateSetSimulationData::ProcessContentReferences(IContentReferenceProcessor& processor) const
{
    processor.Process(idleState);
    processor.Process(introState);
    processor.Process(guardState);
    for (const auto& pair : dodgeStates)
    {
        processor.Process(pair.left);
        processor.Process(pair.right);
    }
    processor.Process(backdashState);
    processor.Process(homingDashState);
    for (const auto* state : autoComboStates)
        processor.Process(state);
}

} // namespace ZUB

#include "battle/content/CardSimulationData.h"

#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"
#include "simulation/BattleConstants.h"

namespace ZUB
{

void CardCore::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Field("cost", cost, Platform::Between{0, BattleConstants::MaxStamina});
    json.Required("initialStance", initialStance, content);
    json.Required("finalStance", finalStance, content);
}

void CardSimulationData::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    CardCore::Read(json, content);
    json.Required("singleCardState", singleCardState, content);
    json.Required("state", state, content);
    json.Field("cinematicStateRange", cinematicStateRange, k_distance);
    json.Required("cinematicStarterState", cinematicStarterState, content);
    json.Field("cinematicPreLinkerState", cinematicPreLinkerState, content);
    json.Required("cinematicLinkerState", cinematicLinkerState, content);
    json.Field("cinematicPreFinisherState", cinematicPreFinisherState, content);
    json.Required("cinematicFinisherState", cinematicFinisherState, content);
}

void CardSimulationData::ProcessContentReferences(IContentReferenceProcessor& processor) const
{
    processor.Process(initialStance);
    processor.Process(finalStance);
    for (const auto* each :
         {singleCardState, state, cinematicStarterState, cinematicPreLinkerState, cinematicLinkerState,
          cinematicPreFinisherState, cinematicFinisherState})
        processor.Process(each);
}

} // namespace ZUB

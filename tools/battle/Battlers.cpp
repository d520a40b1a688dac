#include "tools/battle/Battlers.h"

#include "battle/content/BasicStateSetSimulationData.h"
#include "battle/content/BattleContent.h"
#include "battle/content/CardSimulationData.h"
#include "battle/content/OpponentDataDefinition.h"
#include "platform/base/Text.h"
#include "platform/commands/Program.h"
#include "tools/battle/Arguments.h"

using namespace ZUB;

namespace
{

// Throws if the content has no such id. The error message suggests the known ids.
template <typename T>
void Expect(
    const Platform::AssetFolder& content, const std::string& id, const std::string& option, const std::string& kind,
    const std::vector<std::string>& known)
{
    if (content.Find(id) && std::dynamic_pointer_cast<const T>(LoadBattleContent<ContentData>(content, id)))
        return;
    std::string list;
    for (const auto& other : known)
        list += (list.empty() ? "" : ", ") + other;
    throw Platform::UsageError(
        Platform::Format("{0}: there is no {1} \"{2}\". There are {3}.", option, kind, id, list));
}

} // namespace

BattleDefinition
ChooseBattlers(const Arguments& arguments, const Platform::AssetFolder& content, Platform::Random& random)
{
    const auto opponents = LoadBattleContent<OpponentDataDefinition>(content, "OpponentData");
    BattleDefinition definition;
    for (std::size_t i = 0; i < 2; i++)
    {
        const PlayerArguments& player = arguments.players[i];
        BattlerDefinition battler = opponents->CreateBattler(player.trophies, "Anyone", "", random).first;
        if (player.moveSet)
        {
            Expect<BasicStateSetSimulationData>(
                content, *player.moveSet, Platform::Format("--move-set{0}", i), "move set", opponents->basicStateSets);
            battler.basicStateSet = *player.moveSet;
        }
        if (player.deck)
        {
            battler.deck.clear();
            for (const auto& card : *player.deck)
            {
                Expect<CardSimulationData>(content, card, Platform::Format("--deck{0}", i), "card", opponents->cards);
                battler.deck.push_back({card});
            }
        }
        battler.level = player.level;
        for (BattlerCard& card : battler.deck)
            card.level = player.level;
        definition.battlers.push_back(std::move(battler));
    }
    return definition;
}

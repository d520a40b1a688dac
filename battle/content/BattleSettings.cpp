#include "battle/content/BattleSettings.h"

#include "platform/base/Text.h"
#include "simulation/BattleConstants.h"

namespace ZUB
{

using Platform::Format;

constinit const BattleInitialSettings BattleInitialSettings::Default{
    false, false, BattleConstants::InitialHealth, BattleConstants::InitialStamina, BattleConstants::TimeLimitTicks};
constinit const BattleInitialSettings BattleInitialSettings::Training{
    true, false, BattleConstants::InitialHealth, BattleConstants::TestInitialStamina,
    BattleConstants::EndlessTimeLimitTicks};

std::string ToText(const BattlerDefinition& battler)
{
    auto text = Format(
        "RandomSeed: {0}\nLevel: {1}\nTrophies: {2}\nBasicStateSet: {3}\nDeck:\n", battler.randomSeed, battler.level,
        battler.trophies, battler.basicStateSet);
    for (const auto& card : battler.deck)
        text += Format("{0} lvl {1}\n", card.cardId, card.level);
    return text;
}

std::string ToText(const BattleDefinition& definition)
{
    auto text = Format("BattleDefinition:\nBattlers Count: {0}\n", definition.battlers.size());
    for (std::size_t i = 0; i < definition.battlers.size(); i++)
        text += Format("{0}:\n{1}", i, ToText(definition.battlers[i]));
    return text;
}

std::string ToText(const BattlerViewDefinition& battler)
{
    return Format("Name: {0}\nReadyPlayerMeUrl: {1}\n", battler.name, battler.readyPlayerMeUrl);
}

std::string ToText(const BattleViewDefinition& definition)
{
    auto text = Format("BattlerViews Count: {0}\n", definition.battlerViews.size());
    for (std::size_t i = 0; i < definition.battlerViews.size(); i++)
        text += Format("{0}:\n{1}\n", i, ToText(definition.battlerViews[i]));
    return text;
}

std::string ToText(const IBattleInitialSettings& settings)
{
    return Format(
        "BattleInitialSettings:\nIsTraining: {0}\nFixedDeckOrder: {1}\nHealth: {2}\nStamina: {3}\nTimeLimitTicks: "
        "{4}\n",
        settings.IsTraining(), settings.FixedDeckOrder(), settings.Health(), settings.Stamina(),
        settings.TimeLimitTicks());
}

std::string ToText(const BattleSettings& settings)
{
    return Format(
        "{0}\n{1}\n{2}\n", ToText(settings.battleDefinition), ToText(settings.battleViewDefinition),
        ToText(settings.battleInitialSettings));
}

} // namespace ZUB

#include "battle/content/OpponentDataDefinition.h"

#include "battle/content/ContentLinks.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"
#include "simulation/BattleConstants.h"

#include <algorithm>
#include <limits>

namespace ZUB
{
namespace
{

constexpr int k_maxLevel = 12;
constexpr int k_trophiesPerLevel = 500;
constexpr const char* k_readyPlayerMeUrls[] = {
    "DefaultAvatar0", "DefaultAvatar1", "DefaultAvatar2", "DefaultAvatar3", "DefaultAvatar4"};

std::uint32_t RandomSeed(Platform::Random& random)
{
    return static_cast<std::uint32_t>(random.Range(1, std::numeric_limits<int>::max()));
}

const std::string& GetRandom(const std::vector<std::string>& list, Platform::Random& random)
{
    return list[static_cast<std::size_t>(random.Range(0, static_cast<int>(list.size())))];
}

std::vector<BattlerCard> RandomDeck(std::vector<std::string> cards, int level, Platform::Random& random)
{
    std::vector<BattlerCard> deck;
    while (!cards.empty() && deck.size() < BattleConstants::DeckSize)
    {
        const auto drawn = cards.begin() + random.Range(0, static_cast<int>(cards.size()));
        deck.push_back({*drawn, level});
        cards.erase(drawn);
    }
    return deck;
}

BattlerViewDefinition CreateRandomBattlerViewDefinition(
    const std::string& battlerName, std::optional<std::string> readyPlayerMeUrl, Platform::Random& random)
{
    BattlerViewDefinition view;
    view.name = battlerName.empty() ? Platform::Format("Player{0:D6}", random.Range(0, 1000000)) : battlerName;
    view.readyPlayerMeUrl =
        readyPlayerMeUrl ? *readyPlayerMeUrl
                         : k_readyPlayerMeUrls[random.Range(0, static_cast<int>(std::size(k_readyPlayerMeUrls)))];
    return view;
}

} // namespace

OpponentDataDefinition::Battler OpponentDataDefinition::CreateBattler(
    int trophies, const std::string& battlerName, std::optional<std::string> readyPlayerMeUrl,
    Platform::Random& random) const
{
    const int level = std::clamp(trophies / k_trophiesPerLevel, 0, k_maxLevel);
    BattlerDefinition battler{RandomSeed(random), level, trophies, GetRandom(basicStateSets, random), {}};
    battler.deck = RandomDeck(cards, level, random);
    return {battler, CreateRandomBattlerViewDefinition(battlerName, std::move(readyPlayerMeUrl), random)};
}

OpponentDataDefinition::Battler OpponentDataDefinition::CreateTestBattler(
    int level, int trophies, const std::string& battlerName, std::optional<std::string> readyPlayerMeUrl,
    Platform::Random& random) const
{
    BattlerDefinition battler{RandomSeed(random), level, trophies, basicStateSets.front(), {}};
    battler.deck = RandomDeck(cards, level, random);
    return {battler, CreateRandomBattlerViewDefinition(battlerName, std::move(readyPlayerMeUrl), random)};
}

void OpponentDataDefinition::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Required("basicStateSets", basicStateSets, content);
    json.Required("cards", cards, content);
    if (basicStateSets.empty())
        json.Fail("expected at least one move set");
}

} // namespace ZUB

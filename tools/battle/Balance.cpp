#include "tools/battle/Balance.h"

#include "battle/content/BattleContent.h"
#include "battle/content/OpponentDataDefinition.h"
#include "platform/base/File.h"
#include "simulation/BattleConstants.h"
#include "tools/battle/LocalBattle.h"

#include <nlohmann/json.hpp>

using namespace ZUB;

namespace
{

constexpr int k_moreOrFewerTrophies = 250;

// Eight consecutive seeds cover all combinations of stronger and weaker players, on both sides.
bool HasMoreTrophies(int player, int seed) { return (seed >> (player + 1)) % 2 == 1; }

} // namespace

Balance::Balance(Arguments arguments)
    : _arguments(std::move(arguments)), _assets(_frameLoop, _jobs), _content(OpenBattleContent()),
      _opponents(LoadBattleContent<OpponentDataDefinition>(*_content, "OpponentData")), _everything(_assets)
{
    RegisterBattleContent(_assets, _content);
    BattleDefinition all;
    for (const auto& moveSet : _opponents->basicStateSets)
        all.battlers.push_back({.basicStateSet = moveSet});
    for (const auto& card : _opponents->cards)
        all.battlers.front().deck.push_back({card});
    PreloadNow(_everything, all, _frameLoop);
}

const std::vector<std::string>& Balance::StartingDeck()
{
    static const auto s_deck = nlohmann::json::parse(Platform::ReadFile("content/backend/economy.json"))
                                   .at("newPlayer")
                                   .at("cards")
                                   .get<std::vector<std::string>>();
    return s_deck;
}

const std::vector<std::string>& Balance::Cards() const { return _opponents->cards; }
const std::vector<std::string>& Balance::MoveSets() const { return _opponents->basicStateSets; }

Balance::Battle Balance::Play(int seed, const std::array<PlayerArguments, 2>& players)
{
    Arguments arguments = _arguments;
    arguments.seed = seed;
    arguments.players = players;
    for (const int player : {0, 1})
        arguments.players[player].trophies +=
            HasMoreTrophies(player, seed) ? k_moreOrFewerTrophies : -k_moreOrFewerTrophies;
    AssetsDatabase database(_assets);
    LocalBattle local(arguments, *_content, database, _frameLoop, _jobs);
    const CoreState& end = local.battle.Run().coreState;
    return {local.definition, end.gameResult, end.globalBattleState.globalTick};
}

int Balance::Wins(const PlayerArguments& player, const PlayerArguments& opponent, int battles)
{
    int wins = 0;
    for (int i = 0; i < battles; i++)
    {
        const int side = i % 2;
        wins += Play(i + 1, {side == 0 ? player : opponent, side == 0 ? opponent : player}).result.winnerId == side;
    }
    return wins;
}

int Balance::WinsAlone(const std::string& card, PlayerArguments player, int battles)
{
    PlayerArguments opponent = player;
    player.deck = std::vector<std::string>(BattleConstants::DeckSize, card);
    opponent.deck = StartingDeck();
    return Wins(player, opponent, battles);
}

#include "tools/battle/Balance.h"

#include "battle/content/BattleContent.h"
#include "battle/content/OpponentDataDefinition.h"
#include "platform/base/File.h"
#include "simulation/BattleConstants.h"
#include "tools/battle/LocalBattle.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <iomanip>
#include <map>
#include <ostream>

using namespace ZUB;

namespace
{

std::vector<std::string> StartingDeck()
{
    static const auto s_deck = nlohmann::json::parse(Platform::ReadFile("content/backend/economy.json"))
                                   .at("newPlayer")
                                   .at("cards")
                                   .get<std::vector<std::string>>();
    return s_deck;
}

struct Tally
{
    int battles = 0;
    int wins = 0;

    void Add(bool isWon)
    {
        battles++;
        wins += isWon;
    }
};

std::string InPercent(const Tally& tally)
{
    return tally.battles == 0 ? "-" : std::to_string((tally.wins * 100 + tally.battles / 2) / tally.battles) + " %";
}

void Row(
    std::ostream& out, const std::string& name, const std::string& first, const std::string& second = "",
    const std::string& remark = "")
{
    out << std::left << std::setw(20) << name << std::right << std::setw(8) << first << std::setw(10) << second
        << (remark.empty() ? "" : "  ") << remark << '\n'
        << std::flush;
}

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

const std::vector<std::string>& Balance::Cards() const { return _opponents->cards; }
const std::vector<std::string>& Balance::MoveSets() const { return _opponents->basicStateSets; }

Balance::Battle Balance::Play(int seed, const std::array<PlayerArguments, 2>& players)
{
    Arguments arguments = _arguments;
    arguments.seed = seed;
    arguments.players = players;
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

int Balance::WinsAlone(const std::string& card, int battles, const std::optional<std::string>& moveSet)
{
    PlayerArguments player = _arguments.players[0];
    if (moveSet)
        player.moveSet = moveSet;
    PlayerArguments opponent = player;
    player.deck = std::vector<std::string>(BattleConstants::DeckSize, card);
    opponent.deck = StartingDeck();
    return Wins(player, opponent, battles);
}

void TellBalance(const Arguments& arguments, std::ostream& out)
{
    const int battles = arguments.balanceBattles;
    const PlayerArguments& anyone = arguments.players[0];
    Balance balance(arguments);

    std::map<std::string, Tally> withCard;
    std::map<std::string, Tally> withMoveSet;
    std::vector<int> seconds;
    Tally ofGoodLength;
    const int mixed = battles * static_cast<int>(balance.Cards().size());
    for (int seed = 1; seed <= mixed; seed++)
    {
        const auto [definition, result, ticks] = balance.Play(seed, {anyone, anyone});
        for (int player = 0; player < 2; player++)
        {
            const BattlerDefinition& battler = definition.battlers[player];
            withMoveSet[battler.basicStateSet].Add(result.winnerId == player);
            for (const BattlerCard& card : battler.deck)
                withCard[card.cardId].Add(result.winnerId == player);
        }
        seconds.push_back(ticks / BattleConstants::TicksPerSecond);
        ofGoodLength.Add(result.gameEndReason == GameEndReason::KO && seconds.back() >= 30 && seconds.back() <= 90);
    }
    std::ranges::nth_element(seconds, seconds.begin() + mixed / 2);
    Row(out, "Half of them last", std::to_string(seconds[mixed / 2]) + " s");
    Row(out, "K.O. in 30 to 90 s", InPercent(ofGoodLength));

    PlayerArguments starter = anyone;
    starter.deck = StartingDeck();
    Row(out, "The starting deck", InPercent({mixed / 4, balance.Wins(starter, anyone, mixed / 4)}));

    out << '\n';
    Row(out, "", "wins", "strikes");
    for (const auto& [moveSet, tally] : withMoveSet)
    {
        PlayerArguments striker = anyone;
        striker.who = "normal";
        striker.moveSet = moveSet;
        Row(out, moveSet, InPercent(tally), InPercent({battles, balance.Wins(striker, anyone, battles)}));
    }

    out << '\n';
    Row(out, "", "in decks", "alone", "at best");
    for (const std::string& card : balance.Cards())
    {
        Tally alone;
        Tally best;
        std::string bestMoveSet;
        for (const auto& [moveSet, tally] : withMoveSet)
        {
            const Tally with{(battles + 1) / 2, balance.WinsAlone(card, (battles + 1) / 2, moveSet)};
            alone.battles += with.battles;
            alone.wins += with.wins;
            if (with.wins >= best.wins)
            {
                best = with;
                bestMoveSet = moveSet;
            }
        }
        Row(out, card, InPercent(withCard[card]), InPercent(alone), InPercent(best) + " with " + bestMoveSet);
    }
}

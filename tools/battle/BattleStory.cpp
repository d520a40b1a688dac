#include "tools/battle/BattleStory.h"

#include "battle/content/SimulationIds.h"
#include "platform/base/Text.h"
#include "simulation/BattleModel.h"
#include "simulation/BattleSimulationDatabases.h"
#include "simulation/CardHand.h"
#include "simulation/InputBuffer.h"

#include <algorithm>
#include <iomanip>
#include <ostream>

using namespace ZUB;
using Platform::Format;

namespace
{

constexpr int k_pauseBetweenBeatings = 60; // ticks

// Splits an id into words: "AxeKick" becomes "Axe Kick".
std::string Spaced(const std::string& id)
{
    std::string text;
    for (const char c : id)
    {
        if (!text.empty() && c >= 'A' && c <= 'Z')
            text += ' ';
        text += c;
    }
    return text;
}

// Joins names to a list, such as "Jab, Cross and Axe Kick".
std::string Listed(const std::vector<std::string>& items)
{
    std::string text;
    for (std::size_t i = 0; i < items.size(); i++)
        text += (i == 0 ? "" : i + 1 == items.size() ? " and " : ", ") + items[i];
    return text;
}

struct Card
{
    std::string name;
    int cost = 0;
};

Card CardAt(
    const BattleModel& model, const BattlerInputState& input, int battler, int position,
    const ISimulationIdToAssetIdMapper& names)
{
    const auto& databases = model.Databases();
    const int id = GetCardInstance(databases.battlerDatabase->Item(battler), input, position).cardId;
    const std::string* name = names.GetCardId(id);
    return name ? Card{Spaced(*name), databases.cardDatabase.Item(id).cost} : Card{"an empty card"};
}

const BattlerCoreState& BattlerOf(const BattleState& state, int battler)
{
    return state.coreState.battlers[static_cast<std::size_t>(battler)];
}

bool IsGuarding(const BattleModel& model, int battler)
{
    const auto& state = BattlerOf(model.BattleState(), battler).state;
    const auto& keyframes = model.Databases().stateDatabase.Item(state.stateId).keyframes;
    return keyframes[static_cast<std::size_t>(state.keyframeIndex)].hitImmunity.isGuarding;
}

// The name of the move that hit. Ids of a card's states and projectiles start with the card's id. Others start with a
// fighting style, as in "DefaultJab", which is left out.
std::string
MoveName(const BattleState& before, const BattleModel& model, int striker, const ISimulationIdToAssetIdMapper& names)
{
    const std::string* id = names.GetStateId(BattlerOf(before, striker).state.stateId);
    for (const ProjectileCoreState& projectile : model.BattleState().coreState.projectiles)
        if (projectile.projectileState.hitContact && projectile.projectile.ownerId == striker)
            id = names.GetProjectileStateId(projectile.projectileState.projectileStateId);
    for (const std::string& card : names.GetCardIds())
        if (id->starts_with(card))
            return Spaced(card);
    const std::string name = Spaced(*id);
    return name.substr(name.find(' ') + 1);
}

} // namespace

void BattleStory::Tell(const BattleModel& model)
{
    const auto& global = model.BattleState().coreState.globalBattleState;
    if (global.tickType >= TickType::Normal && global.tickType <= TickType::SuperTime)
        _ticks++;
    TellPhase(model);
    for (const int battler : {0, 1})
        TellCards(model, battler);
    for (const int battler : {0, 1})
    {
        CountBlows(model, battler);
        TellBeating(model, battler);
    }
    if (global.tickType == TickType::KOPause && _before.coreState.globalBattleState.tickType != TickType::KOPause)
        TellResult(model);
    _before = model.BattleState();
}

void BattleStory::TellPhase(const BattleModel& model)
{
    const auto& global = model.BattleState().coreState.globalBattleState;
    const TickType before = _before.coreState.globalBattleState.tickType;
    if (global.tickType == before)
        return;
    if (global.tickType == TickType::Normal && before == TickType::Intro)
        Say("They bow. The fight begins!");
    else if (global.tickType == TickType::SuperHitPause)
        Say(Format("{0}'s super lands!", _players[static_cast<std::size_t>(global.superTimeSourceId)]));
}

void BattleStory::TellCards(const BattleModel& model, int battler)
{
    const auto index = static_cast<std::size_t>(battler);
    const std::string& player = _players[index];
    const BattlerInputState& before = _before.inputState.battlers[index];
    const BattlerInputState& now = model.BattleState().inputState.battlers[index];
    const Statistics& statisticsBefore = BattlerOf(_before, battler).statistics;
    const Statistics& statistics = BattlerOf(model.BattleState(), battler).statistics;

    if (statistics.specialExecuted > statisticsBefore.specialExecuted)
    {
        const int slot = GetCardIndexFromInput(InputBuffer::Chosen(now));
        const Card card = CardAt(model, before, battler, slot, _names);
        Say(Format("{0} plays {1} for {2} stamina.", player, card.name, card.cost));
    }
    const int last = now.cards.length - 1;
    if (statistics.superExecuted > statisticsBefore.superExecuted)
    {
        const Card first = CardAt(model, now, battler, last, _names);
        const Card second = CardAt(model, now, battler, last - 1, _names);
        Say(Format(
            "{0} starts a super of {1} and {2} for {3} stamina.", player, first.name, second.name,
            first.cost + second.cost));
    }
    else
        for (int i = before.superLength; before.superLength > 0 && i < now.superLength; i++)
        {
            const Card card = CardAt(model, now, battler, last - i, _names);
            Say(Format("{0} adds {1} for {2} stamina.", player, card.name, card.cost));
        }
}

void BattleStory::CountBlows(const BattleModel& model, int battler)
{
    const int damage = BattlerOf(_before, battler).health.value - BattlerOf(model.BattleState(), battler).health.value;
    if (damage <= 0 || _ticks == 0)
        return;
    Beating& beating = _beatings[static_cast<std::size_t>(battler)];
    const std::string move = MoveName(_before, model, 1 - battler, _names);
    if (std::ranges::find(beating.moves, move) == beating.moves.end())
        beating.moves.push_back(move);
    beating.isBlocked &= IsGuarding(model, battler);
    beating.damage += damage;
    beating.lastTick = _ticks;
}

void BattleStory::TellBeating(const BattleModel& model, int battler)
{
    Beating& beating = _beatings[static_cast<std::size_t>(battler)];
    const BattlerCoreState& target = BattlerOf(model.BattleState(), battler);
    const bool isOver = target.hitCounter.value == 0 || _ticks - beating.lastTick > k_pauseBetweenBeatings ||
                        model.BattleState().coreState.gameResult.gameEndReason != GameEndReason::None;
    if (beating.damage == 0 || !isOver)
        return;

    const std::string& striker = _players[static_cast<std::size_t>(1 - battler)];
    const std::string& struck = _players[static_cast<std::size_t>(battler)];
    const std::string pattern = beating.isBlocked ? "{1} blocks {0}'s {2}: {3} damage, {4} left."
                                                  : "{0} hits {1} with {2}: {3} damage, {4} left.";
    Say(Format(pattern, striker, struck, Listed(beating.moves), beating.damage, std::max(target.health.value, 0)));
    beating = {};
}

void BattleStory::TellResult(const BattleModel& model)
{
    const GameResult& result = model.BattleState().coreState.gameResult;
    const std::string how = result.gameEndReason == GameEndReason::KO ? "KO!" : "Time is up.";
    if (result.winnerId < 0)
        return Say(how + " Nobody wins.");
    const std::string& winner = _players[static_cast<std::size_t>(result.winnerId)];
    Say(Format(
        "{0} {1} wins with {2} left.", how, winner, BattlerOf(model.BattleState(), result.winnerId).health.value));
}

void BattleStory::Say(const std::string& text) const
{
    const int tenths = _ticks / 6;
    _out << std::setw(2) << tenths / 600 << Format(":{0:D2}.{1}  ", tenths / 10 % 60, tenths % 10) << text << '\n';
}

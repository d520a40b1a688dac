#pragma once

#include "simulation/BattleState.h"

#include <array>
#include <iosfwd>
#include <string>
#include <vector>

namespace ZUB
{
class BattleModel;
class ISimulationIdToAssetIdMapper;
}

// Prints the course of a battle as text: a line for each card, each exchange of blows, each super and the end.
class BattleStory
{
public:
    // `names` and `out` must outlive this object.
    BattleStory(const ZUB::ISimulationIdToAssetIdMapper& names, std::array<std::string, 2> players, std::ostream& out)
        : _names(names), _players(std::move(players)), _out(out)
    {}

    // To be called after each confirmed tick.
    void Tell(const ZUB::BattleModel& model);

private:
    // Blows in a row that one battler receives.
    struct Beating
    {
        std::vector<std::string> moves; // the attacker's moves, without repetitions
        bool isBlocked = true;          // false if any of the hits wasn't blocked
        int damage = 0;
        int lastTick = 0;
    };

    void TellPhase(const ZUB::BattleModel& model);
    void TellCards(const ZUB::BattleModel& model, int battler);
    void CountBlows(const ZUB::BattleModel& model, int battler);
    void TellBeating(const ZUB::BattleModel& model, int battler);
    void TellResult(const ZUB::BattleModel& model);
    void Say(const std::string& text) const;

    const ZUB::ISimulationIdToAssetIdMapper& _names;
    const std::array<std::string, 2> _players;
    std::ostream& _out;
    ZUB::BattleState _before;
    std::array<Beating, 2> _beatings;
    int _ticks = 0; // since the fight began
};

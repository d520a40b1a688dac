#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Geometry.h"
#include "views/battle/CrowdExcitement.h"

namespace ZUB
{

class BattleModel;
struct BattlerCoreState;
class ISimulationIdToAssetIdMapper;
struct CardBasicViewData;
template <typename T>
class IAssetLoaderDatabase;

// A dramatic moment that the whole picture reacts to. It follows from the battle's state alone, so rollbacks undo it.
struct Accent
{
    enum class Kind
    {
        None,
        Blow, // knocks a battler down
        Super,
        KO // everything after the fight's last tick, even without a knockout
    };
    Kind kind = Kind::None;
    int tick = 0;                    // ticks since the moment began
    bool isImpact = false;           // for a few ticks, only the fighters' silhouettes are shown
    int striker = -1;                // the battler whose super or victory it is; -1 for none
    bool isRushing = false;          // the striker is on his way to the victim
    int cardId = -1;                 // the simulation's id of the super's running card
    Platform::Color color;           // the running card's colour
    Platform::Vector3 place;         // the victim's chest
    CrowdExcitement crowdExcitement; // only set by the BattleTracker

    // Whether a poster, a flat background with rays, replaces the arena.
    bool DarkensArena() const { return kind == Kind::Super || kind == Kind::KO; }

    friend bool operator==(const Accent&, const Accent&) = default;
};

// Whether a battler is shooting, from taking aim until his last projectile is gone.
bool IsShooting(const BattleModel& model, int battler);

// True from the blow that knocks a battler down until he gets up.
bool IsFelled(const BattlerCoreState& battler, const BattleModel& model);

// The current accent, without its colour and the crowd's excitement.
Accent AccentOf(const BattleModel& model);

// The colour of the card's initial stance. Black while the card isn't loaded.
Platform::Color
ColorOfCard(int cardId, const ISimulationIdToAssetIdMapper* ids, const IAssetLoaderDatabase<CardBasicViewData>& cards);

} // namespace ZUB

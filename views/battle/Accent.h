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

// A dramatic moment that the whole picture reacts to. It depends on the battle's state alone, so it rolls back with it.
struct Accent
{
    enum class Kind
    {
        None,
        Blow, // fells somebody
        Super,
        KO // to the battle's end, whatever ended it
    };
    Kind kind = Kind::None;
    int tick = 0;                    // since it began
    bool isImpact = false;           // for a few ticks, only the fighters' silhouettes are shown
    int striker = -1;                // whose super or victory it is
    int cardId = -1;                 // of the super's running card, for the simulation
    Platform::Color color;           // of that card
    Platform::Vector3 place;         // the victim's chest
    CrowdExcitement crowdExcitement; // of the crowd; only the BattleTracker fills it in

    // Whether a poster replaces everything but the fighters.
    bool DarkensArena() const { return kind == Kind::Super || kind == Kind::KO; }

    friend bool operator==(const Accent&, const Accent&) = default;
};

// From the blow that fells a battler until he gets up.
bool IsFelled(const BattlerCoreState& battler, const BattleModel& model);

// Everything but the colour and the crowd's excitement.
Accent AccentOf(const BattleModel& model);

// The colour of the card's initial stance. Black while the card isn't loaded.
Platform::Color
ColorOfCard(int cardId, const ISimulationIdToAssetIdMapper* ids, const IAssetLoaderDatabase<CardBasicViewData>& cards);

} // namespace ZUB

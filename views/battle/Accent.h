#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Geometry.h"
#include "views/battle/Thrill.h"

namespace ZUB
{

class BattleModel;
struct BattlerCoreState;
class ISimulationIdToAssetIdMapper;
struct CardBasicViewData;
template <typename T>
class IAssetLoaderDatabase;

// A moment that the whole picture answers to. Follows from the battle's state alone, so that it goes back along with
// it.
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
    int tick = 0;            // since it began
    bool isImpact = false;   // for a few ticks, the blow is all that there is
    int striker = -1;        // whose super or victory it is
    int cardId = -1;         // of the super's running card, for the simulation
    Platform::Color color;   // of that card
    Platform::Vector3 place; // of the struck fighter
    Thrill thrill;           // of those who watch, known to the BattleTracker alone

    // All but the fighters gives way to a poster.
    bool DarkensArena() const { return kind == Kind::Super || kind == Kind::KO; }

    friend bool operator==(const Accent&, const Accent&) = default;
};

// From the blow that fells a battler until he gets up.
bool IsFelled(const BattlerCoreState& battler, const BattleModel& model);

// All but the colour.
Accent AccentOf(const BattleModel& model);

// A card has that of its first stance. Black while there is none.
Platform::Color
ColorOfCard(int cardId, const ISimulationIdToAssetIdMapper* ids, const IAssetLoaderDatabase<CardBasicViewData>& cards);

} // namespace ZUB

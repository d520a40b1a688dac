#pragma once

#include "framework/screens/CardUpgradeModel.h"
#include "metagame/ProgressionData.h"

namespace ZUB
{

// The level and copies that the player has of a card, and what the next level requires.
struct CardUpgradeStatus
{
    int level = 0; // the backend's level; players see DisplayLevel
    int levelOffset = 0;
    int availableAmount = 0;
    int amountNeeded = 0; // 0 at the last level
    int cost = 0;         // 0 at the last level
    bool isUpgradable = false;

    int DisplayLevel() const { return level + levelOffset; }
    int InfoLevel() const { return DisplayLevel() - 1; } // the level that InfoEntry expects

    friend bool operator==(const CardUpgradeStatus&, const CardUpgradeStatus&) = default;
};

// What the card's screen shows at one moment. During an upgrade, the animation sets it.
struct CardInfoFrame
{
    int displayLevel = 0;
    int availableAmount = 0;
    int amountNeededForUpgrade = 0;
    float amountBarFillProportion = 0;
    bool overrideAmountBarColorToFull = false;

    float brightness = 0; // 0 to 1: share of the picture that is white
    bool activateParticles = false;

    int startingLevel = 0; // the values are interpolated from this level to the current one
    float progress = 1;

    bool showButtons = true;

    friend bool operator==(const CardInfoFrame&, const CardInfoFrame&) = default;
};

CardInfoFrame FrameAtRest(const CardUpgradeStatus& card);

// The frame at this many seconds after the upgrade. The picture turns white, the new level appears, and the values
// count up.
CardInfoFrame
FrameOfReveal(float seconds, int initialLevel, int levelOffset, const ProgressionData* progression, Rarity rarity);

// The animation's time: 0 until the backend has answered, and past the end once it has finished or was skipped.
float RevealTime(IObservableCardUpgradeModel::State state, float secondsSinceStart);

inline constexpr float k_revealEnd =
    IObservableCardUpgradeModel::InfoEntriesUpdateStartTime + IObservableCardUpgradeModel::InfoEntriesUpdateDuration;

} // namespace ZUB

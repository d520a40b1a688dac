#pragma once

#include "framework/screens/CardUpgradeModel.h"
#include "metagame/ProgressionData.h"

namespace ZUB
{

// What the player has of a card, and what its next level takes.
struct CardStanding
{
    int level = 0; // as the backend counts
    int levelOffset = 0;
    int availableAmount = 0;
    int amountNeeded = 0; // 0 behind the last level, as is the cost
    int cost = 0;
    bool isUpgradable = false;

    int DisplayLevel() const { return level + levelOffset; }
    int InfoLevel() const { return DisplayLevel() - 1; } // that of its numbers

    friend bool operator==(const CardStanding&, const CardStanding&) = default;
};

// What the screen of a card shows at one moment. An upgrade takes it over.
struct CardInfoFrame
{
    int displayLevel = 0;
    int availableAmount = 0;
    int amountNeededForUpgrade = 0;
    float amountBarFillProportion = 0;
    bool overrideAmountBarColorToFull = false;

    float brightness = 0; // how much of the picture is white
    bool activateParticles = false;

    int startingLevel = 0; // of the numbers, which are on their way from there to the current level
    float progress = 1;

    bool showButtons = true;

    friend bool operator==(const CardInfoFrame&, const CardInfoFrame&) = default;
};

CardInfoFrame FrameAtRest(const CardStanding& card);

// So many seconds after the upgrade. The picture turns white, the new level lands, and the numbers follow.
CardInfoFrame
FrameOfReveal(float seconds, int initialLevel, int levelOffset, const ProgressionData* progression, Rarity rarity);

// Before the answer, while it plays, and after it was skipped.
float RevealTime(IObservableCardUpgradeModel::State state, float secondsSinceStart);

inline constexpr float k_revealEnd =
    IObservableCardUpgradeModel::InfoEntriesUpdateStartTime + IObservableCardUpgradeModel::InfoEntriesUpdateDuration;

} // namespace ZUB

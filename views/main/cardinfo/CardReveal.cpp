#include "views/main/cardinfo/CardReveal.h"

#include <algorithm>
#include <cmath>

namespace ZUB
{

CardInfoFrame FrameAtRest(const CardUpgradeStatus& card)
{
    return {
        .displayLevel = card.DisplayLevel(),
        .availableAmount = card.availableAmount,
        .amountNeededForUpgrade = card.amountNeeded,
        .amountBarFillProportion =
            card.amountNeeded <= 0 ? 1
                                   : static_cast<float>(card.availableAmount) / static_cast<float>(card.amountNeeded),
        .startingLevel = card.InfoLevel()};
}

CardInfoFrame
FrameOfReveal(float seconds, int initialLevel, int levelOffset, const ProgressionData* progression, Rarity rarity)
{
    using Model = IObservableCardUpgradeModel;
    const bool hasLanded = seconds >= Model::LevelUpTime;
    const int level = initialLevel + (hasLanded ? 1 : 0);
    const auto next = progression ? progression->GetLevelUpRequirement(rarity, level) : std::nullopt;
    const int needed = next ? next->amount : 0;
    const float fill = std::clamp(1 - seconds, 0.0F, 1.0F);
    return {
        .displayLevel = level + levelOffset,
        .availableAmount = static_cast<int>(std::floor(fill * static_cast<float>(needed))),
        .amountNeededForUpgrade = needed,
        .amountBarFillProportion = fill,
        .overrideAmountBarColorToFull = true,
        .brightness = hasLanded ? 0 : std::max(seconds, 0.0F),
        .activateParticles = hasLanded,
        .startingLevel = initialLevel + levelOffset - 1,
        .progress =
            std::clamp((seconds - Model::InfoEntriesUpdateStartTime) / Model::InfoEntriesUpdateDuration, 0.0F, 1.0F),
        .showButtons = false};
}

float RevealTime(IObservableCardUpgradeModel::State state, float secondsSinceStart)
{
    constexpr float k_over = 600;
    switch (state)
    {
    case IObservableCardUpgradeModel::State::WaitingForUpgradeResponse:
        return 0;
    case IObservableCardUpgradeModel::State::Upgrading:
        return secondsSinceStart;
    case IObservableCardUpgradeModel::State::Finished:
        break;
    }
    return k_over;
}

} // namespace ZUB

#include "framework/screens/CardUpgradeModel.h"

namespace ZUB
{

const std::array<SimpleInfoEntry, 2>& IObservableCardUpgradeModel::PlayerLevelUpInfoEntries()
{
    static const std::array<SimpleInfoEntry, 2> entries{
        {{"info-name.hit-points", UpgradeType::Exponential, 3000},
         {"info-name.tackle-damage", UpgradeType::Exponential, 150}}};
    return entries;
}

void CardUpgradeModel::StartUpgradingCard(std::string newCardItemId, int initialLevel)
{
    _cardItemId.Set(std::move(newCardItemId));
    _currentState.Set(State::WaitingForUpgradeResponse);
    _initialLevel.Set(initialLevel);
}

void CardUpgradeModel::StartUpgradingAnimation(int initialPlayerXP)
{
    _currentState.Set(State::Upgrading);
    _initialTime.Set(GameTime());
    _initialPlayerXP.Set(initialPlayerXP);
}

} // namespace ZUB

#include "framework/screens/SelectTrainerModel.h"

namespace ZUB
{

void SelectTrainerModel::SetSelectedTrainerItemId(std::optional<std::string> itemId, int availableTrainerAmount)
{
    const bool isChosen = itemId && !itemId->empty();
    _itemId.Set(std::move(itemId));

    if (!isChosen)
        _amount.Set(0);
    else if (_amount.Get() < 1)
        _amount.Set(1);
    else
        _amount.Set(std::min(_amount.Get(), availableTrainerAmount));
}

void SelectTrainerModel::SetSelectedTrainerAmount(int trainerAmount)
{
    _amount.Set(trainerAmount);
    if (trainerAmount == 0)
        _itemId.Set(std::nullopt);
}

} // namespace ZUB

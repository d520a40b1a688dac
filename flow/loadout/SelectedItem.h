// The item that the player has tapped, as a parameter for the screen that opens.
#pragma once

#include "framework/screens/INavigationNodeParameter.h"

#include <string>
#include <utility>

namespace ZUB
{

struct SelectedCard final : INavigationNodeParameter
{
    explicit SelectedCard(std::string cardItemId) : cardItemId(std::move(cardItemId)) {}
    std::string ToJson() const override { return cardItemId; }

    std::string cardItemId;
};

struct SelectedBasicStateSet final : INavigationNodeParameter
{
    explicit SelectedBasicStateSet(std::string basicStateSetItemId)
        : basicStateSetItemId(std::move(basicStateSetItemId))
    {}
    std::string ToJson() const override { return basicStateSetItemId; }

    std::string basicStateSetItemId;
};

} // namespace ZUB

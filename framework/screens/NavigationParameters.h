// Parameters that messages pass to the nodes they open.
#pragma once

#include "framework/screens/INavigationNodeParameter.h"
#include "platform/base/Vector2.h"
#include "platform/reactive/SharedList.h"

#include <cstddef>
#include <string>

namespace ZUB
{

struct StoreItemProductData final : INavigationNodeParameter
{
    StoreItemProductData(std::string storeId, std::string itemId, std::string currency, int price)
        : storeId(std::move(storeId)), itemId(std::move(itemId)), currency(std::move(currency)), price(price)
    {}
    std::string ToJson() const override;

    std::string storeId;
    std::string itemId;
    std::string currency;
    int price;
};

struct StoreSectionRequestData final : INavigationNodeParameter
{
    explicit StoreSectionRequestData(std::string sectionId) : sectionId(std::move(sectionId)) {}
    std::string ToJson() const override { return sectionId; }

    std::string sectionId;
};

struct DeckMenuData final : INavigationNodeParameter
{
    explicit DeckMenuData(Platform::Vector2 screenPosition) : screenPosition(screenPosition) {}

    Platform::Vector2 screenPosition;
};

struct BasicStateSetMenuData final : INavigationNodeParameter
{
    BasicStateSetMenuData(std::string basicStateSetItemId, Platform::Vector2 screenPosition)
        : basicStateSetItemId(std::move(basicStateSetItemId)), screenPosition(screenPosition)
    {}
    std::string ToJson() const override { return basicStateSetItemId; }

    std::string basicStateSetItemId;
    Platform::Vector2 screenPosition;
};

struct CreateAvatarFromPhotoRequestData final : INavigationNodeParameter
{
    explicit CreateAvatarFromPhotoRequestData(Platform::SharedList<std::byte> textureData)
        : textureData(std::move(textureData))
    {}

    Platform::SharedList<std::byte> textureData; // a PNG; null if there is no camera
};

} // namespace ZUB

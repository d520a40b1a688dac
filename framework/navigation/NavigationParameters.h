// What messages hand on to the nodes that they open.
#pragma once

#include "framework/navigation/NavigationCommand.h"
#include "platform/base/Vector2.h"
#include "platform/reactive/SharedList.h"

#include <cstddef>
#include <string>

namespace ZUB
{

struct StoreItemProductData final : INavigationNodeParameter
{
    StoreItemProductData(std::string storeId, std::string itemId, std::string currency, int price)
        : StoreId(std::move(storeId)), ItemId(std::move(itemId)), Currency(std::move(currency)), Price(price)
    {}
    std::string ToJson() const override;

    std::string StoreId;
    std::string ItemId;
    std::string Currency;
    int Price;
};

struct StoreSectionRequestData final : INavigationNodeParameter
{
    explicit StoreSectionRequestData(std::string sectionId) : SectionId(std::move(sectionId)) {}
    std::string ToJson() const override { return SectionId; }

    std::string SectionId;
};

struct DeckMenuData final : INavigationNodeParameter
{
    explicit DeckMenuData(Platform::Vector2 screenPosition) : ScreenPosition(screenPosition) {}

    Platform::Vector2 ScreenPosition;
};

struct BasicStateSetMenuData final : INavigationNodeParameter
{
    BasicStateSetMenuData(std::string basicStateSetItemId, Platform::Vector2 screenPosition)
        : BasicStateSetItemId(std::move(basicStateSetItemId)), ScreenPosition(screenPosition)
    {}
    std::string ToJson() const override { return BasicStateSetItemId; }

    std::string BasicStateSetItemId;
    Platform::Vector2 ScreenPosition;
};

struct CreateAvatarFromPhotoRequestData final : INavigationNodeParameter
{
    explicit CreateAvatarFromPhotoRequestData(Platform::SharedList<std::byte> textureData)
        : TextureData(std::move(textureData))
    {}

    Platform::SharedList<std::byte> TextureData; // a PNG; null without a camera
};

} // namespace ZUB

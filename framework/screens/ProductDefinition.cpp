#include "framework/screens/ProductDefinition.h"

#include "framework/messaging/IMessage.h"
#include "framework/messaging/StoreMessages.h"

namespace ZUB
{
namespace
{

template <PlainMessage T>
std::shared_ptr<const IMessage> MakeMessage(T message)
{
    return std::make_shared<Message<T>>(std::move(message));
}

} // namespace

std::shared_ptr<const IMessage> StoreItemProductDefinition::CreateBuyMessage() const
{
    return MakeMessage(BuyItemMessage{_storeId, _itemId, _currency, static_cast<int>(_price)});
}

std::shared_ptr<const IMessage> IAPProductDefinition::CreateBuyMessage() const
{
    return MakeMessage(BuyInAppMessage{_productId});
}

std::shared_ptr<const IMessage> DynamicIAPProductDefinition::CreateBuyMessage() const
{
    return MakeMessage(BuyDynamicInAppMessage{_storeId, _itemId, _currency, static_cast<int>(_price), _productId});
}

const std::string& DailyGiftProductDefinition::ItemId() const
{
    static const std::string itemId = "DailyGift";
    return itemId;
}

std::shared_ptr<const IMessage> DailyGiftProductDefinition::CreateBuyMessage() const
{
    return MakeMessage(ClaimDailyGiftMessage{});
}

const std::string& ComingSoonProductDefinition::ItemId() const
{
    static const std::string itemId = "ComingSoon";
    return itemId;
}

} // namespace ZUB

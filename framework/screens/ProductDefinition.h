// The products of the store. Each product creates the message that buys it.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>

namespace ZUB
{

class IMessage;

class IProductDefinition
{
public:
    virtual ~IProductDefinition() = default;
    virtual const std::string& ItemId() const = 0;
    // A new message each time, or null when the product can't be bought.
    virtual std::shared_ptr<const IMessage> CreateBuyMessage() const = 0;
};

class IStoreItemProductDefinition : public virtual IProductDefinition
{
public:
    virtual const std::string& StoreId() const = 0;
    virtual const std::string& Currency() const = 0;
    virtual std::uint32_t Price() const = 0;
};

class IIAPProductDefinition : public virtual IProductDefinition
{
public:
    virtual const std::string& ProductId() const = 0;
};

class IDynamicIAPProductDefinition : public IStoreItemProductDefinition, public IIAPProductDefinition
{};

class IDailyGiftProductDefinition : public virtual IProductDefinition
{};

class IComingSoonProductDefinition : public virtual IProductDefinition
{};

// Bought with in-game currency.
class StoreItemProductDefinition final : public IStoreItemProductDefinition
{
public:
    StoreItemProductDefinition(std::string storeId, std::string itemId, std::string currency, std::uint32_t price)
        : _storeId(std::move(storeId)), _itemId(std::move(itemId)), _currency(std::move(currency)), _price(price)
    {}

    const std::string& ItemId() const override { return _itemId; }
    const std::string& StoreId() const override { return _storeId; }
    const std::string& Currency() const override { return _currency; }
    std::uint32_t Price() const override { return _price; }
    std::shared_ptr<const IMessage> CreateBuyMessage() const override;

private:
    std::string _storeId;
    std::string _itemId;
    std::string _currency;
    std::uint32_t _price;
};

// Bought with real money.
class IAPProductDefinition final : public IIAPProductDefinition
{
public:
    explicit IAPProductDefinition(std::string productId) : _productId(std::move(productId)) {}

    const std::string& ItemId() const override { return _productId; }
    const std::string& ProductId() const override { return _productId; }
    std::shared_ptr<const IMessage> CreateBuyMessage() const override;

private:
    std::string _productId;
};

// A store item for real money: the in-app purchase grants a currency, which is spent on the item at once.
class DynamicIAPProductDefinition final : public IDynamicIAPProductDefinition
{
public:
    DynamicIAPProductDefinition(
        std::string storeId, std::string itemId, std::string currency, std::uint32_t price, std::string productId)
        : _storeId(std::move(storeId)), _itemId(std::move(itemId)), _currency(std::move(currency)), _price(price),
          _productId(std::move(productId))
    {}

    const std::string& ItemId() const override { return _itemId; }
    const std::string& StoreId() const override { return _storeId; }
    const std::string& Currency() const override { return _currency; }
    std::uint32_t Price() const override { return _price; }
    const std::string& ProductId() const override { return _productId; }
    std::shared_ptr<const IMessage> CreateBuyMessage() const override;

private:
    std::string _storeId;
    std::string _itemId;
    std::string _currency;
    std::uint32_t _price;
    std::string _productId;
};

class DailyGiftProductDefinition final : public IDailyGiftProductDefinition
{
public:
    const std::string& ItemId() const override;
    std::shared_ptr<const IMessage> CreateBuyMessage() const override;
};

// A tile that can't be bought yet.
class ComingSoonProductDefinition final : public IComingSoonProductDefinition
{
public:
    const std::string& ItemId() const override;
    std::shared_ptr<const IMessage> CreateBuyMessage() const override { return nullptr; }
};

} // namespace ZUB

#include "services/shop/LocalShop.h"

#include "platform/base/File.h"
#include "platform/base/JsonReader.h"
#include "platform/base/Log.h"
#include "platform/frame/FrameLoop.h"
#include "platform/localization/Localization.h"
#include "services/local/DeviceSheets.h"
#include "services/local/Texts.h"

#include <nlohmann/json.hpp>

#include <filesystem>

namespace ZUB
{

using Json = nlohmann::ordered_json;

LocalShop::LocalShop(LocalShopSettings settings, IDeviceSheets& sheets, Platform::FrameLoop& frames)
    : _settings(std::move(settings)), _sheets(sheets), _frames(frames)
{}

Platform::Task<> LocalShop::Initialize(std::vector<std::string> productIds)
{
    if (!IsInitialized())
        Open(productIds);
    co_return;
}

void LocalShop::Open(const std::vector<std::string>& productIds)
{
    _key.emplace(_settings.keyPath);
    const auto prices = LoadShopPrices(_settings.contentFolder);
    if (std::filesystem::exists(_settings.ordersPath))
        for (auto& [id, productId] : Platform::ReadJsonFile<std::map<std::string, std::string>>(_settings.ordersPath))
            _orders[id] = {productId};
    for (const auto& id : productIds)
        if (const auto price = prices.products.find(id); price != prices.products.end())
            _products[id] = {id, prices.currency, price->second, ""};
    WritePrices();
    if (auto* const localization = Platform::Localization::Current())
        _language = {localization->SelectedChanged(), *this};
    _watch = _frames.On(Platform::FrameEvent::Completions, [this] { DeliverUnfinished(); });
}

// Formats the prices with the decimal mark of the player's language.
void LocalShop::WritePrices()
{
    const auto* const localization = Platform::Localization::Current();
    const std::string mark = localization ? localization->Selected()->decimalMark : ".";
    for (auto& [id, product] : _products)
    {
        std::string price = product.price;
        if (const auto point = price.find('.'); point != std::string::npos)
            price.replace(point, 1, mark);
        product.localizedPrice = product.currencyCode + " " + price;
    }
}

const ShopProduct* LocalShop::FindProduct(const std::string& productId) const
{
    const auto product = _products.find(productId);
    return product == _products.end() ? nullptr : &product->second;
}

Platform::Task<PaidOrder> LocalShop::Buy(std::string productId, Platform::CancellationToken token)
{
    const auto* product = FindProduct(productId);
    if (!product)
        throw PurchaseFailed("ProductUnavailable");
    if (!co_await _sheets.AskToPay(productId, product->localizedPrice, token))
        throw PurchaseCancelled();

    const auto id = RandomId();
    _orders[id] = {productId};
    try
    {
        SaveOrders();
    }
    catch (const std::exception& error) // an order that can't be saved doesn't count as paid
    {
        _orders.erase(id);
        throw PurchaseFailed(error.what());
    }
    co_return Deliver(id);
}

PaidOrder LocalShop::Deliver(const std::string& orderId)
{
    auto& order = _orders.at(orderId);
    order.nextDelivery = _frames.RealTime() + k_deliveryInterval;
    const auto& product = _products.at(order.productId);
    const auto receipt =
        Json{
            {"orderId", orderId},
            {"productId", product.id},
            {"price", ToHundredths(product.price)},
            {"currency", product.currencyCode}}
            .dump();
    return {orderId, product.id, receipt, _key->Sign(receipt)};
}

Platform::DisposableHandle LocalShop::SubscribeToUnfinished(std::function<void(const PaidOrder& order)> handler)
{
    return _unfinished.Subscribe(std::move(handler));
}

void LocalShop::DeliverUnfinished()
{
    if (_orders.empty() || !_unfinished.HasObservers())
        return;
    std::vector<std::string> due;
    for (const auto& [id, order] : _orders)
        if (order.nextDelivery <= _frames.RealTime() && FindProduct(order.productId))
            due.push_back(id);
    for (const auto& id : due)
        if (_orders.contains(id))
            _unfinished.OnNext(Deliver(id));
}

void LocalShop::Confirm(const std::string& orderId)
{
    if (_orders.erase(orderId) == 0)
        return;
    try
    {
        SaveOrders();
    }
    catch (const std::exception& error) // not fatal, because the backend won't pay out the order twice
    {
        Platform::Log::Error(error.what());
    }
}

void LocalShop::SaveOrders() const
{
    auto orders = Json::object();
    for (const auto& [id, order] : _orders)
        orders[id] = order.productId;
    Platform::WriteFile(_settings.ordersPath, orders.dump(4) + "\n");
}

} // namespace ZUB

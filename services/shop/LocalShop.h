#pragma once

#include "platform/reactive/Subject.h"
#include "services/local/ShopKey.h"
#include "services/local/ShopPrices.h"
#include "services/Purchasing.h"

#include <map>
#include <optional>

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

class IDeviceSheets;

struct LocalShopSettings
{
    std::string ordersPath; // the file with this device's orders; created with the first order
    std::string keyPath;    // the file with the shop's key, which the backend uses, too
    std::string contentFolder = "content/backend";
};

// A shop for play money, which players have without limit. A paid order is written to the disk before it is delivered,
// and stays there until it is confirmed, so it survives a crash.
class LocalShop final : public IPurchasing, private Platform::IObserver
{
public:
    // Unconfirmed orders are delivered again after this many seconds.
    static constexpr double k_deliveryInterval = 30;

    LocalShop(LocalShopSettings settings, IDeviceSheets& sheets, Platform::FrameLoop& frames);

    Platform::Task<> Initialize(std::vector<std::string> productIds) override;
    bool IsInitialized() const override { return !_products.empty(); }
    const ShopProduct* FindProduct(const std::string& productId) const override;
    Platform::Task<PaidOrder> Buy(std::string productId, Platform::CancellationToken token) override;
    Platform::DisposableHandle SubscribeToUnfinished(std::function<void(const PaidOrder& order)> handler) override;
    void Confirm(const std::string& orderId) override;

private:
    void Open(const std::vector<std::string>& productIds);
    void WritePrices();
    void OnNext() override { WritePrices(); }
    void DeliverUnfinished();
    void SaveOrders() const;
    PaidOrder Deliver(const std::string& orderId);

    struct Order
    {
        std::string productId;
        double nextDelivery = 0; // on the clock of FrameLoop::RealTime()
    };

    LocalShopSettings _settings;
    IDeviceSheets& _sheets;
    Platform::FrameLoop& _frames;
    std::optional<ShopKey> _key;
    std::map<std::string, ShopProduct> _products;
    std::map<std::string, Order> _orders; // paid, and not yet confirmed
    Platform::Subject<PaidOrder> _unfinished;
    Platform::DisposableHandle _watch;
    Platform::Observation _language;
};

} // namespace ZUB

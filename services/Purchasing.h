#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/reactive/DisposableHandle.h"

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// What real money buys.
namespace ZUB
{

struct ShopProduct
{
    std::string id;
    std::string currencyCode; // ISO
    std::string price;        // decimal, as "0.99": a double would lose a cent here and there
    std::string localizedPrice;
};

// The price in hundredths; smaller fractions are cut off.
std::uint32_t ToHundredths(std::string_view decimal);

// An order that has been paid for. The shop keeps it until it is confirmed.
struct PaidOrder
{
    std::string id;
    std::string productId;
    std::string receipt;   // JSON
    std::string signature; // of the receipt, by the shop
};

// A purchase that didn't come about, with the shop's reason: "UserCancelled".
class PurchaseFailed : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

class PurchaseCancelled final : public PurchaseFailed
{
public:
    PurchaseCancelled() : PurchaseFailed("UserCancelled") {}
};

// Nothing is sold here, and that is as it should be.
class ShopClosed final : public PurchaseFailed
{
public:
    ShopClosed() : PurchaseFailed("The shop is closed.") {}
};

// Outlives those who buy: a purchase whose buyer has gone is delivered to the next one.
class IPurchasing
{
public:
    virtual ~IPurchasing() = default;

    // Fails with the reason. Once it has worked, there is nothing more to do.
    virtual Platform::Task<> Initialize(std::vector<std::string> productIds) = 0;
    virtual bool IsInitialized() const = 0;
    // Null for what isn't sold, and before the initialisation.
    virtual const ShopProduct* FindProduct(const std::string& productId) const = 0;

    // Ends when the player has paid, or fails with PurchaseFailed.
    virtual Platform::Task<PaidOrder> Buy(std::string productId, Platform::CancellationToken token) = 0;
    // Orders that were paid for earlier and never confirmed. They come again and again until they are.
    [[nodiscard]] virtual Platform::DisposableHandle
    SubscribeToUnfinished(std::function<void(const PaidOrder& order)> handler) = 0;
    virtual void Confirm(const std::string& orderId) = 0;
};

} // namespace ZUB

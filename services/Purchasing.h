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

// In-app purchases, for real money.
namespace ZUB
{

struct ShopProduct
{
    std::string id;
    std::string currencyCode; // ISO 4217
    std::string price;        // decimal, such as "0.99"; a double would lose cents in rounding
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
    std::string signature; // the shop's signature of the receipt
};

// A failed purchase, with the shop's reason, such as "UserCancelled".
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

// The shop is closed on purpose, so this isn't reported as an error.
class ShopClosed final : public PurchaseFailed
{
public:
    ShopClosed() : PurchaseFailed("The shop is closed.") {}
};

// Sells products for real money. If a screen closes before its order is paid, the next subscriber gets the order.
class IPurchasing
{
public:
    virtual ~IPurchasing() = default;

    // If it fails, the task throws the reason. After a success, further calls do nothing.
    virtual Platform::Task<> Initialize(std::vector<std::string> productIds) = 0;
    virtual bool IsInitialized() const = 0;
    // Null if the product isn't sold, and before the initialisation.
    virtual const ShopProduct* FindProduct(const std::string& productId) const = 0;

    // Completes when the player has paid, or fails with PurchaseFailed.
    virtual Platform::Task<PaidOrder> Buy(std::string productId, Platform::CancellationToken token) = 0;
    // Delivers paid orders that haven't been confirmed. Each is repeated until Confirm is called for it.
    [[nodiscard]] virtual Platform::DisposableHandle
    SubscribeToUnfinished(std::function<void(const PaidOrder& order)> handler) = 0;
    virtual void Confirm(const std::string& orderId) = 0;
};

} // namespace ZUB

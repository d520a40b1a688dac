#pragma once

#include "services/Purchasing.h"

namespace ZUB
{

// Refuses all purchases. Used with a game server, because that would refuse the local shop's self-signed receipts.
class ClosedShop final : public IPurchasing
{
public:
    Platform::Task<> Initialize(std::vector<std::string>) override { return Fail<void>(); }
    bool IsInitialized() const override { return false; }
    const ShopProduct* FindProduct(const std::string&) const override { return nullptr; }
    Platform::Task<PaidOrder> Buy(std::string, Platform::CancellationToken) override { return Fail<PaidOrder>(); }
    Platform::DisposableHandle SubscribeToUnfinished(std::function<void(const PaidOrder&)>) override { return {}; }
    void Confirm(const std::string&) override {}

private:
    template <typename T>
    static Platform::Task<T> Fail()
    {
        return Platform::Task<T>::FromException(std::make_exception_ptr(ShopClosed()));
    }
};

} // namespace ZUB

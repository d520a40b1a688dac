#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/base/Disposable.h"
#include "platform/container/Inject.h"
#include "platform/reactive/DisposableHandle.h"

#include <optional>
#include <string>

namespace ZUB
{

class BackendClient;
class IPlayerData;
class IPurchasing;
class IRewardedAds;
struct PaidOrder;

class IAdsAPI
{
public:
    virtual ~IAdsAPI() = default;
    virtual bool HasRewardedAd() const = 0;
    // True when the ad was watched to its end. Never fails.
    virtual Platform::Task<bool> ShowRewardedAd() = 0;
};

// In-app purchases and rewarded ads. The shop and the ads outlive this object, and so do paid orders: the next instance
// redeems the orders that this instance couldn't.
class IAPAndAdsPlayFabAPI final : public IAdsAPI, public Platform::IDisposable
{
public:
    using Dependencies = Platform::Inject<IPlayerData, BackendClient, IPurchasing, IRewardedAds>;
    IAPAndAdsPlayFabAPI(IPlayerData& playerData, BackendClient& backend, IPurchasing& purchasing, IRewardedAds& ads)
        : _playerData(playerData), _backend(backend), _purchasing(purchasing), _ads(ads)
    {}

    // Cancels whatever is in progress.
    void Dispose() override;

    // Never fails: without a shop the app still works, but nothing can be bought.
    Platform::Task<> Initialize();
    bool IsInitialized() const;
    bool IsBusy() const { return _isBuying || (_initialization && !_initialization->HasEnded()); }

    // True when the product was bought and granted. False when the purchase couldn't begin, or the player cancelled it.
    // Throws when it failed.
    Platform::Task<bool> BuyProductID(std::string productId);
    // Asks the backend, because the local models don't hold the currencies of special offers. Such a currency is bought
    // with real money and at once spent on an item; it is only left over if that second step failed.
    Platform::Task<bool> HasBalance(std::string currency, int amount);
    // Empty if the product can't be bought.
    std::string GetLocalizedPrice(const std::string& productId) const;

    bool HasRewardedAd() const override;
    Platform::Task<bool> ShowRewardedAd() override;

private:
    Platform::Task<> OpenShop();
    Platform::Task<> Redeem(PaidOrder order);
    Platform::Task<> RedeemUnfinished(PaidOrder order);
    Platform::Task<> RefreshCurrencies();

    IPlayerData& _playerData;
    BackendClient& _backend;
    IPurchasing& _purchasing;
    IRewardedAds& _ads;
    Platform::CancellationSource _lifetime;
    Platform::DisposableHandle _unfinished;
    std::optional<Platform::Task<>> _initialization; // the latest attempt
    bool _isClosed = false;                          // the shop is permanently unavailable
    bool _isBuying = false;
};

} // namespace ZUB

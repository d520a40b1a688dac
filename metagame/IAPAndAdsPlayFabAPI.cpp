#include "metagame/IAPAndAdsPlayFabAPI.h"

#include "metagame/BackendCommands.h"
#include "platform/base/Text.h"
#include "services/Purchasing.h"
#include "services/RewardedAds.h"

namespace ZUB
{
namespace
{

using Platform::Task;
namespace Log = Platform::Log;

const std::vector<std::string> k_products = {
    "games.halvo.zub.drops1", "games.halvo.zub.drops2", "games.halvo.zub.drops3",      "games.halvo.zub.drops4",
    "games.halvo.zub.drops5", "games.halvo.zub.drops6", "games.halvo.zub.specialoffer"};

constexpr const char* k_notInitialized = "IAP Service is not initialized! Waiting for initialization to complete...";

[[noreturn]] void Fail(const std::string& text)
{
    Log::Error(text);
    throw std::runtime_error(text);
}

} // namespace

void IAPAndAdsPlayFabAPI::Dispose()
{
    _unfinished.Dispose();
    _lifetime.Cancel();
}

// The shop

bool IAPAndAdsPlayFabAPI::IsInitialized() const { return _purchasing.IsInitialized(); }

Task<> IAPAndAdsPlayFabAPI::Initialize()
{
    if (!_initialization || _initialization->IsFailed())
        _initialization = OpenShop();
    const auto initialization = *_initialization;
    try
    {
        co_await initialization;
    }
    catch (const std::exception&)
    {
        // Already logged.
    }
}

Task<> IAPAndAdsPlayFabAPI::OpenShop()
{
    const auto token = _lifetime.Token(); // a copy, because this object may be destroyed before the shop opens
    try
    {
        co_await _purchasing.Initialize(k_products);
    }
    catch (const ShopClosed& closed)
    {
        _isClosed = true;
        Log::Info(closed.what());
        throw;
    }
    catch (const std::exception& error)
    {
        Fail(Platform::Format("OnInitializeFailed InitializationFailureReason: {0}", error.what()));
    }
    token.ThrowIfCancellationRequested();
    Log::Info("Action completed successfully: OnInitialized: PASS");
    _unfinished =
        _purchasing.SubscribeToUnfinished([this](const PaidOrder& order) { RedeemUnfinished(order).Forget(); });
}

Task<bool> IAPAndAdsPlayFabAPI::BuyProductID(std::string productId)
{
    if (!IsInitialized())
    {
        Log::Error(k_notInitialized);
        if (!_initialization || _initialization->HasEnded())
        {
            Log::Error("IAP Service is not initializing! Aborting...");
            co_return false;
        }
        const auto initialization = *_initialization;
        const auto token = _lifetime.Token();
        co_await initialization;
        token.ThrowIfCancellationRequested();
    }
    if (_isBuying)
    {
        Log::Error("IAP Service is busy!");
        co_return false;
    }

    struct Buying
    {
        bool& flag;
        ~Buying() { flag = false; }
    } buying{_isBuying = true};
    Log::Info("Buying product: '" + productId + "'");
    std::optional<PaidOrder> order;
    try
    {
        order = co_await _purchasing.Buy(productId, _lifetime.Token());
    }
    catch (const PurchaseCancelled&)
    {
        Log::Info("Purchase cancelled: '" + productId + "'");
        co_return false;
    }
    catch (const PurchaseFailed& error)
    {
        Fail(Platform::Format(
            "OnPurchaseFailed: FAIL. Product: '{0}', PurchaseFailureReason: {1}", productId, error.what()));
    }
    co_await Redeem(std::move(*order));
    co_return true;
}

// The order is confirmed once the backend knows it. Until then the shop keeps it, and will deliver it again.
Task<> IAPAndAdsPlayFabAPI::Redeem(PaidOrder order)
{
    Log::Info("Processing transaction: " + order.id);
    const auto* product = _purchasing.FindProduct(order.productId);
    if (!product)
        Fail("Attempted to process purchase with unknown product. Ignoring");

    std::optional<BackendError> refusal;
    try
    {
        co_await _backend.Call(
            ValidateGooglePlayPurchaseRequest{
                product->currencyCode, ToHundredths(product->price), order.receipt, order.signature},
            _lifetime.Token());
    }
    catch (const BackendException& exception)
    {
        refusal = exception.Error();
    }

    if (refusal && !refusal->Is(BackendErrorCode::ReceiptAlreadyUsed))
        Fail("Validation failed: " + refusal->Report());
    _purchasing.Confirm(order.id);
    co_await RefreshCurrencies();
    if (refusal)
        Fail("Receipt Already granted: " + refusal->Report());
    Log::Info("Validation successful!");
}

Task<> IAPAndAdsPlayFabAPI::RedeemUnfinished(PaidOrder order)
{
    try
    {
        co_await Redeem(std::move(order));
    }
    catch (const std::exception&)
    {
        // Already logged, and no caller awaits the result.
    }
}

// Never throws: the purchase has been granted by now, even if the new balances can't be loaded.
Task<> IAPAndAdsPlayFabAPI::RefreshCurrencies()
{
    try
    {
        co_await RunLoadCurrencies(_backend.Session(), _playerData, _lifetime.Token());
    }
    catch (const std::exception& error)
    {
        Log::Error(error.what());
    }
}

Task<bool> IAPAndAdsPlayFabAPI::HasBalance(std::string currency, int amount)
{
    const auto inventory = co_await CallBackend(_backend.Session(), GetUserInventoryRequest{}, _lifetime.Token());
    const auto balance = inventory.virtualCurrency.find(currency);
    co_return balance != inventory.virtualCurrency.end() && balance->second >= amount;
}

std::string IAPAndAdsPlayFabAPI::GetLocalizedPrice(const std::string& productId) const
{
    if (!IsInitialized())
    {
        if (!_isClosed)
            Log::Error(k_notInitialized);
        return "";
    }
    const auto* product = _purchasing.FindProduct(productId);
    if (!product)
        Log::Error("Product with ID: '" + productId + "' not found!");
    return product ? product->localizedPrice : "";
}

// Ads

bool IAPAndAdsPlayFabAPI::HasRewardedAd() const { return _ads.IsAvailable(); }

Task<bool> IAPAndAdsPlayFabAPI::ShowRewardedAd()
{
    Log::Info("ShowRewardedAd requested");
    if (!_ads.IsAvailable())
    {
        Log::Info("No rewarded video is available");
        co_return false;
    }
    try
    {
        co_return co_await _ads.Show(_lifetime.Token());
    }
    catch (const std::exception& error)
    {
        Log::Info(std::string("The rewarded video can't be shown: ") + error.what());
        co_return false;
    }
}

} // namespace ZUB

#pragma once

#include "flow/RewardReveal.h"
#include "framework/navigation/NavigationHubNode.h"
#include "framework/navigation/NavigationNode.h"
#include "framework/screens/DialogViewData.h"
#include "framework/screens/NavigationParameters.h"

namespace ZUB
{

class StoreNode final : public NavigationNode, public ILocalScopedNavigationNode, public IOnStartNavigationNode
{
public:
    explicit StoreNode(const NodePlace& place);
    using NavigationNode::CreateCommand;
    NavigationCommand CreateCommand(std::string categoryId)
    {
        return NavigationNode::CreateCommand(StoreSectionRequestData(std::move(categoryId)));
    }

    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<>
    HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) override;
};

// A product that is bought for real money.
struct IAPProductData final : INavigationNodeParameter
{
    explicit IAPProductData(std::string productId) : productId(std::move(productId)) {}
    std::string ToJson() const override { return productId; }

    std::string productId;
};

// Purchases with in-game currency.
class StoreItemPurchaseHubNode final : public NavigationHubNode, public IScopedNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
};

class StoreInAppPurchaseHubNode final : public NavigationHubNode, public IScopedNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
};

// An item for real money: the in-app purchase grants a currency, which is spent on the item at once.
class StoreDynamicInAppPurchaseHubNode final : public NavigationHubNode, public IScopedNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
};

class CheckSufficientFundsNode final : public FallibleNavigationLeafNodeBase
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

class ExecuteStoreItemPurchaseNode final : public FallibleNavigationLeafNodeBase
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Runs the purchase, while a dialog is shown that the player can't close.
class ExecuteStoreInAppPurchaseNode final : public FallibleNavigationLeafNodeBase,
                                            public ILocalScopedNavigationNode,
                                            public IOnStartNavigationNode
{
public:
    ExecuteStoreInAppPurchaseNode(const NodePlace& place, DialogViewData dialog)
        : FallibleNavigationLeafNodeBase(place), _dialog(std::move(dialog))
    {}
    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    DialogViewData _dialog;
};

class PurchaseStoreItemWithRandomRewardsNode final : public RewardRevealNodeBase
{
public:
    using RewardRevealNodeBase::RewardRevealNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Claims the daily gift, which is available once per UTC day.
class ClaimDailyGiftNode final : public RewardRevealNodeBase
{
public:
    using RewardRevealNodeBase::RewardRevealNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB

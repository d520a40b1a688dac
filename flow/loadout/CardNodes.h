// Looking at a card, and upgrading it.
#pragma once

#include "flow/loadout/SelectedItem.h"
#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNode.h"
#include "framework/navigation/NavigationNodeHooks.h"

namespace ZUB
{

struct UpgradeCardParameters final : INavigationNodeParameter
{
    UpgradeCardParameters(std::string cardItemId, int initialLevel)
        : cardItemId(std::move(cardItemId)), initialLevel(initialLevel)
    {}
    std::string ToJson() const override;

    std::string cardItemId;
    int initialLevel; // the card's level when the player asked for the upgrade
};

class CardInfoNode final : public NavigationNode, public IScopedNavigationNode, public IOnStartNavigationNode
{
public:
    explicit CardInfoNode(const NodePlace& place);
    using NavigationNode::CreateCommand;
    NavigationCommand CreateCommand(std::string cardItemId)
    {
        return NavigationNode::CreateCommand(SelectedCard(std::move(cardItemId)));
    }

    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

// Lets an upgrade pass if the player can pay for it. Otherwise, a toast says what is missing: copies of the card or,
// if there are enough of them, coins.
class CardUpgradeCheckNode final : public NavigationNodeBase
{
public:
    using NavigationNodeBase::NavigationNodeBase;

protected:
    Platform::Task<>
    HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) override;
};

class CardUpgradeNode final : public SimpleNavigationLeafNodeBase,
                              public ILocalScopedNavigationNode,
                              public IOnStartNavigationNode
{
public:
    using SimpleNavigationLeafNodeBase::CreateCommand;
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;
    NavigationCommand CreateCommand(std::string cardItemId, int initialLevel)
    {
        return SimpleNavigationLeafNodeBase::CreateCommand(UpgradeCardParameters(std::move(cardItemId), initialLevel));
    }

    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB

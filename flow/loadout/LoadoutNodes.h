// The screens on which players change their deck and their move set.
#pragma once

#include "flow/loadout/SelectedItem.h"
#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNode.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "platform/base/Vector2.h"

#include <functional>

namespace ZUB
{

class DeckInventoryNode final : public NavigationNode,
                                public ILocalScopedNavigationNode,
                                public IOnStartNavigationNode,
                                public IOnWillEnterChildNavigationNode
{
public:
    explicit DeckInventoryNode(const NodePlace& place);

    // Used when the deck has no empty slot.
    std::function<NavigationCommand(std::string cardItemId)> addCardToDeckCommandFactory;

    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;
    void OnWillEnterChild(NodeExecutionEnvironment& environment) override;
};

// Lets the player choose the card to replace.
class AddCardToDeckNode final : public NavigationNode, public ILocalScopedNavigationNode, public IOnStartNavigationNode
{
public:
    explicit AddCardToDeckNode(const NodePlace& place);
    using NavigationNode::CreateCommand;
    NavigationCommand CreateCommand(std::string cardItemId)
    {
        return NavigationNode::CreateCommand(SelectedCard(std::move(cardItemId)));
    }

    NavigationCommandFactory exitCommandFactory = NavigationCommand::Back;

    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

class DeckMenuNode final : public NavigationNode, public ILocalScopedNavigationNode, public IOnStartNavigationNode
{
public:
    using NavigationNode::NavigationNode;
    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

// Follows failCommandFactory if the deck isn't empty, so that the player can be asked to confirm the change.
class CheckDeckEmptyNode final : public FallibleNavigationLeafNodeBase
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

class ClearDeckNode final : public SimpleNavigationLeafNodeBase
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

class StyleInventoryNode final : public NavigationNode, public IOnStartNavigationNode
{
public:
    explicit StyleInventoryNode(const NodePlace& place);

    std::function<NavigationCommand(std::string basicStateSetItemId, Platform::Vector2 screenPosition)>
        openBasicStateSetMenuCommandFactory;

    void OnStart(NodeExecutionEnvironment& environment) override;
};

class BasicStateSetMenuNode final : public NavigationNode,
                                    public ILocalScopedNavigationNode,
                                    public IOnStartNavigationNode
{
public:
    explicit BasicStateSetMenuNode(const NodePlace& place);

    // Used when the move set would replace another move set.
    std::function<NavigationCommand(std::string basicStateSetItemId)> addBasicStateSetToStyleCommandFactory;

    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

// Lets the player choose the move set to replace.
class AddBasicStateSetToStyleNode final : public NavigationNode,
                                          public ILocalScopedNavigationNode,
                                          public IOnStartNavigationNode
{
public:
    explicit AddBasicStateSetToStyleNode(const NodePlace& place);
    using NavigationNode::CreateCommand;
    NavigationCommand CreateCommand(std::string basicStateSetItemId)
    {
        return NavigationNode::CreateCommand(SelectedBasicStateSet(std::move(basicStateSetItemId)));
    }

    NavigationCommandFactory exitCommandFactory = NavigationCommand::Back;

    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

} // namespace ZUB

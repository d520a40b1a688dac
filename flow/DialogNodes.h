// Navigation nodes that show a dialog and wait for the player's answer.
#pragma once

#include "framework/navigation/ExceptionNodeBase.h"
#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "framework/navigation/NavigationTree.h"
#include "framework/screens/DialogViewData.h"

namespace ZUB
{

// Shows a dialog. The player's answer decides which factory makes the next command: nextCommandFactory for accepting,
// failCommandFactory for rejecting, cancelCommandFactory for cancelling.
class OptionsDialogNode final : public FallibleNavigationLeafNodeBase,
                                public ILocalScopedNavigationNode,
                                public IOnStartNavigationNode
{
public:
    OptionsDialogNode(const NodePlace& place, DialogViewData dialog)
        : FallibleNavigationLeafNodeBase(place), _dialog(std::move(dialog))
    {}

    NavigationCommandFactory cancelCommandFactory = NavigationCommand::Back;

    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    DialogViewData _dialog;
};

OptionsDialogNode& AddDialog(NavigationTree::Builder& builder, const char* id);

// The error dialog for the failures of all other nodes. The player can only accept.
class ExceptionDialogNode final : public ExceptionNodeBase,
                                  public ILocalScopedNavigationNode,
                                  public IOnStartNavigationNode
{
public:
    ExceptionDialogNode(const NodePlace& place, DialogViewData dialog)
        : ExceptionNodeBase(place), _dialog(std::move(dialog))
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

} // namespace ZUB

#pragma once

#include "framework/navigation/NavigationCommand.h"
#include "framework/screens/IScreenStackModel.h"
#include "platform/reactive/CompositeDisposable.h"

namespace ZUB
{

// The context of one visit to a node. It ends with the visit, and disposes what was added to it.
class NodeExecutionEnvironment
{
public:
    NodeExecutionEnvironment(NavigationCommand command, std::shared_ptr<Platform::Scope> container)
        : command(std::move(command)), _container(std::move(container))
    {}

    // The command that the node executes next.
    NavigationCommand command;

    Platform::Scope& Container() const { return *_container; }

    template <typename T>
    std::shared_ptr<T> Resolve() const
    {
        return _container->Resolve<T>();
    }

    void AddDisposable(Platform::DisposableHandle disposable) { _disposableObjects.Add(std::move(disposable)); }

    // Shows the screen with this key until the visit ends.
    template <typename TScreen>
    void PushScreenAutoRelease()
    {
        WriteDebugShowScreen(Platform::TypeName<TScreen>());
        AddDisposable(PushScreen<TScreen>());
    }

    // Shows the screen until the returned handle is disposed.
    template <typename TScreen>
    Platform::DisposableHandle PushScreen() const
    {
        return ZUB::PushScreen<TScreen>(*_container);
    }

private:
    void WriteDebugShowScreen(const std::string& name);

    std::shared_ptr<Platform::Scope> _container;
    Platform::CompositeDisposable _disposableObjects;
};

} // namespace ZUB

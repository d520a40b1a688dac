#pragma once

#include "platform/base/TypeName.h"
#include "platform/container/Scope.h"
#include "platform/reactive/DisposableHandle.h"

#include <memory>
#include <utility>

namespace ZUB
{

// One screen on the stack. Keeps the screen's scope open, so that views can still read their models while it closes.
class IScreenInstanceData
{
public:
    virtual ~IScreenInstanceData() = default;
    virtual int Priority() const = 0;                    // the number of screens below it when it was pushed
    virtual Platform::TypeId ControllerType() const = 0; // the screen's key
    virtual const std::shared_ptr<Platform::Scope>& Container() const = 0; // where its views find their models
};

class ScreenInstanceData final : public IScreenInstanceData
{
public:
    ScreenInstanceData(int priority, Platform::TypeId controllerType, std::shared_ptr<Platform::Scope> container)
        : _priority(priority), _controllerType(controllerType), _container(std::move(container))
    {}

    int Priority() const override { return _priority; }
    Platform::TypeId ControllerType() const override { return _controllerType; }
    const std::shared_ptr<Platform::Scope>& Container() const override { return _container; }

private:
    int _priority;
    Platform::TypeId _controllerType;
    std::shared_ptr<Platform::Scope> _container;
};

// The screen stack, as navigation nodes change it. Views see a screen from its push until the returned handle is
// disposed.
class IScreenStackModel
{
public:
    virtual ~IScreenStackModel() = default;
    virtual Platform::DisposableHandle
    PushScreen(Platform::TypeId controllerType, std::shared_ptr<Platform::Scope> container) = 0;
};

// Shows the screen with this key; its views read their models from the scope.
template <typename TScreen>
Platform::DisposableHandle PushScreen(Platform::Scope& container)
{
    return container.Resolve<IScreenStackModel>()->PushScreen(
        Platform::TypeId::Of<TScreen>(), container.shared_from_this());
}

// Like PushScreen, with the controller's class as the screen's key.
template <typename T>
Platform::DisposableHandle PushController(const T& controller, Platform::Scope& container)
{
    return container.Resolve<IScreenStackModel>()->PushScreen(
        Platform::TypeId::Of(controller), container.shared_from_this());
}

} // namespace ZUB

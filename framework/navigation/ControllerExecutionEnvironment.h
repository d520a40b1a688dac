#pragma once

#include "framework/screens/IScreenStackModel.h"
#include "platform/container/ScopeBuilder.h"

#include <functional>
#include <memory>

namespace ZUB
{

// Owns a controller, the controller's scope and, optionally, its screen. The scope stays open until the screen has
// closed.
template <typename T>
class ControllerExecutionEnvironment
{
public:
    ControllerExecutionEnvironment(
        std::shared_ptr<Platform::Scope> scope, std::shared_ptr<T> controller, Platform::DisposableHandle screen)
        : _scope(std::move(scope)), _controller(std::move(controller)), _screen(std::move(screen))
    {}

    T& Controller() const { return *_controller; }

private:
    // Destroyed in reverse order: the screen closes first.
    std::shared_ptr<Platform::Scope> _scope;
    std::shared_ptr<T> _controller;
    Platform::DisposableHandle _screen;
};

// Builds the environment: ConfigureScoped<T>(scope).With….CreateControllerExecutionEnvironment(). Calling a With… again
// replaces its former value.
template <typename T>
class ScopedControllerExecutionEnvironmentCreator
{
public:
    using Creator = ScopedControllerExecutionEnvironmentCreator;

    ScopedControllerExecutionEnvironmentCreator(Platform::Scope& parent, bool isOnScreen)
        : _parent(parent.shared_from_this()), _isOnScreen(isOnScreen)
    {}

    // Adjusts the controller's registration.
    Creator& WithRegistrationConfig(std::function<void(Platform::Registration&)> config)
    {
        _registrationConfig = std::move(config);
        return *this;
    }
    // Adds further registrations to the scope.
    Creator& WithInjectedInstallation(std::function<void(Platform::ScopeBuilder&)> installation)
    {
        _injectedInstallation = std::move(installation);
        return *this;
    }
    // Creates the controller. By default, the scope resolves it.
    Creator& WithInstanceCreator(std::function<std::shared_ptr<T>(Platform::Scope&)> creator)
    {
        _instanceCreator = std::move(creator);
        return *this;
    }
    // Called with the finished scope.
    Creator& WithScopeConfig(std::function<void(Platform::Scope&)> config)
    {
        _scopeConfig = std::move(config);
        return *this;
    }

    ControllerExecutionEnvironment<T> CreateControllerExecutionEnvironment() const
    {
        auto scope = _parent->CreateChild(Platform::TypeName<T>(), [this](auto&, Platform::ScopeBuilder& builder) {
            auto registration = builder.Register<T>();
            if (_registrationConfig)
                _registrationConfig(registration);
            if (_injectedInstallation)
                _injectedInstallation(builder);
        });
        if (_scopeConfig)
            _scopeConfig(*scope);

        auto controller = _instanceCreator ? _instanceCreator(*scope) : scope->template Resolve<T>();
        Platform::DisposableHandle screen;
        if (_isOnScreen)
            screen = PushController(*controller, *scope);
        return {std::move(scope), std::move(controller), std::move(screen)};
    }

private:
    std::shared_ptr<Platform::Scope> _parent;
    bool _isOnScreen;
    std::function<void(Platform::Registration&)> _registrationConfig;
    std::function<void(Platform::ScopeBuilder&)> _injectedInstallation;
    std::function<std::shared_ptr<T>(Platform::Scope&)> _instanceCreator;
    std::function<void(Platform::Scope&)> _scopeConfig;
};

template <typename T>
ScopedControllerExecutionEnvironmentCreator<T> ConfigureScoped(Platform::Scope& parent)
{
    return {parent, false};
}

// Like ConfigureScoped, but also shows the screen whose key is the controller's class.
template <typename T>
ScopedControllerExecutionEnvironmentCreator<T> ConfigureScopedWithScreen(Platform::Scope& parent)
{
    return {parent, true};
}

} // namespace ZUB

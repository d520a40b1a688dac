#pragma once

#include "framework/navigation/ControllerExecutionEnvironment.h"
#include "platform/async/Task.h"

#include <utility>

namespace ZUB
{

// Runs a new controller in a scope of its own, and destroys both afterwards.
template <typename TController, typename... Arguments>
auto RunController(Platform::Scope& container, Arguments... arguments)
    -> decltype(std::declval<TController&>().Run(std::move(arguments)...))
{
    const auto environment = ConfigureScoped<TController>(container).CreateControllerExecutionEnvironment();
    co_return co_await environment.Controller().Run(std::move(arguments)...);
}

// Like RunController, with the controller's class on the screen stack while it runs.
template <typename TController, typename... Arguments>
auto RunControllerWithScreen(Platform::Scope& container, Arguments... arguments)
    -> decltype(std::declval<TController&>().Run(std::move(arguments)...))
{
    const auto environment = ConfigureScopedWithScreen<TController>(container).CreateControllerExecutionEnvironment();
    co_return co_await environment.Controller().Run(std::move(arguments)...);
}

} // namespace ZUB

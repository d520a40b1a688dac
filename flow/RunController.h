#pragma once

#include "framework/navigation/ControllerExecutionEnvironment.h"
#include "platform/async/Task.h"

#include <utility>

namespace ZUB
{

// Makes a controller for one task, and ends it with that.
template <typename TController, typename... Arguments>
auto RunController(Platform::Scope& container, Arguments... arguments)
    -> decltype(std::declval<TController&>().Run(std::move(arguments)...))
{
    const auto environment = ConfigureScoped<TController>(container).CreateControllerExecutionEnvironment();
    co_return co_await environment.Controller().Run(std::move(arguments)...);
}

// The same, and its class is on the screen stack meanwhile.
template <typename TController, typename... Arguments>
auto RunControllerWithScreen(Platform::Scope& container, Arguments... arguments)
    -> decltype(std::declval<TController&>().Run(std::move(arguments)...))
{
    const auto environment = ConfigureScopedWithScreen<TController>(container).CreateControllerExecutionEnvironment();
    co_return co_await environment.Controller().Run(std::move(arguments)...);
}

} // namespace ZUB

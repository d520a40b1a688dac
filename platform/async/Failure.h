#pragma once

#include <exception>
#include <string>
#include <string_view>

namespace Platform
{

// The exception's type and message, such as "runtime_error: The file is missing."
std::string Describe(const std::exception_ptr& exception);

// Logs an unhandled exception, prefixed with what failed, such as "A task failed". Ignores cancellations.
void LogFailure(std::string_view what, const std::exception_ptr& exception);

// Calls the function and logs what it throws.
template <typename Function>
void CallAndLogFailure(std::string_view what, Function&& function) noexcept
{
    try
    {
        function();
    }
    catch (...)
    {
        LogFailure(what, std::current_exception());
    }
}

} // namespace Platform

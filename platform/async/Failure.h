#pragma once

#include <exception>
#include <string>
#include <string_view>

namespace Platform
{

// "runtime_error: The file is missing."
std::string Describe(const std::exception_ptr& exception);

// Logs an exception that nobody handles, after what it ended: "A task failed". Cancellations are no failures and stay
// silent.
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

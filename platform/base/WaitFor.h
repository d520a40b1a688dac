#pragma once

#include <chrono>
#include <functional>
#include <string_view>

namespace Platform
{

// The timeout for other threads, processes and sockets, long enough for a busy machine.
inline constexpr std::chrono::minutes k_timeout{1};

// For tests and tools: polls `isThere` until it returns true, and calls `step` between polls. On timeout, throws a
// std::runtime_error that says what is missing.
void WaitFor(std::string_view what, const std::function<bool()>& isThere, const std::function<void()>& step = [] {});

} // namespace Platform

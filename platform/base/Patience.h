#pragma once

#include <chrono>
#include <functional>
#include <string_view>

namespace Platform
{

// The most that other threads, processes and sockets may take, however busy the machine is.
inline constexpr std::chrono::minutes k_patience{1};

// For tests and tools: takes steps until it is there. Throws std::runtime_error, which says what didn't come, when
// patience has run out.
void WaitFor(std::string_view what, const std::function<bool()>& isThere, const std::function<void()>& step = [] {});

} // namespace Platform

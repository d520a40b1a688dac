#include "platform/base/WaitFor.h"

#include <stdexcept>
#include <string>
#include <thread>

namespace Platform
{

void WaitFor(std::string_view what, const std::function<bool()>& isThere, const std::function<void()>& step)
{
    const auto end = std::chrono::steady_clock::now() + k_timeout;
    while (!isThere())
    {
        if (std::chrono::steady_clock::now() > end)
            throw std::runtime_error("Waited in vain for " + std::string(what) + ".");
        step();
        std::this_thread::sleep_for(std::chrono::microseconds(200)); // leaves the CPU to other threads
    }
}

} // namespace Platform

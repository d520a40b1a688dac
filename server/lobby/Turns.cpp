#include "server/lobby/Turns.h"

#include <memory>

namespace ZUB
{

bool Turns::Do(const std::string& name, std::chrono::steady_clock::time_point end, const std::function<void()>& work)
{
    {
        std::unique_lock lock(_mutex);
        if (!_changed.wait_until(lock, end, [&] { return !_served.contains(name); }))
            return false;
        _served.insert(name);
    }
    const auto leave = [&](const std::string* served) {
        {
            const std::scoped_lock lock(_mutex);
            _served.erase(*served);
        }
        _changed.notify_all();
    };
    const std::unique_ptr<const std::string, decltype(leave)> turn(&name, leave); // whatever the work throws
    work();
    return true;
}

} // namespace ZUB

#pragma once

#include <chrono>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <set>
#include <string>

namespace ZUB
{

// Has one thing done at a time for each name: whoever asks for much waits for himself, and holds nobody else up. For
// any thread.
class Turns
{
public:
    // False when the turn doesn't come before the end.
    bool Do(const std::string& name, std::chrono::steady_clock::time_point end, const std::function<void()>& work);

private:
    std::mutex _mutex;
    std::condition_variable _changed;
    std::set<std::string> _served;
};

} // namespace ZUB

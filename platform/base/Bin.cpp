#include "platform/base/Bin.h"

namespace Platform::Bin
{
namespace
{

// Never destroyed, because destructors of statics still add to it at exit.
[[clang::no_destroy]] std::vector<std::shared_ptr<const void>> s_things;

} // namespace

void Add(std::shared_ptr<const void> disposed)
{
    if (disposed)
        s_things.push_back(std::move(disposed));
}

void Empty()
{
    std::vector<std::shared_ptr<const void>> things;
    while (!s_things.empty())
    {
        things.clear();
        things.swap(s_things);
        for (auto& thing : things)
            thing.reset();
    }
}

} // namespace Platform::Bin

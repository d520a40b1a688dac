#pragma once

#include "platform/reactive/Subject.h"

#include <string>

namespace ZUB
{

// For flows that have changed an avatar.
class IReadyPlayerMeCache
{
public:
    virtual ~IReadyPlayerMeCache() = default;

    // Whoever shows the avatar of this model address gets it anew.
    virtual void ForceUpdate(const std::string& address) = 0;
};

// Tells the databases, which come and go with the views.
class ReadyPlayerMeCacheWrapper final : public IReadyPlayerMeCache
{
public:
    void ForceUpdate(const std::string& address) override
    {
        if (!address.empty())
            _updates.OnNext(address);
    }
    Platform::IStream<std::string>& Updates() { return _updates; }

private:
    Platform::Subject<std::string> _updates;
};

} // namespace ZUB

#pragma once

#include "avatars/AvatarModelCache.h"
#include "platform/reactive/Subject.h"

#include <memory>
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
    // Before an avatar is saved: should the game end meanwhile, or the answer get lost, it asks for the model again.
    virtual void Forget(const std::string& address) = 0;
};

// Tells the databases, which come and go with the views.
class ReadyPlayerMeCacheWrapper final : public IReadyPlayerMeCache
{
public:
    // Models may be kept on the disk; null where they aren't.
    explicit ReadyPlayerMeCacheWrapper(std::shared_ptr<AvatarModelCache> models = nullptr) : _models(std::move(models))
    {}

    void ForceUpdate(const std::string& address) override
    {
        if (address.empty())
            return;
        Forget(address);
        _updates.OnNext(address);
    }
    void Forget(const std::string& address) override
    {
        if (_models)
            _models->Forget(address);
    }
    const std::shared_ptr<AvatarModelCache>& Models() const { return _models; }
    Platform::IStream<std::string>& Updates() { return _updates; }

private:
    std::shared_ptr<AvatarModelCache> _models;
    Platform::Subject<std::string> _updates;
};

} // namespace ZUB

#pragma once

#include "avatars/AvatarModelCache.h"
#include "platform/reactive/Subject.h"

#include <memory>
#include <string>

namespace ZUB
{

// Invalidates cached avatar models. Must be called whenever the player's avatar changes.
class IReadyPlayerMeCache
{
public:
    virtual ~IReadyPlayerMeCache() = default;

    // Reloads the avatar with this model address wherever it is shown.
    virtual void ForceUpdate(const std::string& address) = 0;
    // Called before an avatar is saved, so that its model is loaded again even if the app closes or the answer is lost.
    virtual void Forget(const std::string& address) = 0;
};

// Removes models from the disk cache, and notifies the avatar databases, which are created and destroyed with the
// views.
class ReadyPlayerMeCacheWrapper final : public IReadyPlayerMeCache
{
public:
    // The disk cache may be null.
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

#pragma once

#include "services/local/LocalBackend.h"

namespace ZUB
{

// Opens the local backend on the first request. While that fails, as on a full disk, each request tries again and is
// refused with StorageFailed.
class LazyBackend final : public IBackend
{
public:
    LazyBackend(LocalBackendSettings settings, Platform::FrameLoop& frames)
        : _settings(std::move(settings)), _frames(frames)
    {}

    void Handle(const std::string& ticket, BackendRequest request, Reply reply) override;

private:
    LocalBackendSettings _settings;
    Platform::FrameLoop& _frames;
    std::unique_ptr<LocalBackend> _backend;
};

} // namespace ZUB

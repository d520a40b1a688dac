#pragma once

#include "platform/base/Preferences.h"
#include "platform/container/EntryPoints.h"
#include "platform/container/Inject.h"
#include "platform/frame/FrameLoop.h"

namespace ZUB
{

// Saves changed preferences within a second, because the app may be killed without notice.
class PreferencesSaver final : public Platform::IPostLateTickable
{
public:
    using Dependencies = Platform::Inject<Platform::IPreferences, Platform::FrameLoop>;
    PreferencesSaver(Platform::IPreferences& preferences, const Platform::FrameLoop& frames)
        : _preferences(preferences), _frames(frames)
    {}

    void PostLateTick() override
    {
        constexpr double k_interval = 0.9; // seconds; less than 1, in case the next frame is late
        if (_frames.RealTime() - _lastTime < k_interval)
            return;
        _lastTime = _frames.RealTime();
        _preferences.Save();
    }

private:
    Platform::IPreferences& _preferences;
    const Platform::FrameLoop& _frames;
    double _lastTime = 0;
};

} // namespace ZUB

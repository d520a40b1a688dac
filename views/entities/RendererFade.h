#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Ref.h"
#include "views/entities/TickTime.h"

namespace Platform
{
class SkinRenderer;
}

namespace ZUB
{

// Fades a renderer in, and out again once it's released, in battle time.
class RendererFade
{
public:
    Platform::Ref<Platform::SkinRenderer> opaqueRenderer;
    float fadeInDuration = 0.2F; // seconds
    float fadeOutDuration = 0.2F;
    bool grows = false; // scales up instead of fading in

    void AdvanceTickLifetime(TickAdvanceType tickAdvanceType)
    {
        TickTime& time = _state.isFadingOut ? _state.fadeOutTime : _state.time;
        time = time.Advance(tickAdvanceType);
    }
    void ReleaseControl() { _state.isFadingOut = true; }
    // fadeInFactor and fadeOutFactor multiply the durations.
    bool IsAlive(float fadeOutFactor) const { return _state.fadeOutTime.GetTime() < fadeOutDuration * fadeOutFactor; }
    // Call once a frame.
    void UpdateMaterials(float fadeInFactor, float fadeOutFactor);

    void CreateSnapshot() { _snapshot = _state; }
    void RollbackToSnapshot() { _state = _snapshot; }

private:
    float Alpha(float fadeInFactor, float fadeOutFactor) const;

    struct State
    {
        TickTime time;        // runs from the start to the release
        TickTime fadeOutTime; // runs from the release on
        bool isFadingOut = false;
    };
    State _state;
    State _snapshot;
};

} // namespace ZUB

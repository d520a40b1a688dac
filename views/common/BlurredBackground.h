#pragma once

#include "platform/async/Task.h"
#include "platform/scene/Component.h"

namespace Platform
{
class RawImage;
}

namespace ZUB
{

// Lies behind a screen and shows, through frosted glass, what was seen when the screen came up.
class BlurredBackground : public Platform::Component
{
protected:
    void OnStart() override;

private:
    static Platform::Task<>
    Show(Platform::Ref<BlurredBackground> background, Platform::FrameLoop& frames, Platform::CancellationToken token);

    Platform::Task<> _showing;
};

// Fills the parent. Add it first.
BlurredBackground& AddBlurredBackground(Platform::SceneObject& parent);

} // namespace ZUB

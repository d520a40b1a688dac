#pragma once

#include "platform/drawing/Image.h"

namespace Platform
{

// The last finished frame, blurred, a quarter as wide and high.
std::shared_ptr<const Texture> BlurFrame();

// A blurred still of the screen as it was before this appeared: the background of a dialog. Its colour tints the glass.
// Should fill the screen.
class FrostedGlass : public RawImage
{
protected:
    void OnStart() override { SetTexture(BlurFrame()); }
};

} // namespace Platform

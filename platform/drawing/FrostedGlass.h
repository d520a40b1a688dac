#pragma once

#include "platform/drawing/Image.h"

namespace Platform
{

// The last finished frame, blurred, a quarter as wide and high.
std::shared_ptr<const Texture> BlurFrame();

// A blurred still of the screen as it was before this object appeared: the background of a dialog. The graphic's colour
// tints it. Should fill the screen.
class FrostedGlass : public RawImage
{
protected:
    void OnStart() override { SetTexture(BlurFrame()); }
};

} // namespace Platform

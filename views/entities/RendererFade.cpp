#include "views/entities/RendererFade.h"

#include "platform/stage/SkinRenderer.h"

#include <algorithm>

namespace ZUB
{

// The fade-out runs at its unscaled pace, so a factor below 1 cuts it short.
float RendererFade::Alpha(float fadeInFactor, float fadeOutFactor) const
{
    if (const float fadingOut = _state.fadeOutTime.GetTime(); fadingOut > 0)
        return fadeOutDuration * fadeOutFactor > 0 ? std::clamp(1 - fadingOut / fadeOutDuration, 0.0F, 1.0F) : 0;
    const float duration = fadeInDuration * fadeInFactor;
    return duration > 0 ? std::clamp(_state.time.GetTime() / duration, 0.0F, 1.0F) : 1;
}

void RendererFade::UpdateMaterials(float fadeInFactor, float fadeOutFactor)
{
    if (!opaqueRenderer)
        return;
    const float alpha = Alpha(fadeInFactor, fadeOutFactor);
    const bool isGrowing = grows && !_state.isFadingOut;
    opaqueRenderer->SetEnabled(alpha > 0);
    opaqueRenderer->SetTint({1, 1, 1, isGrowing ? 1 : alpha});
    if (isGrowing)
        opaqueRenderer->Object().SetLocalScale(alpha * (2 - alpha));
}

} // namespace ZUB

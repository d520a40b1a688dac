#pragma once

#include "platform/base/Color.h"
#include "platform/scene/SceneObject.h"
#include "platform/tween/Sequence.h"

namespace Platform
{
class Text;
}

namespace ZUB
{

// A band with a few words on it, which shoots across the screen and rests for a moment whenever it is played.
struct Banner
{
    Platform::Ref<Platform::Text> words;
    Platform::Sequence timeline;
};

struct BannerLook
{
    Platform::Color color;
    Platform::Color ink;
    float height;
    float rest; // seconds that the band stands still
};

Banner AddBanner(Platform::SceneObject& parent, const BannerLook& look);

} // namespace ZUB

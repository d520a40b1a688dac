#pragma once

#include <memory>

namespace Platform
{
struct AudioClip;
}

namespace ZUB
{

// Plays it once, whatever becomes of who asked for it. Null is silence.
void PlayOnce(const std::shared_ptr<const Platform::AudioClip>& clip);

} // namespace ZUB

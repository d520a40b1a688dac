#pragma once

#include <memory>

namespace Platform
{
struct AudioClip;
}

namespace ZUB
{

// Plays a clip once, even if the caller is destroyed meanwhile. Null is ignored.
void PlayOnce(const std::shared_ptr<const Platform::AudioClip>& clip);

} // namespace ZUB

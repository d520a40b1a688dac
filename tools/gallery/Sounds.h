#pragma once

#include "platform/audio/AudioSource.h"

#include <string>

namespace Gallery
{

// Plays a clip from content/sounds.
Platform::AudioSource& AddSound(Platform::SceneObject& object, const std::string& name);

} // namespace Gallery

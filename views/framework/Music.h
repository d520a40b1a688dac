#pragma once

#include "platform/audio/AudioSource.h"
#include "platform/container/Scope.h"
#include "propagator/NodeGroupComposer.h"

#include <string>

namespace ZUB
{

Platform::AudioSource& AddMusic(Platform::SceneObject& object);

// Plays the music with this name, and switches when the name changes. New music starts after `wait` seconds, in which
// other music can end, and fades in over `fadeIn` seconds.
void PlayMusic(
    Propagator::NodeGroupComposer& composer, const std::shared_ptr<Propagator::IValue<std::string>>& name,
    const Platform::Ref<Platform::AudioSource>& source, Platform::Scope& scope, float fadeIn = 0, float wait = 0);

} // namespace ZUB

#pragma once

#include "platform/audio/AudioSource.h"
#include "platform/container/Scope.h"
#include "propagator/NodeGroupComposer.h"

#include <string>

namespace ZUB
{

Platform::AudioSource& AddMusic(Platform::SceneObject& object);

// Plays the sound of this name, in a loop unless somebody says otherwise, and the next one as soon as the name changes.
// Each comes in from silence in this many seconds, if need be after a wait, in which others play to their end.
void PlayMusic(
    Propagator::NodeGroupComposer& composer, const std::shared_ptr<Propagator::IValue<std::string>>& name,
    const Platform::Ref<Platform::AudioSource>& source, Platform::Scope& scope, float fadeIn = 0, float wait = 0);

} // namespace ZUB

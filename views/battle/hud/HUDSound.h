#pragma once

#include "platform/audio/AudioSource.h"
#include "propagator/NodeGroupComposer.h"

namespace Platform
{
class Scope;
}

namespace ZUB
{

// Loads the sound with this name into `source`, which stays silent where no sounds are available, as in tests.
void LoadSound(
    Propagator::NodeGroupComposer& composer, const std::string& name,
    const Platform::Ref<Platform::AudioSource>& source, Platform::Scope& resolver);

} // namespace ZUB

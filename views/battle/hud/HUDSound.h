#pragma once

#include "platform/audio/AudioSource.h"
#include "propagator/NodeGroupComposer.h"

namespace Platform
{
class Scope;
}

namespace ZUB
{

// Gives a source its sound from the content. Stays silent where there are none, as in tests.
void LoadSound(
    Propagator::NodeGroupComposer& composer, const std::string& name,
    const Platform::Ref<Platform::AudioSource>& source, Platform::Scope& resolver);

} // namespace ZUB

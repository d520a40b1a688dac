#pragma once

#include "platform/audio/AudioSource.h"
#include "platform/container/Scope.h"
#include "views/framework/PresenterExtension.h"

namespace ZUB
{

// The fight's theme, which beats faster in the last seconds, and once there is a winner how it ended.
void PresentBattleMusic(
    Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens,
    const Platform::Ref<Platform::AudioSource>& music, Platform::Scope& scope);

} // namespace ZUB

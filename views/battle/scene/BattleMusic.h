#pragma once

#include "platform/audio/AudioSource.h"
#include "platform/container/Scope.h"
#include "views/framework/PresenterExtension.h"

#include <string>

namespace ZUB
{

struct BattleResult;

// Plays the fight's theme, a faster one in the last seconds, and the victory or defeat theme once there is a winner.
void PresentBattleMusic(
    Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens,
    const Platform::Ref<Platform::AudioSource>& music, Platform::Scope& scope);

// The name of the short theme that ends a fight: empty after a draw.
std::string ClosingTheme(const BattleResult& result);

} // namespace ZUB

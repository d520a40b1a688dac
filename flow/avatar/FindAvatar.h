#pragma once

#include "framework/screens/AvatarProperties.h"
#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"

namespace Platform
{
class Scope;
}

namespace ZUB
{

// The avatar that the editor begins with: the player's own, a copy of what they wear, or a new one.
Platform::Task<AvatarProperties> FindAvatar(Platform::Scope& container, Platform::CancellationToken cancellation);

} // namespace ZUB

#pragma once

#include "services/BackendClient.h"
#include "views/framework/ScreenPresenter.h"

#include <string>

namespace ZUB
{

// The id with which other players can find the signed-in player.
inline std::string SignedInPlayer(const ScreenInstance& screen)
{
    const auto backend = screen ? screen->Container()->TryResolve<BackendClient>() : nullptr;
    return backend ? backend->PlayerId() : "";
}

} // namespace ZUB

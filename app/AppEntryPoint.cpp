#include "app/AppEntryPoint.h"

#include "platform/container/Scope.h"

namespace ZUB
{

Platform::Task<> AppEntryPoint::StartAsync(Platform::CancellationToken token)
{
    return _game.tree->Run(_game.firstCommand, _root.shared_from_this(), std::move(token));
}

} // namespace ZUB

#pragma once

#include "app/GameTree.h"
#include "platform/container/EntryPoints.h"
#include "platform/container/Inject.h"

namespace ZUB
{

// Runs the flow for as long as the root scope is open.
class AppEntryPoint final : public Platform::IAsyncStartable
{
public:
    using Dependencies = Platform::Inject<Platform::Scope>;
    explicit AppEntryPoint(Platform::Scope& root) : _root(root) {}

    Platform::Task<> StartAsync(Platform::CancellationToken token) override;

private:
    Platform::Scope& _root;
    GameTree _game = CreateNavigationTree();
};

} // namespace ZUB

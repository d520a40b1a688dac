#pragma once

#include "app/GameTree.h"
#include "platform/container/EntryPoints.h"

namespace ZUB
{

// Runs the game's navigation tree until the root scope is closed.
class AppEntryPoint final : public Platform::IAsyncStartable
{
public:
    AppEntryPoint(Platform::Scope& root, GameTree game) : _root(root), _game(std::move(game)) {}

    Platform::Task<> StartAsync(Platform::CancellationToken token) override;

private:
    Platform::Scope& _root;
    GameTree _game;
};

} // namespace ZUB

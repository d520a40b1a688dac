#pragma once

#include "app/Game.h"

namespace ZUB
{

// The root scope of the demo, used instead of a Game. It has no accounts and no backend, and its battles run on the
// server that DemoConnectionSettings names. The caller has to run a navigation tree of demo nodes in it.
class DemoLifetimeScope
{
public:
    // `folder` holds the preferences. `isStepped` is for tests, which step the frames.
    DemoLifetimeScope(
        Platform::FrameLoop& frames, const std::string& folder, bool isStepped,
        const Game::Registrations& registerViews);
    // Saves the preferences.
    ~DemoLifetimeScope();
    DemoLifetimeScope(const DemoLifetimeScope&) = delete;
    DemoLifetimeScope& operator=(const DemoLifetimeScope&) = delete;

    Platform::Scope& Root() const { return *_root; }

private:
    struct Services;

    std::unique_ptr<Services> _services;
    std::shared_ptr<Platform::Scope> _root;
};

} // namespace ZUB

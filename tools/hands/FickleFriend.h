#pragma once

#include "app/Game.h"
#include "player/settings/QualityConfig.h"

class Chance;
class Findings;
class HeldGame;

// A friend who challenges the player and changes their mind, in a second game on this machine. That game draws nothing.
class FickleFriend
{
public:
    explicit FickleFriend(HeldGame& player);

    const std::string& Id() const { return _id; }
    void Act(Chance& chance, Findings& findings);

private:
    struct NoGraphics final : ZUB::IGraphicsDevice
    {
        int MemoryMegabytes() const override { return 0; }
        void SetSamples(int) override {}
        void SetRenderScale(float) override {}
        void SetShadows(const Shadows&) override {}
    };

    HeldGame& _player;
    NoGraphics _graphics;
    ZUB::Game _game;
    std::string _id;
};

#pragma once

#include "app/Game.h"
#include "player/settings/QualityConfig.h"

class Chance;
class Findings;
class HeldGame;

// Somebody else on this machine, who is the player's friend, challenges them and changes their mind. Their game shows
// nothing.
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

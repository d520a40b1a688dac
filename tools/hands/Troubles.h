#pragma once

#include "tools/hands/HeldGame.h"

class Chance;
class Findings;
class Fingers;

// What happens to a game that its player doesn't do.

// The device: its window turns and shrinks, it sleeps, its clock jumps, its files vanish.
class DeviceTroubles
{
public:
    DeviceTroubles(HeldGame& game, Fingers& fingers, Chance& chance, Findings& findings)
        : _game(game), _fingers(fingers), _chance(chance), _findings(findings)
    {}

    // One frame; returns how long it takes.
    double Pass();
    // All is as it should be, but for what has vanished.
    void End();

private:
    void Begin();
    void Resize();
    void JumpAhead();
    void DeletePreference();
    void SetFocus(bool isFocused);

    HeldGame& _game;
    Fingers& _fingers;
    Chance& _chance;
    Findings& _findings;
    int _left = 0; // frames until all is well again
    double _frame = k_frame;
};

// The backend is slow, refuses, or doesn't answer.
void SpoilBackend(HeldGame& game, Chance& chance, Findings& findings);
void MendBackend(HeldGame& game);

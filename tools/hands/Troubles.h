#pragma once

#include "tools/hands/HeldGame.h"

class Chance;
class Findings;
class Fingers;

// Fault injection: simulates trouble with the device and the backend.

// Faults of the device: its window turns and shrinks, it sleeps, its clock jumps, its files vanish.
class DeviceTroubles
{
public:
    DeviceTroubles(HeldGame& game, Fingers& fingers, Chance& chance, Findings& findings)
        : _game(game), _fingers(fingers), _chance(chance), _findings(findings)
    {}

    // Call this once a frame. Returns the frame's length in seconds.
    double Pass();
    // Ends the current fault, but doesn't restore deleted files.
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
    int _left = 0; // frames until the current fault ends
    double _frame = k_frame;
};

// Makes the backend slow, or lets it refuse or ignore requests.
void SpoilBackend(HeldGame& game, Chance& chance, Findings& findings);
void MendBackend(HeldGame& game);

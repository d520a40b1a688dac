#pragma once

#include "platform/base/Vector2.h"

#include <array>
#include <map>
#include <optional>
#include <string>

class Chance;
class Findings;
class HeldGame;

// Random taps, drags and holds, by up to six fingers, mostly on what was touched least so far.
class Fingers
{
public:
    Fingers(HeldGame& game, Chance& chance, Findings& findings) : _game(game), _chance(chance), _findings(findings) {}

    // Call this once a frame. The touch rate changes every few seconds, and is very low if `areAtRest`.
    void Move(bool areAtRest);
    void LiftAll();
    // Call this when the system has cancelled the fingers' touches.
    void Forget() { _fingers = {}; }

private:
    struct Finger
    {
        bool isDown = false;
        bool isMouse = false;
        Platform::Vector2 at; // from 0 to 1, y downwards
        Platform::Vector2 to;
        int left = 0; // frames until the finger is lifted
        bool isKept = false;
        int again = 0; // frames until the finger taps the same place again
    };
    struct Goal
    {
        Platform::Vector2 at;
        std::string name;
    };

    void Begin(int index);
    void Go(int index);
    void Send(int index, bool isMoving = false) const;
    std::optional<Goal> FindGoal();
    std::optional<Platform::Vector2> AnyPlace();
    Platform::Vector2 Anywhere();

    HeldGame& _game;
    Chance& _chance;
    Findings& _findings;
    std::array<Finger, 6> _fingers;
    std::map<std::string, int> _touches; // number of touches, by screen and object
    int _mood = 0;                       // frames until the fingers get busier or calmer
    int _pause = 0;                      // frames between two touches, on average
    int _most = 1;                       // the largest number of fingers at the same time
};

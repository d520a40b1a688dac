#pragma once

#include "app/Thumb.h"
#include "services/local/BackendContent.h"
#include "tools/hands/Chance.h"
#include "tools/hands/FickleFriend.h"
#include "tools/hands/Fingers.h"
#include "tools/hands/HeldGame.h"
#include "tools/hands/Troubles.h"

#include <filesystem>

struct HandsOptions
{
    int seed = 1;
    double minutes = 15; // how long to play
    std::optional<ZUB::ServerAddress> server;
    std::string pictureFolder; // gets a screenshot of each problem
};

// Plays the whole game at random, closes and kills it now and then, and checks that it survives.
class Hands
{
public:
    Hands(HandsOptions options, Findings& findings);
    ~Hands();
    Hands(const Hands&) = delete;
    Hands& operator=(const Hands&) = delete;

    void Play();

private:
    // The seed decides which kinds of faults are injected.
    bool HasDeviceTroubles() const { return _options.seed % 6 != 0; }
    bool HasBackendTroubles() const { return _options.seed % 6 == 2 || _options.seed % 6 == 4; }
    bool HasMessages() const { return _options.seed % 6 >= 3; }
    bool HasFriend() const { return _options.seed % 6 == 5 && !_game.IsOnline(); }

    void Open();
    bool WaitForHome();
    void PlayFrame();
    void Fight();
    void PressKeys();
    void UpgradeCards();
    void LookForStandstill();
    void CloseGame();
    void KillGame();
    void Mend();
    void Step(double seconds = k_frame);

    const HandsOptions _options;
    Findings& _findings;
    Chance _chance;
    const ZUB::BackendContent _content = ZUB::LoadBackendContent("content/backend");
    const std::filesystem::path _folder;
    std::filesystem::path _data; // the game's data folder, in _folder
    HeldGame _game;
    Fingers _fingers{_game, _chance, _findings};
    DeviceTroubles _deviceTroubles{_game, _fingers, _chance, _findings};
    std::optional<FickleFriend> _friend;
    std::optional<ZUB::Thumb> _thumb;
    bool _wasFighting = false;
    long _lastAnswer = 0; // the last frame in which anything could be pressed
    int _problems = 0;    // number of problems that have a screenshot
};

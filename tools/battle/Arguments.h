#pragma once

#include "platform/net/PoorNetwork.h"
#include "views/battle/arena/ArenaLook.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace CLI
{
class App;
}

struct PlayerArguments
{
    std::string who = "ai"; // or "idle", "normal", "dash", "guard", or a file of inputs
    int trophies = 1000;
    int level = 0;
    std::optional<std::string> moveSet;           // if empty, random
    std::optional<std::vector<std::string>> deck; // if empty, random
    std::string recordFile;
    std::string fighter; // the avatar, if the battle is shown
};

struct OnlineArguments
{
    std::string server; // HOST[:PORT]; empty for a battle on this machine
    std::string device = "default";
    std::string dataFolder; // the app's data folder
    Platform::NetworkQuality network;
};

struct Arguments
{
    // For online battles, only the first entry is used.
    std::array<PlayerArguments, 2> players{
        PlayerArguments{.fighter = "DefaultAvatar4"}, PlayerArguments{.fighter = "DefaultAvatar3"}};
    OnlineArguments online;
    int seed = 1;
    int timeLimit = 180; // seconds
    int health = 3000;   // at level 0
    int mispredictedTicks = 0;
    int balanceBattles = 0; // 0 for a single battle
    bool isQuiet = false;
    bool isRealTime = false;
    bool isShown = false;
    std::string pictureFolder;
    ZUB::ArenaLook arena;
    int firstPicture = 0; // in ticks, like the next two fields
    int lastPicture = 1000000;
    int pictureInterval = 30;
    bool isOfSupers = false; // pictures of supers and of the end only
};

void AddOptions(CLI::App& app, Arguments& arguments);

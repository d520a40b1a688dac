#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

// What the caller did wrong, in one line.
class UsageError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

struct PlayerArguments
{
    std::string who = "ai"; // or "idle", or a file of inputs
    int trophies = 1000;
    int level = 0;
    std::optional<std::string> moveSet; // by chance where it isn't given, like the deck
    std::optional<std::vector<std::string>> deck;
    std::string recordFile;
};

struct Arguments
{
    std::array<PlayerArguments, 2> players;
    int seed = 1;
    int timeLimit = 180; // seconds
    int health = 3000;   // at level 0
    int mispredictedTicks = 0;
    bool isQuiet = false;
    bool isRealTime = false;
    bool isShown = false;
    std::string pictureFolder;
    int firstPicture = 0; // ticks
    int lastPicture = 1000000;
    int pictureInterval = 30;
    bool wantsHelp = false;
};

extern const char* const k_help;

// Throws UsageError.
Arguments ParseArguments(const std::vector<std::string>& arguments);

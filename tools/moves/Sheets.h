#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

struct Options
{
    std::vector<std::string> names; // prefixes of the wanted names; empty for all
    std::string fighter = "Ember";
    std::string other = "Anvil";
    std::string pose = "Guard";
    std::string moveSet;      // empty for the first set that has the move
    bool isInEachSet = false; // shows a move in every set that has it
    bool isNear = false;
    int scale = 1; // multiplies the pictures' width and height

    bool Wants(std::string_view name) const
    {
        return names.empty() ||
               std::ranges::any_of(names, [&](const std::string& wanted) { return name.starts_with(wanted); });
    }
};

// Each of these functions writes pictures into a folder.
void ShowMoves(const Options& options, const std::string& folder);
void ShowFaults(const Options& options, const std::string& folder); // also lists the faults
void ShowStrips(const Options& options, const std::string& folder);
void ShowPoses(const Options& options, const std::string& folder);
void ShowModels(const Options& options, const std::string& folder);
void MakePortraits(const Options& options, const std::string& folder);
void MakeCardPictures(const Options& options, const std::string& folder);
void MakeDuel(const std::string& path);
void MakePosters(const Options& options, const std::string& folder);
void ShowAvatars(const Options& options, const std::string& folder);

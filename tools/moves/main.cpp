// Contact sheets of fighters' moves, as the simulation plays them: ./run moves [NAME…] [--help]
#include "platform/commands/Program.h"
#include "tools/moves/Sheets.h"

#include <CLI/CLI.hpp>
#include <cstdlib>

int main(int argc, char** argv)
{
    CLI::App app(
        "Writes a sheet for each move and each reaction into build/moves: its moments from the side.", "./run moves");
    Options options;
    bool wantsFaults = false;
    bool wantsStrips = false;
    bool wantsPoses = false;
    bool wantsModels = false;
    bool wantsPortraits = false;
    bool wantsAvatars = false;
    bool wantsCards = false;
    app.add_option(
        "names", options.names,
        "What the moves' names begin with: a card (AxeKick), a move set's word (Default), a reaction (Stagger)");
    app.add_flag("--faults", wantsFaults, "Instead, measures the moves, and lists what is wrong with them");
    app.add_flag("--strips", wantsStrips, "Instead, the clips alone, tick by tick");
    app.add_flag("--poses", wantsPoses, "Instead, the poses that carry the clips");
    app.add_flag("--models", wantsModels, "Instead, the fighters and their things from near");
    app.add_flag(
        "--portraits", wantsPortraits,
        "Instead, the fighters for the game's menus, into content/portraits and posters");
    app.add_flag(
        "--cards", wantsCards,
        "Instead, the cards' pictures and the poster's, into content/textures; says which cards changed");
    app.add_flag("--avatars", wantsAvatars, "Instead, some of the fighters that players can make up");
    app.add_option("--fighter", options.fighter, "Who plays")->capture_default_str();
    app.add_option("--against", options.other, "Who is struck")->capture_default_str();
    app.add_option("--set", options.moveSet, "The move set of the fighter who plays, for cards and reactions");
    app.add_option("--pose", options.pose, "Of the models")->capture_default_str();
    app.add_option(
           "--scale", options.scale, "How much larger the pictures are, except avatars and what goes into the game")
        ->check(CLI::Range(1, 4));
    app.add_flag("--near", options.isNear, "Moves begin where both nearly touch, not as far away as they reach");
    return Platform::RunProgram(app, argc, argv, [&] {
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        if (wantsPortraits)
        {
            MakePortraits(options, "content/portraits");
            MakePosters(options, "content/posters");
            return;
        }
        if (wantsCards)
        {
            MakeCardPictures(options, "content/textures/cards");
            if (options.Wants("Duel"))
                MakeDuel("content/textures/Duel.png");
            return;
        }
        options.isInEachSet = wantsFaults && options.moveSet.empty();
        const auto show = wantsFaults    ? ShowFaults
                          : wantsStrips  ? ShowStrips
                          : wantsPoses   ? ShowPoses
                          : wantsModels  ? ShowModels
                          : wantsAvatars ? ShowAvatars
                                         : ShowMoves;
        show(options, "build/moves");
    });
}

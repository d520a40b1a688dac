#include "fighters/Performances.h"

namespace Art
{
namespace
{

struct Cue
{
    float tick = 0;
    std::string_view pose;
    Way way = Way::Even;
    float depth = 0; // as for Deeper
};

Choreography Play(std::initializer_list<Cue> cues, bool isLooping = false)
{
    Choreography moves{{}, isLooping};
    for (const Cue& cue : cues)
        moves.Add(cue.tick, Deeper(FindPose(cue.pose), cue.depth), cue.way);
    return moves;
}

// Breathes, then can't wait any longer and hits the air.
Choreography AtHome()
{
    return Play(
        {{0, "StandProud"},
         {45, "StandProudDeep"},
         {90, "StandProud"},
         {135, "StandProudDeep"},
         {180, "StandProud"},
         {225, "StandProudDeep"},
         {262, "StandProud"},
         {276, "Guard", Way::Arrive},
         {290, "JabWind", Way::Arrive},
         {294, "Jab", Way::Strike},
         {299, "Jab"},
         {306, "CrossWind", Way::Arrive},
         {311, "Cross", Way::Strike},
         {320, "Cross"},
         {332, "Guard"},
         {346, "Guard"},
         {375, "StandProud"}},
        true);
}

Choreography Wave()
{
    return Play(
        {{0, "StandProud"},
         {16, "Wave", Way::Spring},
         {26, "WaveOut"},
         {36, "Wave"},
         {46, "WaveOut"},
         {56, "Wave"},
         {80, "StandProud"},
         {120, "StandProudDeep"},
         {160, "StandProud"}},
        true);
}

Choreography Cheer()
{
    return Play(
        {{0, "StandProud"},
         {10, "UppercutWind", Way::Arrive},
         {18, "Cheer", Way::Spring},
         {50, "Cheer", Way::Even, 0.5F},
         {80, "Cheer"},
         {104, "StandProud"},
         {150, "StandProudDeep"},
         {190, "StandProud"}},
        true);
}

// Jumps for joy, and has a fist for whoever watches.
Choreography Win()
{
    return Play(
        {{0, "Guard"},
         {12, "UppercutWind", Way::Arrive},
         {16, "UppercutWind", Way::Even, 2},
         {26, "Leap", Way::Arrive},
         {32, "Leap", Way::Even, 1},
         {40, "Landed", Way::Strike},
         {45, "Landed", Way::Arrive, 2},
         {58, "Cheer", Way::Spring},
         {76, "Cheer", Way::Even, 0.7F},
         {84, "CrossWind", Way::Arrive},
         {89, "CrossWind", Way::Even, 2},
         {92, "Cross", Way::Strike},
         {96, "Cross", Way::Arrive, -1.5F},
         {170, "Cross"}});
}

// A leg to the sky, and an arrow after it.
Choreography CraneWin()
{
    return Play(
        {{0, "Crane"},
         {12, "RoundhouseWind", Way::Arrive},
         {18, "AxeUp", Way::Strike},
         {38, "AxeUp", Way::Even, 0.6F},
         {48, "KickWind", Way::Arrive},
         {60, "DrawHigh", Way::Arrive},
         {82, "DrawHigh", Way::Even, 2},
         {84, "LooseHigh", Way::Strike},
         {104, "LooseHigh", Way::Even, 0.6F},
         {124, "CraneUp", Way::Arrive},
         {170, "Crane"}});
}

// Prowls round the fallen, and roars.
Choreography TigerWin()
{
    return Play(
        {{0, "Tiger"},
         {16, "TigerOver", Way::Arrive},
         {34, "~Tiger"},
         {50, "Landed", Way::Arrive, 2},
         {62, "Roar", Way::Spring},
         {70, "Roar", Way::Even, -0.8F},
         {78, "Roar"},
         {86, "Roar", Way::Even, -0.8F},
         {116, "Roar", Way::Even, 0.6F},
         {140, "Tiger", Way::Arrive},
         {170, "TigerOver"}});
}

// Swings the blade into the floor, and leans on it.
Choreography BullWin()
{
    return Play(
        {{0, "Bull"},
         {18, "CleaveWind", Way::Arrive},
         {30, "CleaveWind", Way::Even, -1},
         {38, "Planted", Way::Strike, 2},
         {46, "Planted", Way::Arrive},
         {86, "Planted", Way::Even, 0.7F},
         {96, "PlantedUp", Way::Arrive},
         {126, "PlantedUp", Way::Even, 0.6F},
         {170, "PlantedUp"}});
}

// Two cuts through the air, a salute, and a bow.
Choreography FencerWin()
{
    return Play(
        {{0, "Fencer"},
         {10, "CutWind", Way::Arrive},
         {16, "CutAfter", Way::Swing},
         {24, "BackhandWind", Way::Arrive},
         {30, "BackhandAfter", Way::Swing},
         {46, "BladeSalute", Way::Arrive},
         {74, "BladeSalute", Way::Even, 0.5F},
         {88, "Bow", Way::Arrive},
         {112, "Bow", Way::Even, 0.8F},
         {130, "BladeSalute", Way::Arrive},
         {170, "BladeSalute", Way::Even, 0.5F}});
}

// The knees give way.
Choreography Lose()
{
    return Play(
        {{0, "Guard"},
         {14, "Dazed"},
         {26, "Kneel", Way::Strike},
         {30, "Kneel", Way::Arrive, 2},
         {40, "Kneel"},
         {90, "Kneel", Way::Even, 1},
         {140, "Kneel"}});
}

} // namespace

std::vector<std::pair<std::string, Choreography>> AllPerformances()
{
    return {
        {"HomeBattler", AtHome()},
        {"AvatarCreator", Sway({{0, "StandProud"}, {50, "StandProudDeep"}, {100, "StandProud"}})},
        {"Wave", Wave()},
        {"Cheer", Cheer()},
        {"Win", Win()},
        {"CraneWin", CraneWin()},
        {"TigerWin", TigerWin()},
        {"GreatswordWin", BullWin()},
        {"DuellistWin", FencerWin()},
        {"Lose", Lose()}};
}

} // namespace Art

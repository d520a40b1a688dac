#include "fighters/Performances.h"

namespace Art
{
namespace
{

struct Cue
{
    float tick = 0;
    std::string_view pose;
    Easing way = Easing::Even;
    float depth = 0; // the `amount` passed to Deeper
};

Choreography Play(std::initializer_list<Cue> cues, bool isLooping = false)
{
    Choreography moves{{}, isLooping};
    for (const Cue& cue : cues)
        moves.Add(cue.tick, Deeper(FindPose(cue.pose), cue.depth), cue.way);
    return moves;
}

// Breathes calmly, then gets impatient and shadow-boxes.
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
         {276, "Guard", Easing::Arrive},
         {290, "JabWind", Easing::Arrive},
         {294, "Jab", Easing::Strike},
         {299, "Jab"},
         {306, "CrossWind", Easing::Arrive},
         {311, "Cross", Easing::Strike},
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
         {16, "Wave", Easing::Spring},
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
         {10, "UppercutWind", Easing::Arrive},
         {18, "Cheer", Easing::Spring},
         {50, "Cheer", Easing::Even, 0.5F},
         {80, "Cheer"},
         {104, "StandProud"},
         {150, "StandProudDeep"},
         {190, "StandProud"}},
        true);
}

// Jumps for joy, and punches towards the camera.
Choreography Win()
{
    return Play(
        {{0, "Guard"},
         {12, "UppercutWind", Easing::Arrive},
         {16, "UppercutWind", Easing::Even, 2},
         {26, "Leap", Easing::Arrive},
         {32, "Leap", Easing::Even, 1},
         {40, "Landed", Easing::Strike},
         {45, "Landed", Easing::Arrive, 2},
         {58, "Cheer", Easing::Spring},
         {76, "Cheer", Easing::Even, 0.7F},
         {84, "CrossWind", Easing::Arrive},
         {89, "CrossWind", Easing::Even, 2},
         {92, "Cross", Easing::Strike},
         {96, "Cross", Easing::Arrive, -1.5F},
         {170, "Cross"}});
}

// Kicks straight up, and shoots an arrow into the sky.
Choreography CraneWin()
{
    return Play(
        {{0, "Crane"},
         {12, "RoundhouseWind", Easing::Arrive},
         {18, "AxeUp", Easing::Strike},
         {38, "AxeUp", Easing::Even, 0.6F},
         {48, "KickWind", Easing::Arrive},
         {60, "DrawHigh", Easing::Arrive},
         {82, "DrawHigh", Easing::Even, 2},
         {84, "LooseHigh", Easing::Strike},
         {104, "LooseHigh", Easing::Even, 0.6F},
         {124, "CraneUp", Easing::Arrive},
         {170, "Crane"}});
}

// Prowls around the defeated opponent, and roars.
Choreography TigerWin()
{
    return Play(
        {{0, "Tiger"},
         {16, "TigerOver", Easing::Arrive},
         {34, "~Tiger"},
         {50, "Landed", Easing::Arrive, 2},
         {62, "Roar", Easing::Spring},
         {70, "Roar", Easing::Even, -0.8F},
         {78, "Roar"},
         {86, "Roar", Easing::Even, -0.8F},
         {116, "Roar", Easing::Even, 0.6F},
         {140, "Tiger", Easing::Arrive},
         {170, "TigerOver"}});
}

// Swings the blade into the floor, and leans on it.
Choreography BullWin()
{
    return Play(
        {{0, "Bull"},
         {18, "CleaveWind", Easing::Arrive},
         {30, "CleaveWind", Easing::Even, -1},
         {38, "Planted", Easing::Strike, 2},
         {46, "Planted", Easing::Arrive},
         {86, "Planted", Easing::Even, 0.7F},
         {96, "PlantedUp", Easing::Arrive},
         {126, "PlantedUp", Easing::Even, 0.6F},
         {170, "PlantedUp"}});
}

// Two cuts through the air, a salute, and a bow.
Choreography FencerWin()
{
    return Play(
        {{0, "Fencer"},
         {10, "CutWind", Easing::Arrive},
         {16, "CutAfter", Easing::Swing},
         {24, "BackhandWind", Easing::Arrive},
         {30, "BackhandAfter", Easing::Swing},
         {46, "BladeSalute", Easing::Arrive},
         {74, "BladeSalute", Easing::Even, 0.5F},
         {88, "Bow", Easing::Arrive},
         {112, "Bow", Easing::Even, 0.8F},
         {130, "BladeSalute", Easing::Arrive},
         {170, "BladeSalute", Easing::Even, 0.5F}});
}

// Falls to his knees.
Choreography Lose()
{
    return Play(
        {{0, "Guard"},
         {14, "Dazed"},
         {26, "Kneel", Easing::Strike},
         {30, "Kneel", Easing::Arrive, 2},
         {40, "Kneel"},
         {90, "Kneel", Easing::Even, 1},
         {140, "Kneel"}});
}

// Gets his breath back, and shakes his head over the defeat.
Choreography Beaten()
{
    return Play(
        {{0, "Beaten"},
         {20, "BeatenBreath", Easing::Arrive},
         {46, "Beaten"},
         {66, "BeatenBreath", Easing::Arrive},
         {92, "Beaten"},
         {112, "BeatenBreath", Easing::Arrive},
         {140, "BeatenAside"},
         {158, "Beaten"},
         {176, "BeatenAside", Easing::Even, 0.5F},
         {200, "Beaten"}},
        true);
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
        {"Lose", Lose()},
        {"Beaten", Beaten()}};
}

} // namespace Art

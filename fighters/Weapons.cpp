#include "fighters/Weapons.h"

#include "fighters/Pose.h"

#include <algorithm>
#include <iterator>

namespace Art
{
namespace
{

constexpr Armed k_weapons[] = {
    {"Greatsword", "Greatsword"},
    {"DuellistEnter", "Sword"},
    {"DuellistSlash", "Sword"},
    {"DuellistPommel", "Sword", "RightPalm", 0},
    {"DuellistRisingCut", "Sword"},
    {"Thrust", "Sword", "RightPalm", 1},
    {"JumpSlash", "Sword"},
    {"UppercutSlash", "Sword"},
    {"ShieldBash", "Shield", "LeftPalm", 0},
    {"ArcherAimedShot", "Bow", "LeftPalm"},
    {"ArcherQuickShot", "Bow", "LeftPalm"},
    {"BackstepShot", "Bow", "LeftPalm"},
    {"SpreadShot", "Bow", "LeftPalm"},
    {"VolleyShot", "Bow", "LeftPalm"},
};

constexpr Style k_styles[] = {
    {"Stand", "Win", ""},
    {"CraneStand", "CraneWin", "Bow"},
    {"TigerStand", "TigerWin", ""},
    {"BullStand", "GreatswordWin", "Greatsword"},
    {"FencerStand", "DuellistWin", "Sword"},
};

} // namespace

const Armed* WeaponOf(std::string_view state)
{
    const auto* found =
        std::ranges::find_if(k_weapons, [&](const Armed& armed) { return state.starts_with(armed.state); });
    return found == std::end(k_weapons) ? nullptr : found;
}

std::span<const Style> AllStyles() { return k_styles; }

Held HeldBy(std::string_view weapon)
{
    if (weapon == "Orb") // points around the orb, which lies in the palm
        return {"RightPalm", {{0.04F, -0.4F, 0}, {0.04F, -0.17F, 0.24F}, {0.04F, -0.17F, -0.24F}}, 0.25F};
    if (weapon == "Bow")
        return {"LeftPalm", {{0, 0, 0.66F}, {0, 0, -0.66F}}};
    if (weapon == "Sword")
        return {"RightPalm", {Unit(k_blade) * 0.98F, Unit(k_blade) * -0.14F}};
    if (weapon == "Greatsword")
        return {"RightPalm", {Unit(k_blade) * 1.36F, Unit(k_blade) * -0.26F}};
    return {};
}

} // namespace Art

#include "fighters/Recipes.h"

#include "fighters/Cameras.h"
#include "fighters/CardMoves.h"
#include "fighters/Contact.h"
#include "fighters/MoveEffects.h"
#include "fighters/Reactions.h"
#include "fighters/RecipeText.h"
#include "fighters/Shots.h"
#include "fighters/VictoryCameras.h"
#include "fighters/Weapons.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace Art
{

using namespace Platform;

namespace
{

using Json = nlohmann::ordered_json;

// What the views show in a state, besides its clip.
struct Move
{
    const Timing& timing;
    const Armed* armed;
    const Shot* shot;
    bool isBlow; // a melee attack
    bool isShot; // a ranged attack
    Limb limb;   // the limb that strikes; none for attacks with a weapon
};

Move MoveOf(const Timing& timing, const FigureClip& clip, const Skeleton& body)
{
    const Armed* armed = WeaponOf(timing.id);
    const Shot* shot = ShotOf(timing.id);
    const bool isShot = shot || timing.kind.find("Spawner") != std::string::npos;
    const bool isBlow = timing.blow > 0 && !isShot;
    return {timing, armed,  shot,
            isBlow, isShot, isBlow && !armed ? StrikingLimb(Moment(clip, body, timing.blow)) : Limb()};
}

bool IsSudden(const Timing& timing) { return timing.kind.ends_with("HitState") || timing.kind == "KnockdownState"; }

Json Header(const Timing& timing, const NamedClip& clip)
{
    Json recipe{{"class", "PoseBuilderData"}};
    if (clip.isLooping)
    {
        recipe["duration"] = clip.clip->Moments() - 1;
        recipe["isLooping"] = true;
    }
    // The hit pause freezes a reaction on its first tick, which has to show the hit without any blending.
    if (!IsSudden(timing))
        recipe["blendingTicks"] = clip.isLooping ? 8 : 3;
    const auto style = std::ranges::find(AllStyles(), clip.name, &Style::stance);
    if (style == AllStyles().end())
        return recipe;
    recipe["victory"] = style->victory;
    if (!style->weapon.empty())
        recipe["weapon"] = style->weapon;
    return recipe;
}

// The foot that is lower when the clip starts.
const char* LowerFoot(const Moment& start)
{
    return start.PlaceOf(Joint::RightFoot).y + 0.06F < start.PlaceOf(Joint::LeftFoot).y ? "RightFoot" : "LeftFoot";
}

Json Fighter(const Move& move, const NamedClip& clip, const Skeleton& body)
{
    const Timing& timing = move.timing;
    Json fighter{{"class", "BattlerStep"}, {"battlerViewData", "Battler0"}, {"clip", clip.name}};
    if (timing.kind == "VariableStunHitState")
    {
        fighter["lightClip"] = clip.name + "Light";
        fighter["heavyClip"] = clip.name + "Heavy";
    }
    if (NeedsRangedClip(timing))
        fighter["farClip"] = clip.name + "Far";
    if (timing.kind == "IdleState" || timing.kind == "GuardState")
        fighter["ikGroundTransforms"] = Json::array({{{"transform", LowerFoot(Moment(*clip.clip, body, 0))}}});
    if (move.limb.name)
        AimLimb(fighter, move.limb, timing);
    if (move.isBlow)
        KeepRoom(fighter, Moment(*clip.clip, body, timing.blow), timing, move.armed && move.armed->trail > 0);
    const bool isHelpless = IsSudden(timing) || timing.kind == "GetUpState" || timing.kind == "CinematicStunState";
    if (!isHelpless && !timing.id.empty())
        fighter["ikLookAtTransforms"] = Json::array({{{"weightCurve", 0.7}}});
    return fighter;
}

// Adds a trail to the limb that strikes, like that of a blade.
void AddSwoosh(Json& steps, const Move& move)
{
    const int blow = move.timing.blow;
    if (move.limb.name)
        steps.push_back(
            {{"class", "WeaponStep"},
             {"weaponBuilderData", std::string_view(move.limb.name).ends_with("Foot") ? "KickSwoosh" : "FistSwoosh"},
             {"intervals", Json::array({{std::max(blow - 4, 0), 10}})},
             {"trailIntervals", Json::array({{std::max(blow - 3, 0), 6}})},
             {"parentAndPoseSource", {{"elementData", "Battler0"}, {"transformTag", move.limb.name}}}});
}

// A fighter with a weapon of his own keeps it from the entrance to the victory.
void AddOwnWeapon(Json& steps, std::string_view state, const Armed* armed)
{
    Json step{{"class", "OwnWeaponStep"}, {"keepAttached", true}};
    if (IsOfCard(state)) // a card brings its own weapon, or needs both hands free
        step["emptyHands"] = {"RightPalm", "LeftPalm"};
    else if (armed && armed->weapon == "Bow") // a bow needs both hands
        step["emptyHands"] = {"RightPalm"};
    if (armed && armed->weapon != "Shield")
        step["usedHand"] = armed->hand;
    steps.push_back(std::move(step));
}

// The weapon that the move itself needs.
void AddWeapon(Json& steps, const Move& move)
{
    const Armed* armed = move.armed;
    if (!armed)
        return;
    Json step{{"class", "WeaponStep"}, {"weaponBuilderData", armed->weapon}, {"keepAttached", true}};
    if (armed->weapon != "Shield")
        step["prefersOwn"] = true;
    if (move.isBlow && armed->trail > 0)
        step["trailIntervals"] = Json::array({{std::max(move.timing.blow - armed->trail, 0), 5 + armed->trail}});
    step["parentAndPoseSource"] = {{"elementData", "Battler0"}, {"transformTag", armed->hand}};
    steps.push_back(std::move(step));
}

Attack AttackOf(const Move& move)
{
    if (move.isShot)
        return move.armed ? Attack::Bow : Attack::Energy;
    return move.armed && move.armed->trail > 0 ? Attack::Blade : Attack::Limb;
}

Held HeldIn(const Move& move)
{
    if (move.armed)
        return HeldBy(move.armed->weapon);
    return move.shot && move.shot->isGathered ? HeldBy("Orb") : Held();
}

Json Recipe(const Timing& timing, const NamedClip& clip, const Skeleton& body)
{
    const Move move = MoveOf(timing, *clip.clip, body);
    Json recipe = Header(timing, clip);
    Json& steps = recipe["steps"] = Json::array({Fighter(move, clip, body)});
    AddSwoosh(steps, move);
    AddOwnWeapon(steps, timing.id.empty() ? clip.name : timing.id, move.armed);
    AddWeapon(steps, move);
    AddMoveEffects(steps, timing, AttackOf(move), *clip.clip, body);
    AddCameras(steps, timing, clip, body, HeldIn(move));
    AddShots(steps, timing);
    if (move.armed && move.armed->weapon == "Bow" && timing.blow > 0)
        AddNockedArrow(steps, timing, *clip.clip, body);
    if (const auto style = std::ranges::find(AllStyles(), clip.name, &Style::victory); style != AllStyles().end())
        AddVictoryCameras(steps, clip, body, HeldBy(style->weapon));
    return recipe;
}

} // namespace

std::vector<std::pair<std::string, std::string>>
MakeRecipes(const std::vector<Timing>& timings, const std::vector<NamedClip>& clips, const Skeleton& referenceBody)
{
    std::vector<std::pair<std::string, std::string>> recipes;
    for (const NamedClip& clip : clips)
    {
        if (clip.isVariant)
            continue;
        const auto timing = std::ranges::find(timings, clip.name, &Timing::id);
        const Json recipe = Recipe(timing == timings.end() ? Timing() : *timing, clip, referenceBody);
        recipes.push_back({clip.name, Print(recipe)});
    }
    return recipes;
}

} // namespace Art

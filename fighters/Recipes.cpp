#include "fighters/Recipes.h"

#include "fighters/Cameras.h"
#include "fighters/CardMoves.h"
#include "fighters/MoveEffects.h"
#include "fighters/Pose.h"
#include "fighters/Reactions.h"
#include "fighters/VictoryCameras.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Art
{

using namespace Platform;

namespace
{

using Json = nlohmann::ordered_json;

// What a move needs hands for.
struct Armed
{
    std::string_view state; // all whose names begin with it
    std::string_view weapon;
    std::string_view hand = "RightPalm";
    int trail = 3; // ticks before the blow at which it begins; 0 for none
};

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

const Armed* WeaponOf(std::string_view state)
{
    const auto* found =
        std::ranges::find_if(k_weapons, [&](const Armed& armed) { return state.starts_with(armed.state); });
    return found == std::end(k_weapons) ? nullptr : found;
}

// The ways to fight, by how their fighters stand.
struct Style
{
    std::string_view stance;
    std::string_view victory;
    std::string_view weapon; // through the whole battle
};

constexpr Style k_styles[] = {
    {"Stand", "Win", ""},
    {"CraneStand", "CraneWin", "Bow"},
    {"TigerStand", "TigerWin", ""},
    {"BullStand", "GreatswordWin", "Greatsword"},
    {"FencerStand", "DuellistWin", "Sword"},
};

// As an author would: on one line what fits there.
std::string Print(const Json& json, std::size_t indent = 0)
{
    constexpr std::size_t k_width = 110;
    if (!json.is_structured())
        return json.dump();
    const std::string_view brackets = json.is_array() ? "[]" : "{}";
    const auto join = [&](const std::string& start, const std::string& between, const std::string& end) {
        std::string text = brackets[0] + start;
        for (const auto& [key, value] : json.items())
            text += (text.size() > 1 + start.size() ? "," + between : "") +
                    (json.is_object() ? "\"" + key + "\": " : "") + Print(value, indent + 2);
        return text + end + brackets[1];
    };
    const std::string space = json.is_object() ? " " : "";
    std::string line = json.empty() ? std::string(brackets) : join(space, " ", space);
    if (indent > 0 && indent + line.size() < k_width && line.find('\n') == std::string::npos)
        return line;
    const std::string next = "\n" + std::string(indent + 2, ' ');
    return join(next, next, "\n" + std::string(indent, ' '));
}

double Rounded(float number) { return std::round(static_cast<double>(number) * 100) / 100; }

// Cards that hit from afar. In a super's cinematic nothing flies by itself: there, the recipe shows it.
struct Shot
{
    std::string_view card;
    std::string_view model;
    bool isGathered = false; // glows between the hands first
};

constexpr Shot k_shots[] = {
    {"EnergyBall", "OrbModel", true}, {"ChargeShot", "BeamModel", true}, {"BackstepShot", "ArrowModel"},
    {"SpreadShot", "ArrowModel"},     {"VolleyShot", "ArrowModel"},
};

const Shot* ShotOf(std::string_view state)
{
    const auto* shot = std::ranges::find_if(k_shots, [&](const Shot& known) { return state.starts_with(known.card); });
    return shot == std::end(k_shots) ? nullptr : shot;
}

// When what a tick hits leaves the fighter: in a cinematic, it has to fly there first.
int LeavingTick(const Timing& timing, int hit) { return timing.kind.starts_with("Cinematic") ? hit - 5 : hit; }

void AddShots(const Timing& timing, Json& steps)
{
    const Shot* shot = ShotOf(timing.id);
    if (!shot)
        return;
    if (shot->isGathered)
        steps.push_back(
            {{"class", "StaticElementStep"},
             {"elementData", "OrbModel"},
             {"elementSuffix", "Gathered"},
             {"intervals", Json::array({{4, timing.blow > 0 ? LeavingTick(timing, timing.blow) - 3 : 0}})},
             {"parentAndPoseSource",
              {{"elementData", "Battler0"},
               {"transformTag", "RightPalm"},
               {"pose", {{"position", {0.04, -0.17, 0}}}},
               {"rotationRelativeToPoseSource", true},
               {"rotationPoseSource", "Self"}}}}); // its tail flies off behind him, not before his face
    if (!timing.kind.starts_with("Cinematic") || timing.blow == 0)
        return;
    std::vector<int> hits = timing.taps;
    hits.push_back(timing.blow);
    for (const int hit : hits)
        for (const int ticks : {4, 3, 2, 1}) // before it
            steps.push_back(
                {{"class", "StaticElementStep"},
                 {"elementData", shot->model},
                 {"intervals", Json::array({{std::max(hit - ticks, 0), 1}})},
                 {"parentAndPoseSource",
                  {{"poseSource", "Target"},
                   {"pose", {{"position", {0, 1.3, 0.2 + 0.6 * ticks}}}},
                   {"rotationRelativeToPoseSource", true},
                   {"rotationPoseSource", "Self"}}}});
}

// The arrow lies between both hands while the bow is drawn.
void AddNockedArrow(const Timing& timing, const FigureClip& clip, const Skeleton& body, Json& steps)
{
    constexpr int k_reach = 5; // ticks to take the next one
    const int last = LeavingTick(timing, timing.blow);
    Posture posture(body.Size());
    clip.Sample(body, static_cast<float>(last - 4) / 60, posture);
    const Vector3 way = Unit(
        ToFigure(body, posture, body.Find(Joint::LeftHand)).origin -
        ToFigure(body, posture, body.Find(Joint::RightHand)).origin);
    constexpr float k_degrees = 180 / std::numbers::pi_v<float>;

    std::vector<int> hits = timing.taps;
    hits.push_back(timing.blow);
    Json intervals = Json::array();
    int start = 3;
    for (const int hit : hits)
    {
        const int leaving = LeavingTick(timing, hit);
        if (leaving > start)
            intervals.push_back({start, leaving - start});
        start = leaving + k_reach;
    }
    steps.push_back(
        {{"class", "StaticElementStep"},
         {"elementData", "NockedArrowModel"},
         {"intervals", std::move(intervals)},
         {"parentAndPoseSource",
          {{"elementData", "Battler0"},
           {"transformTag", "RightPalm"},
           {"pose",
            {{"degrees", {Rounded(-std::asin(way.y) * k_degrees), Rounded(std::atan2(way.x, way.z) * k_degrees), 0}}}},
           {"rotationRelativeToPoseSource", true},
           {"rotationPoseSource", "Self"}}}});
}

// Whoever has a weapon of his own keeps it from the entrance to the victory.
void AddOwnWeapon(Json& steps, std::string_view state, const Armed* armed)
{
    Json step{{"class", "OwnWeaponStep"}, {"keepAttached", true}};
    if (IsOfCard(state)) // hands hold what the card needs, and nothing that could get in its way
        step["emptyHands"] = {"RightPalm", "LeftPalm"};
    else if (armed && armed->weapon == "Bow") // which takes the other hand, too
        step["emptyHands"] = {"RightPalm"};
    if (armed && armed->weapon != "Shield")
        step["usedHand"] = armed->hand;
    steps.push_back(std::move(step));
}

double Seconds(int tick) { return std::round(tick / 60.0 * 1000) / 1000; }

// The hand or foot that is farthest ahead at the blow, unless knee or elbow are what strikes.
struct Limb
{
    const char* name = nullptr;
    Vector3 place;
};
Limb StrikingLimb(const FigureClip& clip, const Skeleton& body, int tick)
{
    Posture posture(body.Size());
    clip.Sample(body, static_cast<float>(tick) / 60, posture);
    std::vector<Matrix> bones(body.Size());
    ToFigure(body, posture, bones);
    const auto place = [&](Joint joint) { return bones[static_cast<std::size_t>(body.Find(joint))].origin; };
    Limb limb;
    for (const auto& [joint, middle, name] :
         {std::tuple(Joint::LeftHand, Joint::LeftForearm, "LeftHand"),
          {Joint::RightHand, Joint::RightForearm, "RightHand"},
          {Joint::LeftFoot, Joint::LeftShin, "LeftFoot"},
          {Joint::RightFoot, Joint::RightShin, "RightFoot"}})
    {
        const Vector3 end = place(joint);
        if (end.z > std::max(limb.place.z, 0.6F) && end.z > place(middle).z + 0.1F && end.y > 0.25F)
            limb = {name, end};
    }
    return limb;
}

// From the hips to whoever is struck, at the blow.
float RoomOf(const FigureClip& clip, const Skeleton& body, int tick, bool hasBlade)
{
    Posture posture(body.Size());
    clip.Sample(body, static_cast<float>(tick) / 60, posture);
    std::vector<Matrix> bones(body.Size());
    ToFigure(body, posture, bones);
    const auto at = [&](Joint joint) { return bones[static_cast<std::size_t>(body.Find(joint))]; };
    constexpr float k_depth = 0.26F; // of a hand, and of half a chest
    float reach = 0;
    for (const Joint joint :
         {Joint::LeftHand, Joint::RightHand, Joint::LeftForearm, Joint::RightForearm, Joint::LeftShin, Joint::RightShin,
          Joint::LeftFoot, Joint::RightFoot})
        reach = std::max(reach, at(joint).origin.z + k_depth);
    if (hasBlade)
    {
        constexpr float k_length = 0.7F; // as far as it cuts
        const Matrix hand = at(Joint::RightHand);
        reach = std::max(reach, hand.origin.z + k_length * std::max((RotationOf(hand) * Unit(k_blade)).z, 0.7F));
    }
    return reach - at(Joint::Hips).origin.z;
}

// On which a fighter stands at first.
const char* LowerFoot(const FigureClip& clip, const Skeleton& body)
{
    Posture posture(body.Size());
    clip.Sample(body, 0, posture);
    std::vector<Matrix> bones(body.Size());
    ToFigure(body, posture, bones);
    const auto height = [&](Joint joint) { return bones[static_cast<std::size_t>(body.Find(joint))].origin.y; };
    return height(Joint::RightFoot) + 0.06F < height(Joint::LeftFoot) ? "RightFoot" : "LeftFoot";
}

Attack AttackOf(const Armed* armed, bool isShot)
{
    if (isShot)
        return armed ? Attack::Bow : Attack::Energy;
    return armed && armed->trail > 0 ? Attack::Blade : Attack::Limb;
}

Held HeldBy(std::string_view weapon)
{
    if (weapon == "Orb") // as it lies in the palm
        return {"RightPalm", {{0.04F, -0.4F, 0}, {0.04F, -0.17F, 0.24F}, {0.04F, -0.17F, -0.24F}}, 0.25F};
    if (weapon == "Bow")
        return {"LeftPalm", {{0, 0, 0.66F}, {0, 0, -0.66F}}};
    if (weapon == "Sword")
        return {"RightPalm", {Unit(k_blade) * 0.98F, Unit(k_blade) * -0.14F}};
    if (weapon == "Greatsword")
        return {"RightPalm", {Unit(k_blade) * 1.36F, Unit(k_blade) * -0.26F}};
    return {};
}

Json Recipe(const Timing& timing, const NamedClip& clip, const Skeleton& body)
{
    const bool isStruck = timing.kind.ends_with("HitState") || timing.kind == "KnockdownState" ||
                          timing.kind == "GetUpState" || timing.kind == "CinematicStunState";
    Json recipe{{"class", "PoseBuilderData"}};
    if (clip.isLooping)
    {
        recipe["duration"] = clip.clip->Moments() - 1;
        recipe["isLooping"] = true;
    }
    // A blow stands still on its first tick: whoever is struck has to show it at once.
    const bool isSudden = timing.kind.ends_with("HitState") || timing.kind == "KnockdownState";
    if (!isSudden)
        recipe["blendingTicks"] = clip.isLooping ? 8 : 3;

    if (const auto* style = std::ranges::find(k_styles, clip.name, &Style::stance); style != std::end(k_styles))
    {
        recipe["victory"] = style->victory;
        if (!style->weapon.empty())
            recipe["weapon"] = style->weapon;
    }

    Json fighter{{"class", "BattlerStep"}, {"battlerViewData", "Battler0"}, {"clip", clip.name}};
    if (timing.kind == "VariableStunHitState")
    {
        fighter["lightClip"] = clip.name + "Light";
        fighter["heavyClip"] = clip.name + "Heavy";
    }
    if (HidesFromAfar(timing))
        fighter["farClip"] = clip.name + "Far";
    if (timing.kind == "IdleState" || timing.kind == "GuardState")
        fighter["ikGroundTransforms"] = Json::array({{{"transform", LowerFoot(*clip.clip, body)}}});
    const Armed* armed = WeaponOf(timing.id);
    const Limb limb = timing.blow > 0 && !armed ? StrikingLimb(*clip.clip, body, timing.blow) : Limb();
    const bool isShot = timing.kind.find("Spawner") != std::string::npos || ShotOf(timing.id);
    if (limb.name && !isShot)
    {
        // The opponent looks at us, so his sides are ours mirrored. Fists land a little to the right: there, the
        // player's camera sees them.
        const double aside = Rounded(-limb.place.x - (std::string_view(limb.name).ends_with("Hand") ? 0.12F : 0)) + 0.0;
        const Json weight = Json::array(
            {{Seconds(std::max(timing.blow - 3, 0)), 0}, {Seconds(timing.blow), 1}, {Seconds(timing.blow + 7), 0}});
        fighter["ikTargetTransforms"] = Json::array(
            {{{"transform", limb.name},
              {"weightCurve", weight},
              {"target", {{"poseSource", "Target"}, {"pose", {{"position", {aside, Rounded(limb.place.y), 0.08}}}}}}}});
    }
    if (timing.blow > 0 && !isShot)
    {
        const WayBack back =
            IsOfCard(timing.id) ? WayBackOf(timing) : WayBack{timing.blow, std::max(timing.duration, timing.blow + 12)};
        Json weight = Json::array({{Seconds(std::max(timing.blow - 8, 0)), 0}, {Seconds(timing.blow), 1}});
        if (back.from > timing.blow)
            weight.push_back({Seconds(back.from), 1});
        weight.push_back({Seconds(back.by), 0});
        fighter["room"] = {
            {"distance", Rounded(RoomOf(*clip.clip, body, timing.blow, armed && armed->trail > 0))},
            {"weightCurve", std::move(weight)}};
    }
    if (!isStruck && !timing.id.empty())
        fighter["ikLookAtTransforms"] = Json::array({{{"weightCurve", 0.7}}});
    recipe["steps"] = Json::array({std::move(fighter)});

    // What limbs leave in the air, as blades do.
    if (limb.name && !isShot)
        recipe["steps"].push_back(
            {{"class", "WeaponStep"},
             {"weaponBuilderData", std::string_view(limb.name).ends_with("Foot") ? "KickSwoosh" : "FistSwoosh"},
             {"intervals", Json::array({{std::max(timing.blow - 4, 0), 10}})},
             {"trailIntervals", Json::array({{std::max(timing.blow - 3, 0), 6}})},
             {"parentAndPoseSource", {{"elementData", "Battler0"}, {"transformTag", limb.name}}}});
    AddOwnWeapon(recipe["steps"], timing.id.empty() ? clip.name : timing.id, armed);
    if (armed)
    {
        Json weapon{{"class", "WeaponStep"}, {"weaponBuilderData", armed->weapon}, {"keepAttached", true}};
        if (armed->weapon != "Shield")
            weapon["prefersOwn"] = true;
        if (timing.blow > 0 && !isShot && armed->trail > 0)
            weapon["trailIntervals"] = Json::array({{std::max(timing.blow - armed->trail, 0), 5 + armed->trail}});
        weapon["parentAndPoseSource"] = {{"elementData", "Battler0"}, {"transformTag", armed->hand}};
        recipe["steps"].push_back(std::move(weapon));
    }
    AddMoveEffects(recipe["steps"], timing, AttackOf(armed, isShot), *clip.clip, body);
    const Shot* shot = ShotOf(timing.id);
    AddCameras(
        recipe["steps"], timing, clip, body,
        HeldBy(
            armed                      ? armed->weapon
            : shot && shot->isGathered ? "Orb"
                                       : ""));
    AddShots(timing, recipe["steps"]);
    if (armed && armed->weapon == "Bow" && timing.blow > 0)
        AddNockedArrow(timing, *clip.clip, body, recipe["steps"]);
    if (const auto* style = std::ranges::find(k_styles, clip.name, &Style::victory); style != std::end(k_styles))
        AddVictoryCameras(recipe["steps"], clip, body, HeldBy(style->weapon));
    return recipe;
}

} // namespace

std::vector<std::pair<std::string, std::string>>
MakeRecipes(const std::vector<Timing>& timings, const std::vector<NamedClip>& clips, const Skeleton& usualBody)
{
    std::vector<std::pair<std::string, std::string>> recipes;
    for (const NamedClip& clip : clips)
    {
        if (clip.isVariant)
            continue;
        const auto timing = std::ranges::find(timings, clip.name, &Timing::id);
        const Json recipe = Recipe(timing == timings.end() ? Timing() : *timing, clip, usualBody);
        recipes.push_back({clip.name, Print(recipe) + "\n"});
    }
    return recipes;
}

} // namespace Art

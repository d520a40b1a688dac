#include "fighters/Contact.h"

#include "fighters/CardMoves.h"
#include "fighters/Pose.h"
#include "fighters/RecipeText.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <string_view>
#include <tuple>

namespace Art
{

using namespace Platform;

namespace
{

using Json = nlohmann::ordered_json;

// How far from the attacker's hips the victim has to be, so that the blow touches him without passing through.
float RoomOf(const Moment& blow, bool hasBlade)
{
    constexpr float k_depth = 0.26F; // metres: a hand, and half the victim's chest
    float reach = 0;
    for (const Joint joint :
         {Joint::LeftHand, Joint::RightHand, Joint::LeftForearm, Joint::RightForearm, Joint::LeftShin, Joint::RightShin,
          Joint::LeftFoot, Joint::RightFoot})
        reach = std::max(reach, blow.PlaceOf(joint).z + k_depth);
    if (hasBlade)
    {
        constexpr float k_length = 0.7F; // metres along the blade at which it hits
        const Matrix& hand = blow.BoneOf(Joint::RightHand);
        reach = std::max(reach, hand.origin.z + k_length * std::max((RotationOf(hand) * Unit(k_blade)).z, 0.7F));
    }
    return reach - blow.PlaceOf(Joint::Hips).z;
}

} // namespace

Limb StrikingLimb(const Moment& blow)
{
    Limb limb;
    for (const auto& [joint, middle, name] :
         {std::tuple(Joint::LeftHand, Joint::LeftForearm, "LeftHand"),
          {Joint::RightHand, Joint::RightForearm, "RightHand"},
          {Joint::LeftFoot, Joint::LeftShin, "LeftFoot"},
          {Joint::RightFoot, Joint::RightShin, "RightFoot"}})
    {
        const Vector3 end = blow.PlaceOf(joint);
        if (end.z > std::max(limb.place.z, 0.6F) && end.z > blow.PlaceOf(middle).z + 0.1F && end.y > 0.25F)
            limb = {name, end};
    }
    return limb;
}

void AimLimb(Json& fighter, const Limb& limb, const Timing& timing)
{
    // The opponent faces the attacker, so his sides are mirrored. Fists land a little to the right, where the player's
    // camera sees them.
    const double aside = Rounded(-limb.place.x - (std::string_view(limb.name).ends_with("Hand") ? 0.12F : 0)) + 0.0;
    const Json weight = Json::array(
        {{Seconds(std::max(timing.blow - 3, 0)), 0}, {Seconds(timing.blow), 1}, {Seconds(timing.blow + 7), 0}});
    fighter["ikTargetTransforms"] = Json::array(
        {{{"transform", limb.name},
          {"weightCurve", weight},
          {"target", {{"poseSource", "Target"}, {"pose", {{"position", {aside, Rounded(limb.place.y), 0.08}}}}}}}});
}

void KeepRoom(Json& fighter, const Moment& blow, const Timing& timing, bool hasBlade)
{
    const WayBack back = IsOfCard(timing.id) ? WayBackOf(timing) : WayBack{timing.blow, timing.End()};
    Json weight = Json::array({{Seconds(std::max(timing.blow - 8, 0)), 0}, {Seconds(timing.blow), 1}});
    if (back.from > timing.blow)
        weight.push_back({Seconds(back.from), 1});
    weight.push_back({Seconds(back.by), 0});
    fighter["room"] = {{"distance", Rounded(RoomOf(blow, hasBlade))}, {"weightCurve", std::move(weight)}};
}

} // namespace Art

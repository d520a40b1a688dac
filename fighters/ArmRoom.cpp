#include "fighters/ArmRoom.h"

#include "fighters/Capsule.h"

#include <algorithm>
#include <vector>

namespace Art
{

using namespace Platform;

namespace
{

struct Build
{
    float shoulder; // metres farther out than the reference body's
    float head;     // radius
    float chest;    // radius
    float belly;    // radius
};
constexpr Build k_builds[] = {
    {-0.06F, 0.16F, 0.07F, 0.1F}, {-0.04F, 0.165F, 0.12F, 0.12F}, {0.11F, 0.17F, 0.18F, 0.14F}};

struct Arm
{
    Joint upper;
    Joint forearm;
    Joint hand;
    float out;
};
constexpr Arm k_arms[] = {
    {Joint::LeftArm, Joint::LeftForearm, Joint::LeftHand, -1},
    {Joint::RightArm, Joint::RightForearm, Joint::RightHand, 1}};

// Capsules for the heads and trunks of all builds, aligned with the reference body at this arm's shoulder.
std::vector<Capsule> PartsBeside(const Arm& arm, const SolvedPose& bent, const PoseSolver& bender)
{
    const Vector3 brow = bender.PlaceOf(bent, Joint::LeftBrow); // brows rotate around the middle of the head
    const Vector3 neck = bender.PlaceOf(bent, Joint::Neck);
    const Vector3 chest = bender.PlaceOf(bent, Joint::Chest);
    const Vector3 spine = bender.PlaceOf(bent, Joint::Spine);
    std::vector<Capsule> parts;
    for (const Build& build : k_builds)
    {
        const Vector3 aside = bent.turns[Index(Joint::Chest)] * Vector3{-build.shoulder * arm.out, 0, 0};
        parts.push_back({brow + aside, {}, build.head});
        parts.push_back({chest + aside, neck - chest, build.chest});
        parts.push_back({spine + aside, chest - spine, build.belly});
    }
    return parts;
}

} // namespace

void GiveArmsRoom(SolvedPose& bent, const PoseSolver& bender)
{
    constexpr int k_tries = 6;
    for (const Arm& arm : k_arms)
    {
        const std::vector<Capsule> parts = PartsBeside(arm, bent, bender);
        const Vector3 shoulder = bender.PlaceOf(bent, arm.upper);
        for (int i = 0; i < k_tries; i++)
        {
            const Vector3 elbow = bender.PlaceOf(bent, arm.forearm);
            const Vector3 wrist = bender.PlaceOf(bent, arm.hand);
            Vector3 deepest;
            Vector3 where;
            for (const float share : {0.5F, 0.75F, 1.0F})
                for (const Capsule& part : parts)
                    if (const Vector3 out = part.WayOut(Mix(elbow, wrist, share)); Length(out) > Length(deepest))
                    {
                        deepest = out;
                        where = Mix(elbow, wrist, share) - shoulder;
                    }
            if (deepest == Vector3())
                break;
            const Quaternion turn = TurnBetween(where, where + deepest);
            for (const Joint joint : {arm.upper, arm.forearm})
                bent.turns[Index(joint)] = turn * bent.turns[Index(joint)];
        }
    }
}

} // namespace Art

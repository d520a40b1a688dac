#include "views/battle/ClimaxCamera.h"

#include "platform/scene/Turning.h"
#include "views/battle/Accent.h"
#include "views/battle/RollbackSimulationView.h"
#include "views/entities/BattlerEntityViewElement.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace ZUB
{
namespace
{

using Platform::Quaternion;
using Platform::Vector3;

constexpr float k_stance = 0.45F; // metres; half the minimum width that is kept in view
constexpr float k_ground = 0.15F; // metres; the camera never goes lower

float Between(float from, float to, float share) { return from + (to - from) * share; }

// Adds the points of a body that have to be in view: above all the head, while a foot may be cut off if it's far from
// the body.
void AddOutline(std::vector<Vector3>& points, BattlerEntityViewElement& body)
{
    using enum BattlerElementTransform;
    struct Part
    {
        BattlerElementTransform place;
        float size;
        float share = 1; // below 1, the part counts as nearer to the body, so that it may be cut off
    };
    constexpr Part k_parts[] = {{Head, 0.26F},      {Body, 0.2F},           {LeftHand, 0.15F},
                                {RightHand, 0.15F}, {LeftFoot, 0.1F, 0.7F}, {RightFoot, 0.1F, 0.7F}};
    const Vector3 middle = body.GetTransformPose(Body).position;
    // A minimum size, so that the view stays still while a fighter only winds up.
    for (const float side : {-1.0F, 1.0F})
        for (const Vector3& way : {Vector3{side, 0, 0}, {0, 0, side}})
            points.push_back(middle + way * k_stance);
    for (const Part& part : k_parts)
    {
        Vector3 place = body.GetTransformPose(part.place).position;
        place = {middle.x + (place.x - middle.x) * part.share, place.y, middle.z + (place.z - middle.z) * part.share};
        Platform::AddSphere(points, place, part.size);
    }
}

// How far a fighter has fallen: 0 on his feet, 1 on the ground.
float FallOf(BattlerEntityViewElement& body)
{
    constexpr float k_lying = 0.24F; // metres: the body's height above the floor
    constexpr float k_crouching = 0.38F;
    const float height = body.GetTransformPose(BattlerElementTransform::Body).position.y;
    return std::clamp((k_crouching - height) / (k_crouching - k_lying), 0.0F, 1.0F);
}

} // namespace

struct ClimaxCamera::Shot
{
    float fieldOfView;
    Platform::PictureRoom room;
    Vector3 degrees; // relative to the line between the fighters
};

void ClimaxCamera::Show(const Accent& accent, const RollbackSimulationView& battle)
{
    BattlerEntityViewElement* const striker = accent.striker >= 0 ? battle.BodyOf(accent.striker) : nullptr;
    BattlerEntityViewElement* const struck = accent.striker >= 0 ? battle.BodyOf(1 - accent.striker) : nullptr;
    virtualCamera->isPriorityEnabled = striker && struck;
    if (!striker || !struck)
        return;
    Cut(accent, striker->Object().WorldPosition(), struck->Object().WorldPosition());
    Vector3 way = _struck - _striker;
    way.y = 0;
    _outlines.clear();
    AddOutline(_outlines, *struck);
    if (!_isAlone)
        AddOutline(_outlines, *striker);
    _lying = FallOf(*struck);
    if (_isCut)
        _fall = _lying;

    Shot shot = Compose(Length(way), accent.kind == Accent::Kind::KO);
    virtualCamera->fieldOfView = shot.fieldOfView;
    _room = shot.room;
    const Quaternion line = Platform::LookRotation(way);
    Platform::Pose pose;
    do
    {
        pose.rotation = line * Quaternion::FromDegrees(shot.degrees);
        pose.position = Platform::FindFramingPosition(_outlines, pose.rotation, shot.fieldOfView, _room);
    } while (pose.position.y < k_ground && ++shot.degrees.x <= 0);
    SetPose(virtualCamera->Object(), pose);
}

void ClimaxCamera::Cut(const Accent& accent, Vector3 striker, Vector3 struck)
{
    constexpr float k_far = 2.3F;              // metres between the fighters; ranged attacks come from farther away
    constexpr float k_teleportDistance = 0.6F; // metres in a frame; only a super teleports fighters that far
    const bool isLive = virtualCamera->IsLive();
    // Shows the victim alone after a ranged attack, because another camera has just shown the attacker alone. An
    // attack isn't ranged if the attacker is still rushing to the victim, or if the blow throws the victim far away.
    const bool isAlone = Length(struck - striker) > k_far && (isLive ? _isAlone : !accent.isRushing);
    // While the attacker is rushing, nobody is teleported: only a rollback's correction moves fighters that far.
    const bool isTeleport = !accent.isRushing && (Length(striker - _striker) > k_teleportDistance ||
                                                  Length(struck - _struck) > k_teleportDistance);
    // The victim can answer with a super of his own.
    const bool isCounter = std::exchange(_strikerIndex, accent.striker) != accent.striker;
    if (!isLive || isAlone != _isAlone || isTeleport || isCounter)
    {
        _isCut = true;
        _time = 0;
    }
    _isAlone = isAlone;
    _striker = striker;
    _struck = struck;
}

ClimaxCamera::Shot ClimaxCamera::Compose(float distance, bool isEnd) const
{
    // During a shot, the camera moves slowly around the fighters and towards them.
    constexpr float k_driftTime = 0.9F;                         // seconds
    const float drift = 1 - 2 * std::exp(-_time / k_driftTime); // from -1 to 1
    const float nearness = 0.94F + 0.08F * drift;

    // The fighters are shown above the cards, and at the fight's end above the banner. The banner has gone once the
    // loser is on the ground, so that the fighters can then fill its place, too.
    Platform::PictureRoom room{.side = nearness, .top = 0.62F * nearness, .bottom = 0.52F, .height = 0};
    if (isEnd)
    {
        room.top = 0.74F * nearness;
        room.bottom = Between(0.4F, 0.7F, _fall);
    }

    // The farther apart the fighters are, the narrower the field of view, so that the one behind hardly looks smaller.
    const float apart = std::clamp((distance - 1.5F) / 2, 0.0F, 1.0F);
    const float fieldOfView = Between(50, 34, std::max(_fall, apart));

    // The camera looks up from below, and is slightly tilted. A victim on the ground is seen from above, and
    // lengthwise. The nearer fighter never covers the other one.
    constexpr float k_swing = 10;
    constexpr float k_max = 68;
    constexpr float k_along = 78;
    const float behind = Platform::TurnFromSide(distance) + 8 * apart - k_swing * (1 - drift) * (1 - apart);
    const float past = 28 + 24 * (1 - apart); // degrees; the camera looks past the shooter and his bow
    const float aside = _isAlone ? past - k_swing * drift : 270 - Between(std::min(behind, k_max), k_along, _fall);
    return {fieldOfView, room, {9 * _fall - 7, aside, -6 - 3 * drift}};
}

void ClimaxCamera::MutateCameraState(Platform::CameraState& state, const Platform::VirtualCamera&, float deltaTime)
{
    if (std::exchange(_isCut, false) || deltaTime < 0 || _outlines.empty())
    {
        _shown = state;
        return;
    }
    const auto left = [deltaTime](float damping) { return 1 - Platform::DampedShare(damping, deltaTime); };
    // The camera follows a fall gently, because a victim who is thrown low lands at once, and would leave the view if
    // the camera turned as fast.
    constexpr float k_landing = 0.3F; // seconds, like all damping times here
    constexpr float k_bounce = 2;
    _time += deltaTime;
    _fall = _lying + (_fall - _lying) * left(_lying > _fall ? k_landing : k_bounce);

    // The camera approaches slowly, so that the zoom doesn't pump. All other movements are fast, so that a thrown
    // fighter stays in view.
    constexpr float k_damping = 0.08F;
    constexpr float k_approach = 0.7F;
    constexpr float k_lag = 0.1F; // metres that the damped camera may lag behind
    const float late = left(k_damping);
    state.pose.rotation = Platform::Slerp(state.pose.rotation, _shown.pose.rotation, late);
    state.fieldOfView = Between(state.fieldOfView, _shown.fieldOfView, late);
    // Recalculates the position, because everything has to be in view from the damped rotation, not from the final one.
    state.pose.position = Platform::FindFramingPosition(_outlines, state.pose.rotation, state.fieldOfView, _room);
    Vector3 way = state.pose.rotation.Inverse() * (_shown.pose.position - state.pose.position);
    way = {
        std::clamp(way.x * late, -k_lag, k_lag), std::clamp(way.y * late, -k_lag, k_lag),
        way.z < 0 ? way.z * left(k_approach) : std::min(way.z * late, k_lag)};
    state.pose.position = state.pose * way;
    // The camera looks up, so while it is still approaching, it would be below the floor.
    state.pose.position.y = std::max(state.pose.position.y, k_ground);
    _shown = state;
}

ClimaxCamera& AddClimaxCamera(Platform::SceneObject& parent)
{
    Platform::SceneObject& object = parent.AddChild("Climax");
    auto& climax = object.Add<ClimaxCamera>();
    auto& camera = object.Add<Platform::VirtualCamera>();
    camera.priority = 5;
    camera.isPriorityEnabled = false;
    camera.blendTime = 0;
    climax.virtualCamera = camera;
    return climax;
}

} // namespace ZUB

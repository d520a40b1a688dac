#include "views/battle/ClimaxCamera.h"

#include "platform/cameras/Framing.h"
#include "platform/scene/Turning.h"
#include "views/battle/Accent.h"
#include "views/battle/RollbackSimulationView.h"
#include "views/entities/BattlerEntityViewElement.h"

#include <algorithm>
#include <vector>

namespace ZUB
{
namespace
{

using Platform::Quaternion;
using Platform::Vector3;

constexpr float k_fieldOfView = 50;
constexpr float k_stance = 0.55F; // metres, from the middle
constexpr float k_ground = 0.15F; // metres, below which it doesn't go

// What is to be seen of a body: heads before all, while a foot may be cut off that stands far away.
void AddOutline(std::vector<Vector3>& points, BattlerEntityViewElement& body)
{
    using enum BattlerElementTransform;
    struct Part
    {
        BattlerElementTransform place;
        float size;
        float share = 1; // of its way from the body
    };
    constexpr Part k_parts[] = {{Head, 0.26F},      {Body, 0.2F},           {LeftHand, 0.15F},
                                {RightHand, 0.15F}, {LeftFoot, 0.1F, 0.7F}, {RightFoot, 0.1F, 0.7F}};
    const Vector3 middle = body.GetTransformPose(Body).position;
    // So the picture stands still while somebody only winds up.
    for (const float side : {-1.0F, 1.0F})
        for (const Vector3& way : {Vector3{side, 0, 0}, {0, 0, side}})
            points.push_back(middle + way * k_stance);
    for (const Part& part : k_parts)
    {
        Vector3 place = body.GetTransformPose(part.place).position;
        place = {middle.x + (place.x - middle.x) * part.share, place.y, middle.z + (place.z - middle.z) * part.share};
        Platform::AddBall(points, place, part.size);
    }
}

} // namespace

void ClimaxCamera::Show(const Accent& accent, const RollbackSimulationView& battle)
{
    BattlerEntityViewElement* const striker = accent.striker >= 0 ? battle.BodyOf(accent.striker) : nullptr;
    BattlerEntityViewElement* const struck = accent.striker >= 0 ? battle.BodyOf(1 - accent.striker) : nullptr;
    virtualCamera->isPriorityEnabled = striker && struck;
    if (!striker || !struck)
        return;
    std::vector<Vector3> points;
    AddOutline(points, *striker);
    AddOutline(points, *struck);
    Vector3 way = struck->Object().WorldPosition() - striker->Object().WorldPosition();
    way.y = 0;

    Platform::PictureRoom room;
    if (accent.kind == Accent::Kind::KO)
        room.bottom = 0.8F; // the cards leave
    // From below, and a little aslant; but over whoever lies.
    constexpr float k_lying = 0.5F; // metres
    const float height = struck->GetTransformPose(BattlerElementTransform::Body).position.y;
    const float rise = 18 * std::clamp(2 - height / k_lying, 0.0F, 1.0F);
    Vector3 degrees{rise - 9, 270 - Platform::TurnFromSide(Length(way)), -6};
    const Quaternion line = Platform::Looking(way);
    Platform::Pose pose;
    do
    {
        pose.rotation = line * Quaternion::FromDegrees(degrees);
        pose.position = Platform::PlaceToSee(points, pose.rotation, k_fieldOfView, room);
    } while (pose.position.y < k_ground && ++degrees.x <= 0);
    SetPose(virtualCamera->Object(), pose);
}

void ClimaxCamera::MutateCameraState(Platform::CameraState& state, const Platform::VirtualCamera&, float deltaTime)
{
    constexpr float k_damping = 0.08F; // seconds
    constexpr float k_leap = 1.5F;     // metres: a super has put somebody elsewhere at once
    const bool isCut = deltaTime < 0 || Length(state.pose.position - _pose.position) > k_leap;
    const float share = isCut ? 1 : Platform::DampedShare(k_damping, deltaTime);
    _pose = {
        Mix(_pose.position, state.pose.position, share), Platform::Turn(_pose.rotation, state.pose.rotation, share)};
    state.pose = _pose;
}

ClimaxCamera& AddClimaxCamera(Platform::SceneObject& parent)
{
    Platform::SceneObject& object = parent.AddChild("Climax");
    auto& climax = object.Add<ClimaxCamera>();
    auto& camera = object.Add<Platform::VirtualCamera>();
    camera.priority = 5;
    camera.isPriorityEnabled = false;
    camera.blendTime = 0;
    camera.fieldOfView = k_fieldOfView;
    climax.virtualCamera = camera;
    return climax;
}

} // namespace ZUB

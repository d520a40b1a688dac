#include "platform/cameras/CameraAspect.h"
#include "platform/cameras/CameraBrain.h"
#include "platform/cameras/CameraImpulses.h"
#include "platform/cameras/Framing.h"
#include "platform/cameras/TwoTargetsComposer.h"
#include "platform/frame/FrameLoop.h"
#include "platform/scene/Scenes.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace Platform;

namespace
{

class CamerasTest : public testing::Test
{
protected:
    VirtualCamera& AddCamera(float x, int priority)
    {
        SceneObject& object = scenes.Active().AddObject("Camera");
        object.SetLocalPosition({x, 0, 0});
        auto& camera = object.Add<VirtualCamera>();
        camera.priority = priority;
        camera.blendTime = 1;
        return camera;
    }
    SceneObject& AddTarget(Vector3 position)
    {
        SceneObject& object = scenes.Active().AddObject("Target");
        object.SetLocalPosition(position);
        return object;
    }
    float Shown() const { return brain.State().pose.position.x; }

    FrameLoop frames;
    Scenes scenes{frames};
    CameraBrain& brain = scenes.Active().AddObject("Brain").Add<CameraBrain>();
};

TEST(CameraAspectTest, SlenderScreensSeeAsMuchFromSideToSide)
{
    const CameraAspect aspect;
    EXPECT_EQ(aspect.FieldOfView({1080, 1920}), 60);
    EXPECT_EQ(aspect.FieldOfView({1536, 2048}), 60);
    EXPECT_NEAR(aspect.FieldOfView({1080, 2340}), 70.26, 0.01);
    EXPECT_EQ(aspect.FieldOfView({1920, 1080}), 50);
}

TEST_F(CamerasTest, BlendsToTheMostImportantCamera_AndBackAlongWithItsClock)
{
    AddCamera(1, 0);
    brain.Update(10);
    EXPECT_EQ(Shown(), 1);

    VirtualCamera& closeUp = AddCamera(3, 5);
    brain.Update(10);
    EXPECT_EQ(Shown(), 1);
    brain.Update(10.5F);
    EXPECT_EQ(Shown(), 2);
    brain.Update(10.25F); // the clock runs backwards
    EXPECT_LT(Shown(), 2);
    brain.Update(11);
    EXPECT_EQ(Shown(), 3);

    closeUp.isPriorityEnabled = false;
    brain.Update(11);
    brain.Update(11.5F);
    EXPECT_NE(Shown(), 3);
    EXPECT_TRUE(closeUp.IsLive());
    brain.Update(13);
    EXPECT_EQ(Shown(), 1);
    EXPECT_FALSE(closeUp.IsLive());
}

TEST_F(CamerasTest, ACameraThatGoes_LeavesItsPictureToBlendFrom)
{
    AddCamera(1, 0);
    VirtualCamera& closeUp = AddCamera(3, 5);
    brain.Update(0);
    Destroy(closeUp.Object());
    brain.Update(1);
    EXPECT_EQ(Shown(), 3);
    brain.Update(2);
    EXPECT_EQ(Shown(), 1);
}

TEST_F(CamerasTest, AShakeLastsItsTime_AndCanBeCancelled)
{
    AddCamera(0, 0);
    brain.Update(1);
    const auto shake = CameraImpulses::Current().Start({.duration = 0.2F, .strength = 1}, {1, 0, 0});
    brain.Update(1.05F);
    EXPECT_GT(Shown(), 0.5F);
    brain.Update(1.3F);
    EXPECT_EQ(Shown(), 0);
    brain.Update(1.05F);
    EXPECT_GT(Shown(), 0.5F);
    shake->isCancelled = true;
    brain.Update(1.05F);
    EXPECT_EQ(Shown(), 0);
    CameraImpulses::Current().Clear();
}

TEST_F(CamerasTest, LooksOverTheShoulderAtTheOtherTarget)
{
    VirtualCamera& camera = AddCamera(0, 0);
    auto& composer = camera.Object().Add<TwoTargetsComposer>();
    composer.cameraXAngle = 0;
    SceneObject& own = AddTarget({10, 0, 0});
    SceneObject& other = AddTarget({10, 0, 4});
    camera.follow = own;
    camera.lookAt = other;
    for (int tick = 0; tick < 120; ++tick)
        brain.Update(static_cast<float>(tick) / 60);

    const auto sideAngle = [&](const SceneObject& target) {
        const Vector3 seen = brain.State().pose.Inverse() * target.WorldPosition();
        EXPECT_GT(seen.z, 0);
        return std::atan2(seen.x, seen.z) * 57.29578F;
    };
    EXPECT_NEAR(sideAngle(own), composer.followTargetAngle, 0.5);
    EXPECT_GE(sideAngle(other), composer.lookAtTargetMinAngle - 0.5);
    EXPECT_LE(sideAngle(other), composer.lookAtTargetMaxAngle + 0.5);

    // The camera stays behind the followed target, even if this target suddenly comes closer to the other one.
    own.SetLocalPosition({10, 0, 3});
    brain.Update(2);
    EXPECT_GT((brain.State().pose.Inverse() * own.WorldPosition()).z, 2);
}

TEST_F(CamerasTest, FromTheSide_CoincidingTargetsKeepTheirLastDirection)
{
    VirtualCamera& camera = AddCamera(0, 0);
    camera.Object().Add<TwoTargetsSideViewComposer>();
    SceneObject& own = AddTarget({0, 0, 0});
    SceneObject& other = AddTarget({4, 0, 0});
    camera.follow = own;
    camera.lookAt = other;
    brain.Update(0);
    const Quaternion before = brain.State().pose.rotation;
    own.SetLocalPosition({4, 0, 0});
    for (int tick = 1; tick < 300; ++tick)
        brain.Update(static_cast<float>(tick) / 60);
    EXPECT_NEAR(std::abs(before.y), std::abs(brain.State().pose.rotation.y), 1e-3);
}

// The camera is as near as possible: some points are at the edge of the PictureRoom, and none are outside.
TEST(FramingTest, FillsTheRoomWithAllPoints)
{
    const PictureRoom room{.side = 0.8F, .top = 0.6F, .bottom = 0.4F};
    const std::vector<Vector3> wide{{-2, 0, 1}, {1.5F, 1.8F, 0}, {0, 1, 3}};
    const std::vector<Vector3> high{{0, 0, 0}, {0.2F, 3, 1}, {-0.1F, 1, -1}};
    for (const auto& points : {wide, high})
        for (const Vector3 degrees : {Vector3{0, 0, 0}, {-12, 205, 0}, {10, 70, -6}})
        {
            const Quaternion rotation = Quaternion::FromDegrees(degrees);
            const Pose camera{FindFramingPosition(points, rotation, 50, room), rotation};
            const float height = std::tan(25 / 57.29578F);
            float fullest = 0; // farthest extent of a point; 1 is the PictureRoom's edge
            for (const Vector3 point : points)
            {
                const Vector3 seen = camera.Inverse() * point;
                ASSERT_GT(seen.z, 0);
                const float y = seen.y / seen.z / height;
                fullest = std::max(
                    {fullest, std::abs(seen.x) / seen.z / (height * 9 / 16) / room.side,
                     y > 0 ? y / room.top : -y / room.bottom});
            }
            EXPECT_NEAR(fullest, 1, 1e-3);
        }
}

} // namespace

#include "views/battle/DefaultVirtualCamera.h"

#include "platform/cameras/CameraBrain.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Screen.h"
#include "platform/scene/Turning.h"
#include "platform/stage/Stage.h"
#include "simulation/PositionUpdate.h"
#include "views/battle/InfiniteArena.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{
namespace
{

using Platform::Vector3;

class DefaultVirtualCameraTest : public testing::TestWithParam<Platform::Vector2>
{
protected:
    DefaultVirtualCameraTest()
    {
        Platform::SetScreen({.size = GetParam(), .safeArea = {{}, GetParam()}});
        const Platform::Building building;
        arena = &scenes.Active().AddObject("Arena").Add<InfiniteArenaView>();
        arena->outputCamera = output;
        arena->battleCamera = brain;
    }
    ~DefaultVirtualCameraTest() override { Platform::SetScreen({}); }

    // How far from the screen's centre a point is seen: 1 is the edge.
    float FarthestOut(Vector3 point) const
    {
        const Vector3 seen = brain.State().pose.Inverse() * point;
        const float height = seen.z * std::tan(output.FieldOfView() * std::numbers::pi_v<float> / 360);
        const float width = height * GetParam().x / GetParam().y;
        return seen.z > 0 ? std::max(std::abs(seen.x) / width, std::abs(seen.y) / height) : INFINITY;
    }
    // A fighter's body is as wide as his stance, and when he lies, his head points away from the attacker.
    void ExpectSeen(Vector3 place, Vector3 other, bool isLying) const
    {
        const Vector3 side = brain.State().pose.rotation * Vector3{0.5F, 0, 0};
        const Vector3 head = place + Unit(place - other) * (isLying ? 1.2F : 0);
        for (const float height : {0.0F, isLying ? 1.0F : 1.9F})
            for (const Vector3 point : {place - side, place + side, head})
                ASSERT_LE(FarthestOut(point + Vector3{0, height, 0}), 1)
                    << "at a distance of " << Length(place - other);
    }

    Platform::FrameLoop frames;
    Platform::Scenes scenes{frames};
    Platform::Camera& output = scenes.Active().AddObject("Output").Add<Platform::Camera>();
    Platform::CameraBrain& brain = output.Object().Add<Platform::CameraBrain>();
    InfiniteArenaView* arena = nullptr;
    DefaultVirtualCameraView& camera = Instantiate(k_defaultVirtualCamera);
};

// The fighters take turns: one is thrown away, and runs back to the other. This covers all distances and directions.
TEST_P(DefaultVirtualCameraTest, BothFightersAreSeenWhole_WhereverTheyAre)
{
    constexpr int k_round = 90;    // ticks per turn
    constexpr int k_hitPause = 10; // ticks before a felled fighter starts to move
    Vector3 places[2]{{0, 0, 0}, {PositionUpdate::BattlerMinDistance, 0, 0}};
    float shot = 0;
    for (int tick = 0; tick < 60 * k_round; ++tick)
    {
        const int round = tick / k_round;
        const int since = tick % k_round;
        const int felled = round % 2;
        const bool isLying = since < k_round / 2;
        const float farthest = PositionUpdate::BattlerMinDistance +
                               static_cast<float>(round % 10) / 9 *
                                   (PositionUpdate::BattlerMaxDistance - PositionUpdate::BattlerMinDistance);
        Vector3& moved = places[felled];
        const Vector3 other = places[1 - felled];
        const Vector3 way = moved - other;
        const float wanted = isLying && since >= k_hitPause ? farthest : PositionUpdate::BattlerMinDistance;
        const float distance = Length(way) + (wanted - Length(way)) / 16; // slows down like knockback
        const float turn = isLying ? 0 : 2;                               // degrees per tick
        moved = other + Platform::Quaternion::FromDegrees({0, turn, 0}) * Unit(way) * distance;

        camera.SetSourceAndTarget({places[0], {}}, {places[1], {}});
        camera.SetFelled(isLying && felled == 0, isLying && felled == 1);
        shot = std::clamp(shot + (round % 3 == 0 ? 0.1F : -0.03F), 0.0F, 1.0F);
        camera.SetShot(shot);
        arena->UpdateArena(static_cast<float>(tick), {}, {}, 0);
        for (int i = 0; i < 2; ++i)
            ASSERT_NO_FATAL_FAILURE(ExpectSeen(places[i], places[1 - i], isLying && felled == i && since >= k_hitPause))
                << "fighter " << i << " in tick " << tick;
    }
}

INSTANTIATE_TEST_SUITE_P(
    Screens, DefaultVirtualCameraTest,
    testing::Values(Platform::Vector2{720, 1280}, Platform::Vector2{720, 1600}, Platform::Vector2{960, 1280}));

} // namespace
} // namespace ZUB

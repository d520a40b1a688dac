#include "platform/scene/Template.h"
#include "platform/scene/TestScene.h"
#include "views/battle/TestArenaPicture.h"
#include "views/entities/BattleCameraSettings.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

using Platform::Vector3;

TEST(ArenaTest, WhatLiesOnTheFloor_ComesBackOnTheOtherSide)
{
    EXPECT_EQ(WrapAround({15, 1, 0}, {}, 20), (Vector3{-5, 1, 0}));
    EXPECT_EQ(WrapAround({-5, 1, 0}, {108, 0, 0}, 20), (Vector3{115, 1, 0}));
}

TEST(ArenaTest, ACameraHidesWhomItWouldLookThrough)
{
    Platform::FrameLoop frames;
    Platform::Scenes scenes(frames);
    auto& settings = scenes.Active().AddObject("Camera").Add<BattleCameraSettings>();
    settings.hideOwner = settings.hideTarget = true;
    const auto hidden = [&](int owner, int target) {
        settings.SetIndexes(owner, target);
        return BattleCameraSettings::basicLayers & ~settings.CullingMask();
    };
    EXPECT_EQ(hidden(0, 1), 1U << Layers::players[0] | 1U << Layers::players[1]);
    EXPECT_EQ(hidden(0, 0), 0U);
    EXPECT_EQ(hidden(2, 1), 1U << Layers::players[1]);
}

struct ArenaSceneTest : Platform::TestScene
{};

TEST_F(ArenaSceneTest, FollowsTheCamera)
{
    Platform::SceneObject& floor = Object("Floor");
    auto& camera = Object("Camera").Add<Platform::VirtualCamera>();
    Platform::SceneObject& background = Object("Background");
    InfiniteArenaView* arena = nullptr;
    {
        const Platform::Building building;
        Platform::SceneObject& output = Object("Output");
        arena = &Object("Arena").Add<InfiniteArenaView>();
        arena->outputCamera = output.Add<Platform::Camera>();
        arena->battleCamera = output.Add<Platform::CameraBrain>();
        arena->arenaFloorRoot = floor;
        arena->arenaBackgroundRoot = background;
    }
    arena->UpdateArena(0, {}, {}, 0);
    camera.Object().SetLocalPosition({9, 2, 0});
    arena->UpdateArena(1, {}, {}, 0);
    EXPECT_EQ(floor.WorldPosition(), (Vector3{8, 0, 0})); // a multiple of patternSize
    EXPECT_EQ(background.WorldPosition(), (Vector3{9, 0, 0}));
    EXPECT_NEAR(background.WorldRotation().ToDegrees().y, -9, 0.01);

    // Another camera doesn't turn the background, because the camera change may have been mispredicted.
    auto& closeUp = Object("Close-up").Add<Platform::VirtualCamera>();
    closeUp.priority = 1;
    closeUp.Object().SetLocalPosition({50, 0, 0});
    arena->UpdateArena(2, {}, {}, 0);
    EXPECT_NEAR(background.WorldRotation().ToDegrees().y, -9, 0.01);
    closeUp.isPriorityEnabled = false;
    camera.Object().SetLocalPosition({10, 2, 0});
    arena->UpdateArena(3, {}, {}, 0);
    EXPECT_NEAR(background.WorldRotation().ToDegrees().y, -10, 0.01);
}

TEST_F(ArenaSceneTest, WhomFlashesHurt_IsSparedAllButTheLastBlow)
{
    InfiniteArenaView* arena = nullptr;
    auto& picture = Object("Picture").Add<ShownAccent>();
    {
        const Platform::Building building;
        Platform::SceneObject& output = Object("Output");
        arena = &Object("Arena").Add<InfiniteArenaView>();
        arena->outputCamera = output.Add<Platform::Camera>();
        arena->battleCamera = output.Add<Platform::CameraBrain>();
        arena->picture = picture;
    }
    const auto flashes = [&](Accent::Kind kind, bool enableEffects) {
        arena->SetQualityLevel(true, enableEffects);
        arena->UpdateArena(0, {}, {.kind = kind, .isImpact = true}, 0);
        return picture.accent.isImpact;
    };
    EXPECT_TRUE(flashes(Accent::Kind::Blow, true));
    EXPECT_FALSE(flashes(Accent::Kind::Blow, false));
    EXPECT_FALSE(flashes(Accent::Kind::Super, false));
    EXPECT_TRUE(flashes(Accent::Kind::KO, false));
}

} // namespace
} // namespace ZUB

#include "views/battle/ClimaxCamera.h"

#include "platform/cameras/CameraBrain.h"
#include "simulation/BattleModel.h"
#include "views/battle/Accent.h"
#include "views/battle/TestBattleView.h"
#include "views/entities/BattlerEntityViewElement.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <set>

namespace ZUB
{
namespace
{

// Both heads have to be in view, however far a blow throws the victim. Only an attacker who strikes from afar may be
// out of view.
void ExpectHeadsInThePicture(TestBattleView& shown, std::set<TickType>& phases)
{
    Platform::SceneObject& cameras = shown.scenes.Active().AddObject("Cameras");
    ClimaxCamera& camera = AddClimaxCamera(cameras);
    cameras.AddChild("Usual").Add<Platform::VirtualCamera>();
    auto& brain = shown.scenes.Active().AddObject("Output").Add<Platform::CameraBrain>();
    bool wasClimax = false;
    for (int tick = 0; tick < 10000 && !shown.battle.IsOver(); ++tick)
    {
        shown.Frame(false);
        const BattleModel& model = *shown.battle.Model().GetBattleModel();
        const Accent accent = AccentOf(model);
        camera.Show(accent, shown.view);
        brain.Update(static_cast<float>(tick) / 60);
        const bool isClimax = accent.kind == Accent::Kind::Super || accent.kind == Accent::Kind::KO;
        ASSERT_EQ(camera.virtualCamera->isPriorityEnabled, isClimax) << "tick " << tick;
        const TickType phase = model.BattleState().coreState.globalBattleState.tickType;
        ASSERT_TRUE(phase != TickType::SuperHitPause || wasClimax) << "interrupted before tick " << tick;
        wasClimax = isClimax;
        if (brain.ActiveCamera() != camera.virtualCamera.Get()) // another camera shows one fighter alone
            continue;
        phases.insert(phase);
        ASSERT_GT(brain.State().pose.position.y, 0.1F) << "below the floor in tick " << tick;
        const float top = std::tan(brain.State().fieldOfView * std::numbers::pi_v<float> / 360);
        const auto place = [&](int i) { return shown.view.BodyOf(i)->Object().WorldPosition(); };
        const bool isFar = Length(place(0) - place(1)) > 2.3F;
        for (const int i : {0, 1})
        {
            if (isFar && i == accent.striker && !accent.isRushing)
                continue;
            const Platform::Vector3 seen =
                brain.State().pose.Inverse() *
                shown.view.BodyOf(i)->GetTransformPose(BattlerElementTransform::Head).position;
            ASSERT_GT(seen.z, 0.5F) << "fighter " << i << " in tick " << tick;
            ASSERT_LT(std::abs(seen.x) / seen.z, top * 9 / 16) << "fighter " << i << " in tick " << tick;
            ASSERT_LT(std::abs(seen.y) / seen.z, top) << "fighter " << i << " in tick " << tick;
        }
    }
}

TEST(ClimaxCameraTest, HeadsAreInThePicture_ThroughoutSupersAndTheEnd)
{
    std::set<TickType> phases;
    for (const std::uint64_t fight : {1, 2, 3, 4, 5, 6})
    {
        SCOPED_TRACE(fight);
        TestBattleView shown(0, 45);
        shown.choices[0] = Platform::Random(fight);
        ASSERT_NO_FATAL_FAILURE(ExpectHeadsInThePicture(shown, phases));
    }
    EXPECT_TRUE(phases.contains(TickType::SuperTime)) << "nobody has landed a super";
    EXPECT_TRUE(phases.contains(TickType::KOFinish));
}

// In this fight, an archer's super, which shows the victim alone, is followed by one whose attacker runs up.
TEST(ClimaxCameraTest, AttackersAreInThePicture_AfterASuperFromAfar)
{
    TestBattleView shown(0, 150);
    shown.choices[0] = Platform::Random(11);
    std::set<TickType> phases;
    ASSERT_NO_FATAL_FAILURE(ExpectHeadsInThePicture(shown, phases));
}

// The victim is on the ground at once, so the camera has to move all the way around him.
TEST(ClimaxCameraTest, WhoeverIsStruckToTheGround_DoesNotFlyPastTheCamera)
{
    TestBattleView shown(0, 60, "AxeKick", 600);
    std::set<TickType> phases;
    ASSERT_NO_FATAL_FAILURE(ExpectHeadsInThePicture(shown, phases));
    EXPECT_TRUE(phases.contains(TickType::KOFinish));
}

} // namespace
} // namespace ZUB

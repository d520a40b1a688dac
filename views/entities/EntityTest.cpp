#include "platform/audio/AudioClip.h"
#include "platform/audio/AudioMixer.h"
#include "platform/cameras/CameraBrain.h"
#include "views/entities/ImpulseEntityViewElement.h"
#include "views/entities/ParticleSystemEntityViewElement.h"
#include "views/entities/SoundEntityViewElement.h"
#include "views/entities/TestEntity.h"
#include "views/entities/TickCallbackRegister.h"
#include "views/entities/TrailEntityViewElement.h"
#include "views/entities/VirtualCameraEntityViewElement.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

// An element that stays alive while isLit is true.
class Lamp final : public EntityViewElementBase
{
public:
    using EntityViewElementBase::Tick;
    bool Tick(TickInfo, TickCallbackRegister&) override
    {
        ++ticks;
        return isLit;
    }
    bool CompleteFrame(float) override { return isLit; }

    int ticks = 0;
    bool isLit = true;
};

struct EntityTest : TestEntity
{
    void DriveLamp()
    {
        Drive<Lamp>([this](Lamp&) { ++made; });
    }
    int made = 0;
};

TEST_F(EntityTest, WhatIsPredictedAgain_KeepsItsObject)
{
    DriveLamp();
    isWanted = false;
    TickConfirmed();
    entity.CreateSnapshot();
    isWanted = true;
    TickPredicted();
    Lamp* lamp = Find<Lamp>();

    for (int frame = 0; frame < 3; ++frame)
    {
        entity.RollbackToSnapshot();
        TickPredicted(2);
        entity.CompleteFrame(0);
        EXPECT_EQ(Find<Lamp>(), lamp);
    }
    EXPECT_EQ(made, 1);
}

TEST_F(EntityTest, WhatWasMispredicted_FadesInRealTimeAlone)
{
    DriveLamp();
    isWanted = false;
    entity.CreateSnapshot();
    isWanted = true;
    TickPredicted();
    const Platform::Ref<Lamp> lamp = Find<Lamp>();

    isWanted = false;
    entity.RollbackToSnapshot();
    TickConfirmed(5);
    entity.CreateSnapshot();
    entity.CompleteFrame(0);
    ASSERT_TRUE(lamp);
    EXPECT_EQ(lamp->ticks, 1);
    lamp->isLit = false;
    entity.RollbackToSnapshot();
    entity.CompleteFrame(0);
    EXPECT_FALSE(lamp);
}

TEST_F(EntityTest, AReleasedElement_EndsOnAConfirmedTickOnly)
{
    DriveLamp();
    TickConfirmed();
    entity.CreateSnapshot();
    const Platform::Ref<Lamp> lamp = Find<Lamp>();
    lamp->isLit = false;

    isWanted = false;
    TickPredicted(3);
    EXPECT_TRUE(lamp);
    isWanted = true;
    entity.RollbackToSnapshot();
    TickPredicted();
    EXPECT_EQ(made, 1); // the released lamp is controlled again
    isWanted = false;
    entity.RollbackToSnapshot();
    TickConfirmed();
    EXPECT_FALSE(lamp);
}

TEST_F(EntityTest, ADestroyedEntity_LeavesNothingBehind)
{
    DriveLamp();
    TickConfirmed(); // creates a lamp
    entity.CreateSnapshot();
    isWanted = false;
    TickPredicted();
    isWanted = true;
    TickPredicted(); // creates a second lamp, because the first one was released
    EXPECT_EQ(made, 2);
    entity.RollbackToSnapshot();
    entity.CompleteFrame(0); // now the second lamp counts as mispredicted
    entity.Destroy();
    Frame();
    EXPECT_TRUE(scenes.Active().Objects().empty());
}

TEST_F(EntityTest, AnAttachedElement_StaysWhereItWasWhenItIsReleased)
{
    Lamp& hand = Object("Hand").Add<Lamp>();
    Lamp& sword = Object("Sword").Add<Lamp>();
    hand.Object().SetLocalPosition({0, 1, 0});
    sword.Object().SetParent(&hand.Object(), Platform::Keep::Values);
    TickCallbackRegister callbacks;
    sword.RegisterToParent(hand, entity, callbacks, true);
    callbacks.RunCallbacks();

    hand.Object().SetLocalPosition({0, 5, 0}); // the hand moves on during the tick that releases the sword
    sword.ReleaseControl();
    EXPECT_EQ(sword.Object().Parent(), &entity.Object());
    EXPECT_EQ(sword.Object().WorldPosition(), (Platform::Vector3{0, 1, 0}));
}

std::shared_ptr<const Platform::ParticleRecipe> Sparks()
{
    Platform::ParticleRecipe recipe;
    recipe.bursts = {{0, 20}};
    recipe.rate = 60;
    recipe.isLooping = true;
    recipe.lifetime = {0.1F, 0.5F};
    return std::make_shared<const Platform::ParticleRecipe>(recipe);
}

TEST_F(EntityTest, ParticlesRolledBackByTenTicks_AreTheSameOnesAgain)
{
    Drive<ParticleSystemEntityViewElement>([](auto& element) { element.SetParticleSystems({Sparks()}); });
    TickConfirmed(8);
    entity.CreateSnapshot();
    const auto& particles = Find<ParticleSystemEntityViewElement>()->ParticleSystems()[0];
    const Platform::ParticleState before = particles.State();
    TickPredicted(10);
    const Platform::ParticleState after = particles.State();
    ASSERT_NE(before, after);

    entity.RollbackToSnapshot();
    EXPECT_EQ(particles.State(), before);
    TickPredicted(10);
    EXPECT_EQ(particles.State(), after);

    // A released system stops emitting, so its particles die out.
    entity.RollbackToSnapshot();
    isWanted = false;
    TickConfirmed(20);
    EXPECT_TRUE(Find<ParticleSystemEntityViewElement>());
    TickConfirmed(20);
    EXPECT_FALSE(Find<ParticleSystemEntityViewElement>());
}

TEST_F(EntityTest, HeldTicks_KeepParticlesAndTrailsStill)
{
    Drive<TrailEntityViewElement>([](auto& element) { element.trail = Platform::Trail({.lifetime = 0.1F}); });
    TickConfirmed(4);
    const auto points = Find<TrailEntityViewElement>()->trail.Points();
    entity.AdvanceTickLifetime(TickAdvanceType::Slow);
    TickConfirmed(30);
    EXPECT_EQ(Find<TrailEntityViewElement>()->trail.Points(), points);

    entity.AdvanceTickLifetime(TickAdvanceType::Normal);
    isWanted = false;
    TickConfirmed(7); // the trail takes 6 ticks to fade out
    EXPECT_FALSE(Find<TrailEntityViewElement>());
}

struct SoundTest : EntityTest
{
    void DriveSound()
    {
        Drive<SoundEntityViewElement>([this](SoundEntityViewElement& element) {
            element.Object().SetParent(&entity.Object(), Platform::Keep::Place);
            element.audioSource = element.Object().Add<Platform::AudioSource>();
            auto clip = std::make_shared<Platform::AudioClip>();
            clip->samples.assign(48000, 20000);
            element.clips = {clip};
        });
    }
    Platform::AudioMixer mixer{frames, Platform::AudioMixer::Output::Pull};
};

TEST_F(SoundTest, RolledBackAHundredTimes_StartsOnce)
{
    DriveSound();
    isWanted = false;
    entity.CreateSnapshot();
    isWanted = true;
    TickPredicted();
    const Platform::AudioSource* source = Find<Platform::AudioSource>();
    ASSERT_TRUE(source->IsPlaying());
    for (int frame = 0; frame < 100; ++frame)
    {
        Frame(0.015); // 1.5 seconds in total, longer than the sound
        entity.RollbackToSnapshot();
        TickPredicted();
        entity.CompleteFrame(0.015F);
    }
    EXPECT_EQ(Find<Platform::AudioSource>(), source);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, SoundsDifferentAtAnotherTick)
{
    DriveSound();
    std::set<float> pitches;
    for (parameters->seed = 1; parameters->seed <= 5; ++parameters->seed)
    {
        isWanted = true;
        TickConfirmed();
        pitches.insert(Find<Platform::AudioSource>()->Pitch());
        isWanted = false;
        Frame(2);
        TickConfirmed(2);
        ASSERT_FALSE(Find<Platform::AudioSource>());
        Frame();
    }
    EXPECT_GT(pitches.size(), 3U);
}

TEST_F(SoundTest, IsHeardFromWhereItIsSeen)
{
    Object("Camera").Add<Platform::VirtualCamera>().Object().SetLocalPosition({1, 0, -5});
    auto& brain = Object("Picture").Add<Platform::CameraBrain>();
    brain.Update(0);
    DriveSound();
    TickConfirmed();
    std::vector<float> heard(1000);
    mixer.Fill(heard);
    EXPECT_GT(heard[998], 1.2F * heard[999]);
}

TEST_F(SoundTest, Mispredicted_FadesOut)
{
    DriveSound();
    isWanted = false;
    entity.CreateSnapshot();
    isWanted = true;
    TickPredicted();
    isWanted = false;
    entity.RollbackToSnapshot();
    TickPredicted();
    entity.CompleteFrame(0.05F);
    ASSERT_TRUE(Find<Platform::AudioSource>());
    EXPECT_NEAR(Find<Platform::AudioSource>()->Volume(), 0.5F, 0.01F);
    entity.CompleteFrame(0.06F);
    EXPECT_FALSE(Find<Platform::AudioSource>());
}

TEST_F(EntityTest, AShakeThatNeverWas_IsCancelled)
{
    using Platform::CameraImpulses;
    Drive<ImpulseEntityViewElement>([](auto& element) { element.impulseDefinition.strength = 1; });
    CameraImpulses::Current().SetCurrentTime(0);
    isWanted = false;
    entity.CreateSnapshot();
    isWanted = true;
    TickPredicted();
    CameraImpulses::Current().SetCurrentTime(0.1F);
    EXPECT_NE(CameraImpulses::Current().Offset(), Platform::Vector3());
    isWanted = false;
    entity.RollbackToSnapshot();
    entity.CompleteFrame(0);
    EXPECT_EQ(CameraImpulses::Current().Offset(), Platform::Vector3());
    EXPECT_FALSE(Find<ImpulseEntityViewElement>());
}

TEST_F(EntityTest, AMispredictedCamera_GivesThePictureBackAtOnce)
{
    Object("Usual").Add<Platform::VirtualCamera>();
    auto& brain = Object("Brain").Add<Platform::CameraBrain>();
    Drive<VirtualCameraEntityViewElement>([](VirtualCameraEntityViewElement& element) {
        auto& camera = element.Object().Add<Platform::VirtualCamera>();
        camera.priority = 10;
        element.virtualCamera = camera;
    });
    brain.Update(0);
    isWanted = false;
    entity.CreateSnapshot();
    isWanted = true;
    TickPredicted();
    entity.CompleteFrame(0);
    brain.Update(0.1F);
    ASSERT_EQ(brain.ActiveCamera(), Find<VirtualCameraEntityViewElement>()->virtualCamera.Get());

    isWanted = false;
    entity.RollbackToSnapshot();
    entity.CompleteFrame(0);
    brain.Update(0.2F);
    EXPECT_NE(brain.ActiveCamera(), Find<VirtualCameraEntityViewElement>()->virtualCamera.Get());
    brain.Update(2);
    brain.Update(2);
    entity.CompleteFrame(0.6F);
    EXPECT_TRUE(Find<VirtualCameraEntityViewElement>());
    entity.CompleteFrame(0.6F);
    EXPECT_FALSE(Find<VirtualCameraEntityViewElement>());
}

} // namespace
} // namespace ZUB

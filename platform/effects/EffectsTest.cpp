#include "platform/base/JsonReader.h"
#include "platform/effects/ParticleSystem.h"
#include "platform/effects/Trail.h"

#include <gtest/gtest.h>

using namespace Platform;

namespace
{

std::shared_ptr<const ParticleRecipe> Sparks()
{
    ParticleRecipe recipe;
    recipe.bursts = {{0, 5}, {0.05F, 3}};
    recipe.rate = 60;
    recipe.duration = 0.5F;
    recipe.isLooping = true;
    recipe.speed = {1, 3};
    recipe.drag = 2;
    recipe.acceleration = {0, -9.8F, 0};
    recipe.lifetime = {0.1F, 0.4F};
    return std::make_shared<const ParticleRecipe>(recipe);
}

float Tick(int tick) { return static_cast<float>(tick) / 60 + 0.0001F; }

TEST(ParticleSystemTest, RolledBackAndSimulatedAgain_IsTheSame_ParticleByParticle)
{
    ParticleSystem system(Sparks());
    ParticleState snapshot;
    for (int tick = 0; tick <= 50; ++tick)
    {
        system.SimulateTo(Tick(tick), {{static_cast<float>(tick), 0, 0}, {}});
        if (tick == 40)
            snapshot = system.State();
    }
    const ParticleState end = system.State();
    ASSERT_GT(end.particles.size(), 5U);

    system.SetState(snapshot);
    for (int tick = 41; tick <= 50; ++tick)
        system.SimulateTo(Tick(tick), {{static_cast<float>(tick), 0, 0}, {}});
    EXPECT_EQ(system.State(), end);
}

TEST(ParticleSystemTest, AnyStepsToATime_GiveTheSamePicture)
{
    ParticleSystem once(Sparks());
    ParticleSystem often(Sparks());
    once.SimulateTo(1.7F);
    for (int i = 0; i <= 170; ++i)
        often.SimulateTo(static_cast<float>(i) * 0.01F);
    often.SimulateTo(1.7F);
    EXPECT_EQ(once.State().particles, often.State().particles);
}

TEST(ParticleSystemTest, WhatNoLongerEmits_DiesOut)
{
    ParticleSystem system(Sparks());
    system.SimulateTo(0.2F);
    system.SetEmitting(false);
    system.SimulateTo(0.3F);
    EXPECT_TRUE(system.HasParticles());
    EXPECT_FALSE(system.IsOver());
    system.SimulateTo(0.61F);
    EXPECT_FALSE(system.HasParticles());
    EXPECT_TRUE(system.IsOver());
}

TEST(ParticleSystemTest, FliesFromTheEmitter_AndFalls)
{
    ParticleRecipe recipe;
    recipe.bursts = {{0, 1}};
    recipe.cone = 0;
    recipe.speed = {2, 2};
    recipe.acceleration = {0, -2, 0};
    recipe.lifetime = {5, 5};
    ParticleSystem system(std::make_shared<const ParticleRecipe>(recipe));
    const Pose emitter{{1, 0, 0}, Quaternion::FromDegrees({0, 90, 0})};
    system.SimulateTo(0, emitter);
    system.SimulateTo(1, {}); // moving the emitter doesn't affect particles in flight
    std::vector<ParticleView> views;
    system.CollectViews(views);
    ASSERT_EQ(views.size(), 1U);
    EXPECT_NEAR(views[0].position.x, 3, 1e-4);
    EXPECT_NEAR(views[0].position.y, -1, 1e-4);
    EXPECT_NEAR(views[0].position.z, 0, 1e-4);
}

TEST(ParticleSystemTest, ReadsItsRecipe)
{
    const auto recipe = ReadJson<ParticleRecipe>(
        R"({"bursts": [{"count": 7}], "speed": [1, 2], "size": 0.5, "sizeOverLife": [[0, 1], [1, 0]],
            "color": [[0, "#ffffff"], [1, "#ff000080"]], "picture": "Star"})",
        "test");
    EXPECT_EQ(recipe.bursts[0].count, 7);
    EXPECT_EQ(recipe.speed.most, 2);
    EXPECT_EQ(recipe.size.least, 0.5F);
    EXPECT_EQ(recipe.color.At(2), (Color{1, 0, 0, 128.0F / 255}));
    EXPECT_THROW(ReadJson<ParticleRecipe>(R"({"color": "red"})", "test"), JsonError);
    EXPECT_THROW(ReadJson<ParticleRecipe>(R"({"speed": [2, 1]})", "test"), JsonError);
}

TEST(TrailTest, DrawsAsLongAsItsPointsLive_AndKeepsTwoForTheCurve)
{
    Trail trail(TrailRecipe{.lifetime = 0.1F, .smoothness = 2});
    for (int i = 0; i < 8; ++i)
    {
        trail.Emit({{static_cast<float>(i), 0, 0}, {}}, 0.09F);
        trail.Age(0.025F);
    }
    EXPECT_EQ(trail.Points().size(), 5U); // three are alive, and the curve needs the two before them
    std::vector<Trail::Section> sections;
    trail.CollectSections(sections);
    EXPECT_NEAR(sections.back().to.x, 7, 1e-5);
    EXPECT_GT(sections.front().to.x, 3);
    trail.Age(1);
    EXPECT_TRUE(trail.Points().empty());
}

} // namespace

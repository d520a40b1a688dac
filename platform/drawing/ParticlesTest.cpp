#include "platform/drawing/Particles.h"

#include "platform/drawing/TestRender.h"

namespace Platform
{
namespace
{

using ParticlesTest = TestRender;

TEST_F(ParticlesTest, PlayStopAndClear)
{
    ParticleRecipe recipe;
    recipe.bursts = {{0, 1}};
    recipe.duration = 1;
    recipe.isLooping = true;
    recipe.isFlat = true;
    recipe.cone = 0; // upwards
    recipe.speed = {20, 20};
    recipe.lifetime = {0.9F, 0.9F};
    recipe.size = {10, 10};
    recipe.color = Color{1, 0, 0, 1};
    auto& particles =
        canvas.AddChild("Sparks", Centre(0, 0)).Add<Particles>(std::make_shared<const ParticleRecipe>(recipe));
    const ColorBytes red{255, 0, 0, 255};
    const ColorBytes black{0, 0, 0, 255};
    const auto frame = [this](double seconds) {
        Frame(seconds);
        renderer.Draw(graphics);
        picture = renderer.Capture();
    };

    frame(0.1);
    EXPECT_EQ(Pixel(100, 50), black);
    EXPECT_FALSE(particles.IsPlaying());

    particles.Play();
    for (int i = 0; i < 5; ++i)
        frame(0.1);
    EXPECT_EQ(Pixel(100, 60), red);
    EXPECT_EQ(Pixel(100, 50), black);

    particles.Stop();
    frame(0.1);
    EXPECT_EQ(Pixel(100, 62), red) << "what is in the air flies on";
    for (int i = 0; i < 8; ++i)
        frame(0.1);
    EXPECT_FALSE(particles.IsPlaying());
    frame(0.1);
    EXPECT_EQ(renderer.LastFrame().drawCalls, 0) << "and then the screen rests";

    particles.Play();
    frame(0.1);
    EXPECT_EQ(Pixel(100, 52), red);
    particles.Clear();
    frame(0.1);
    EXPECT_EQ(Pixel(100, 52), black);
}

} // namespace
} // namespace Platform

#include "fighters/Fighters.h"

#include "fighters/Clips.h"
#include "fighters/Surface.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <map>

namespace Art
{
namespace
{

using namespace Platform;

// A blow has to land on the screen at the tick and the place at which it lands in the simulation.
TEST(FightersTest, ClipsInContentFollowTheBattleRecords)
{
    const Skeleton body(AllFighters().front().second().bones);
    for (const NamedClip& clip : MakeClips(ReadTimings("content/battle"), body))
    {
        const std::string path = "content/clips/" + clip.name + ".glb";
        ASSERT_TRUE(std::filesystem::exists(path)) << path << " is missing: ./run art makes it";
        const auto known = LoadClip(path);
        float error = std::abs(known->Duration() - clip.clip->Duration());
        Posture wanted(body.Size());
        Posture is(body.Size());
        for (std::size_t moment = 0; moment < clip.clip->Moments(); moment += 3)
        {
            const float seconds = static_cast<float>(moment) / 60;
            clip.clip->Sample(body, seconds, wanted);
            known->Sample(body, seconds, is);
            for (const Joint joint :
                 {Joint::Hips, Joint::LeftArm, Joint::RightArm, Joint::LeftThigh, Joint::RightThigh})
            {
                const auto bone = static_cast<std::size_t>(body.Find(joint));
                const Quaternion turn = wanted[bone].rotation.Inverse() * is[bone].rotation;
                error = std::max(
                    {error, Length(wanted[bone].position - is[bone].position),
                     Length(Vector3{turn.x, turn.y, turn.z})});
            }
        }
        EXPECT_LT(error, 0.03F) << path << " is another clip than its state asks for: ./run art makes it anew";
    }
}

// Holes in a skirt would be visible over a raised leg.
TEST(FightersTest, ThinClothHasNoHoles)
{
    const Solid cloth = Blade({0.06F, 0.8F, 0.15F}, 0.08F, {0.1F, 0.4F, 0.16F}, 0.115F, {0.25F, 0.1F, 1}, 0.24F);
    const Surface surface = MakeSurface(cloth, BoxAround(cloth), {0.012F, 0.002F, 0.02F});
    std::map<std::pair<std::uint32_t, std::uint32_t>, int> sides;
    for (const auto& [a, b, c] : surface.triangles)
        for (const auto& edge : {std::minmax(a, b), std::minmax(b, c), std::minmax(c, a)})
            sides[edge]++;
    ASSERT_FALSE(sides.empty());
    for (const auto& [edge, count] : sides)
        EXPECT_EQ(count, 2) << "at height " << surface.places[edge.first].y;
}

} // namespace
} // namespace Art

#include "platform/base/Random.h"
#include "platform/figure/BodySolver.h"
#include "platform/figure/TestFigure.h"
#include "platform/scene/Turning.h"

#include <gtest/gtest.h>

#include <cstring>

namespace Platform
{
namespace
{

void ExpectNear(Vector3 is, Vector3 wanted, float margin = 1e-3F)
{
    EXPECT_NEAR(Length(is - wanted), 0, margin)
        << is.x << ", " << is.y << ", " << is.z << " instead of " << wanted.x << ", " << wanted.y << ", " << wanted.z;
}

// Crouches with bent knees, and raises the right arm forwards.
FigureClip Crouch()
{
    const float bend = 0.7F;
    const float drop = 2 * 0.5F * (std::cos(bend) - 1); // in leg lengths
    return {
        {Joint::Hips, Joint::RightArm, Joint::LeftThigh, Joint::LeftShin, Joint::RightThigh, Joint::RightShin},
        {{{}, {0, drop, 0}},
         {TurnBetween({1, 0, 0}, {0, 0, 1})},
         {Around({1, 0, 0}, -bend)},
         {Around({1, 0, 0}, 2 * bend)},
         {Around({1, 0, 0}, -bend)},
         {Around({1, 0, 0}, 2 * bend)}}};
}

TEST(FigureClipTest, FitsBodiesWithOtherLegsAndModelsWithHangingArms)
{
    for (const auto& [legs, armAngle] : {std::pair(1.0F, 0.0F), {1.33F, 0.0F}, {1.0F, 45.0F}, {0.8F, 60.0F}})
    {
        const Skeleton skeleton(MakeBody(legs, armAngle).bones);
        Posture posture(skeleton.Size());
        Crouch().Sample(skeleton, 0, posture);
        EXPECT_NEAR(PlaceOf(skeleton, posture, Joint::LeftFoot).origin.y, 0.1F, 1e-3F) << "the feet stay on the floor";
        const Vector3 arm = PlaceOf(skeleton, posture, Joint::RightArm).origin;
        ExpectNear(PlaceOf(skeleton, posture, Joint::RightHand).origin, arm + Vector3{0, 0, 0.55F});
    }
}

TEST(FigureClipTest, HoldsItsEndsAndBlendsBetweenKeys)
{
    const FigureClip clip({Joint::Head}, {{Around({0, 1, 0}, 0)}, {Around({0, 1, 0}, 1)}});
    const Skeleton skeleton(MakeBody().bones);
    for (const auto& [seconds, angle] : {std::pair(-1.0F, 0.0F), {0.5F / 60, 0.5F}, {1.0F / 60, 1.0F}, {9.0F, 1.0F}})
    {
        Posture posture(skeleton.Size());
        clip.Sample(skeleton, seconds, posture);
        ExpectNear(PlaceOf(skeleton, posture, Joint::Head).z, {std::sin(angle), 0, std::cos(angle)});
    }
}

TEST(BodySolverTest, HandsAndFeetReachTheirTargets)
{
    const Skeleton skeleton(MakeBody().bones);
    Posture posture(skeleton.Size());
    Crouch().Sample(skeleton, 0, posture);
    const Vector3 leftFoot = PlaceOf(skeleton, posture, Joint::LeftFoot).origin;
    BodySolver solver;
    solver.effectors[BodySolver::RightHand] = {.position = {0.1F, 1.2F, 0.5F}, .positionWeight = 1};
    solver.effectors[BodySolver::RightFoot] = {
        .position = {0.2F, 0.3F, 0.2F}, .rotation = Around({1, 0, 0}, 1), .positionWeight = 1, .rotationWeight = 1};
    solver.Solve(skeleton, posture);
    ExpectNear(PlaceOf(skeleton, posture, Joint::RightHand).origin, {0.1F, 1.2F, 0.5F});
    ExpectNear(PlaceOf(skeleton, posture, Joint::RightFoot).origin, {0.2F, 0.3F, 0.2F});
    ExpectNear(PlaceOf(skeleton, posture, Joint::RightFoot).z, {0, -std::sin(1.0F), std::cos(1.0F)});
    ExpectNear(PlaceOf(skeleton, posture, Joint::LeftFoot).origin, leftFoot);
    EXPECT_GT(PlaceOf(skeleton, posture, Joint::RightShin).origin.z, 0.15F) << "knees bend forwards";

    // If a hand's target is just out of reach, the body leans towards it, and the feet stay.
    Crouch().Sample(skeleton, 0, posture);
    solver.Reset();
    solver.effectors[BodySolver::RightHand] = {.position = {0.2F, 1.1F, 0.75F}, .positionWeight = 1};
    solver.Solve(skeleton, posture);
    ExpectNear(PlaceOf(skeleton, posture, Joint::RightHand).origin, {0.2F, 1.1F, 0.75F}, 0.1F);
    ExpectNear(PlaceOf(skeleton, posture, Joint::LeftFoot).origin, leftFoot, 0.01F);

    // If a target is too far out of reach, the posture doesn't change.
    Posture before(skeleton.Size());
    Crouch().Sample(skeleton, 0, before);
    posture = before;
    for (const auto part : {BodySolver::RightHand, BodySolver::RightFoot})
        solver.effectors[part] = {.position = {0.2F, 1.1F, 4}, .positionWeight = 1};
    solver.Solve(skeleton, posture);
    EXPECT_EQ(posture, before);
}

TEST(LookSolverTest, TurnsTheHeadAsFarAsItGoes)
{
    const Skeleton skeleton(MakeBody().bones);
    Posture posture = skeleton.Upright();
    LookSolver solver;
    solver.weight = 1;
    solver.bodyWeight = 0;
    const Vector3 head = PlaceOf(skeleton, posture, Joint::Head).origin;
    solver.target = head + Vector3{1, 0.5F, 3};
    solver.Solve(skeleton, posture);
    ExpectNear(PlaceOf(skeleton, posture, Joint::Head).z, Unit({1, 0.5F, 3}));

    posture = skeleton.Upright();
    solver.target = head + Vector3{0.1F, 0, -3};
    solver.Solve(skeleton, posture);
    EXPECT_GT(PlaceOf(skeleton, posture, Joint::Head).z.z, 0) << "nobody looks behind himself";
}

TEST(GltfTest, ReadsWhatItHasWritten)
{
    GltfModel model = MakeBody(1, 45);
    model.clip = std::make_shared<const FigureClip>(Crouch());
    const GltfModel read = ReadGlb(WriteGlb(model), "body.glb");

    EXPECT_EQ(read.generator, "test");
    EXPECT_EQ(read.indices, model.indices);
    ASSERT_EQ(read.vertices.size(), model.vertices.size());
    for (std::size_t i = 0; i < read.vertices.size(); i++)
    {
        const SkinMesh::Vertex& vertex = read.vertices[i];
        const SkinMesh::Vertex& wanted = model.vertices[i];
        ExpectNear(vertex.position, wanted.position);
        ExpectNear(vertex.normal, wanted.normal, 0.01F);
        EXPECT_EQ(vertex.weights, wanted.weights);
        EXPECT_EQ(vertex.girth, wanted.girth);
    }
    ASSERT_EQ(read.materials.size(), 2);
    EXPECT_EQ(read.materials[1].name, "Cloth");
    EXPECT_NEAR(read.materials[0].color.g, 0.5F, 1e-3F);

    const Skeleton skeleton(read.bones);
    Posture posture(skeleton.Size());
    Posture wanted(skeleton.Size());
    ASSERT_TRUE(read.clip);
    read.clip->Sample(skeleton, 0, posture);
    Crouch().Sample(skeleton, 0, wanted);
    for (const Joint joint : {Joint::Hips, Joint::RightHand, Joint::LeftFoot})
        ExpectNear(PlaceOf(skeleton, posture, joint).origin, PlaceOf(skeleton, wanted, joint).origin);
}

// Files are untrusted: they come from the network and from players.
TEST(GltfTest, DamagedFilesAreErrors)
{
    GltfModel model = MakeBody();
    model.clip = std::make_shared<const FigureClip>(Crouch());
    const std::string sound = WriteGlb(model);
    Random random(7);
    const auto upTo = [&](std::size_t size) {
        return static_cast<std::size_t>(random.Range(0, static_cast<int>(size)));
    };
    int failures = 0;
    for (int i = 0; i < 2000; i++)
    {
        std::string file = sound;
        for (std::size_t damages = upTo(4) + 1; damages > 0; damages--)
        {
            const std::size_t at = upTo(file.size());
            const std::size_t digit = file.find_first_of("0123456789", at);
            if (i % 3 == 0)
                file[at] = static_cast<char>(upTo(256));
            else if (i % 3 == 1 && digit != std::string::npos) // changes a number in the JSON, which stays valid
                file[digit] = static_cast<char>('0' + upTo(10));
            else
                file.resize(std::max<std::size_t>(at, 1));
        }
        try
        {
            GltfModel read = ReadGlb(file, "avatar.glb");
            const Skeleton skeleton(std::move(read.bones));
            Posture posture(skeleton.Size());
            if (read.clip)
                read.clip->Sample(skeleton, 0.1F, posture);
            SkinMesh(std::move(read.vertices), std::move(read.indices));
        }
        catch (const std::runtime_error& error)
        {
            failures++;
            EXPECT_EQ(std::string(error.what()).find("avatar.glb: "), 0) << error.what();
        }
    }
    EXPECT_GT(failures, 800);
}

// Accessors without data are filled with zeros, so a tiny file could demand any amount of memory.
TEST(GltfTest, ListsThatAreTooLargeTogether_AreAnError)
{
    constexpr std::string_view k_triangles = R"({"attributes":{"POSITION":0},"indices":1})";
    std::string description = R"({"nodes":[{"mesh":0}],"accessors":[
        {"type":"VEC3","componentType":5126,"count":3},{"type":"SCALAR","componentType":5125,"count":9000000}],
        "meshes":[{"primitives":[)";
    description.append(k_triangles).append(",").append(k_triangles).append("]}]}");
    std::string file = "glTF\2";
    file.resize(12);
    const auto length = static_cast<std::uint32_t>(description.size());
    file.append(reinterpret_cast<const char*>(&length), 4).append("JSON").append(description);
    EXPECT_THROW(ReadGlb(file, "avatar.glb"), std::runtime_error);
}

} // namespace
} // namespace Platform

#include "fighters/Avatar.h"

#include "platform/scene/Turning.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Art
{
namespace
{

using namespace Platform;

Color ColorOf(const GltfModel& model, std::string_view material)
{
    const auto found = std::ranges::find(model.materials, material, &GltfModel::Material::name);
    return found == model.materials.end() ? Color() : found->color;
}

TEST(AvatarTest, WearsWhatIsChosenAndOnlyWhatExists)
{
    Tailor tailor;
    AvatarLook look{true, {{"HairStyle", "Buns"}, {"Top", "Tailcoat"}}, {{"Hair", {1, 0, 0, 1}}}};
    EXPECT_EQ(ColorOf(tailor.Make(look), "Hair"), Color(1, 0, 0, 1));
    look.colors["Hair"] = {0, 1, 0, 1};
    EXPECT_EQ(ColorOf(tailor.Make(look), "Hair"), Color(0, 1, 0, 1)) << "the hair is remembered, not its colour";

    look.pieces["HairStyle"] = "Nobody's";
    EXPECT_THROW(tailor.Make(look), std::invalid_argument);
}

TEST(AvatarTest, EveryPieceCanBeShown)
{
    Tailor tailor;
    bool isFeminine = false;
    for (const auto& [kind, name] : AllAvatarPieces())
    {
        isFeminine = !isFeminine && kind != "BeardStyle";
        const GltfModel model = tailor.Make({isFeminine, {{std::string(kind), std::string(name)}}});
        EXPECT_NO_THROW(SkinMesh(model.vertices, model.indices)) << name;
        // Vertices that miss the solid onto which they are projected end up far away.
        const bool isWhole = std::ranges::all_of(model.vertices, [](const SkinMesh::Vertex& vertex) {
            return Length(vertex.position - Vector3{0, 1, 0}) < 1.6F;
        });
        EXPECT_TRUE(isWhole) << name;
        EXPECT_LT(model.indices.size(), 3 * 11000U) << name;
    }
}

TEST(AvatarTest, IsMadeAsItIsWanted)
{
    Tailor tailor;
    const AvatarLook look{false, {{"HairStyle", "Wild"}}};
    const GltfModel fine = tailor.Make(look);
    const GltfModel coarse = tailor.Make(look, {.coarseness = 3});
    EXPECT_LT(coarse.indices.size(), fine.indices.size() * 0.65);

    const auto armOf = [](const GltfModel& model) {
        const Skeleton skeleton(model.bones);
        const auto place = [&](Joint joint) {
            return ToFigure(skeleton, skeleton.Rest(), skeleton.Find(joint)).origin;
        };
        return Unit(place(Joint::RightHand) - place(Joint::RightArm));
    };
    EXPECT_LT(armOf(fine).y, -0.5F);
    EXPECT_NEAR(armOf(tailor.Make(look, {.isTPose = true})).y, 0, 0.01F);

    const auto hasFace = [](const GltfModel& model) {
        const auto mouth = std::ranges::find(model.bones, "Mouth", &Bone::name) - model.bones.begin();
        return std::ranges::any_of(
            model.vertices, [mouth](const SkinMesh::Vertex& vertex) { return vertex.bones[0] == mouth; });
    };
    EXPECT_TRUE(hasFace(fine));
    EXPECT_FALSE(hasFace(tailor.Make(look, {.hasExpressions = false})));
}

} // namespace
} // namespace Art

#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "tools/gallery/Booklet.h"
#include "tools/gallery/Cards.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/Burst.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

// A hard shadow, thick as a stack of paper.
class PaperShadow : public MeshEffect
{
public:
    void ModifyMesh(Mesh& mesh, const MeshSpace& /*space*/) override
    {
        constexpr int k_sheets = 6;
        constexpr Vector2 k_distance{16, -20};
        const Mesh original = mesh;
        mesh.Clear();
        for (int sheet = k_sheets; sheet >= 0; --sheet) // the last one is the graphic itself
        {
            const Vector2 offset = k_distance * (static_cast<float>(sheet) / k_sheets);
            const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
            for (Vertex vertex : original.vertices)
            {
                vertex.position = vertex.position + Vector3{offset.x, offset.y, 0};
                if (sheet > 0)
                {
                    const std::uint8_t alpha = vertex.color.a;
                    vertex.color = Palette::ink;
                    vertex.color.a = alpha;
                }
                mesh.vertices.push_back(vertex);
            }
            for (const std::uint32_t index : original.indices)
                mesh.indices.push_back(first + index);
        }
    }
};

} // namespace

void BuildCover(SceneObject& page)
{
    AddPicture(page, Fill()).SetColor(Palette::chili);
    SceneObject& rays = page.AddChild("Rays", Centre(3600, 3600).Up(200));
    rays.Add<Burst>().SetColor(Palette::ember);
    Tween(rays, k_rotation, {0, 0, -360}, 120).Easing(Ease::Linear).Times(k_forever);

    Text& name = AddText(page, Top(520).Down(50), {Type::Face::Display, 560}, "ZUB");
    name.SetColor(Palette::bone);
    name.Object().Add<PaperShadow>();

    AddPicture(page, Centre(1064, 766).Up(185), "Duel");

    // A hand of cards.
    for (int i = 0; i < 4; ++i)
    {
        const float aside = static_cast<float>(i) - 1.5F;
        Plate& card = AddCard(page, At({0.5F, 0}, 300, 420).Right(222 * aside).Down(500), k_cards[i]);
        card.Object().SetLocalScale(0.8F);
        card.Object().SetLocalRotation(Quaternion::FromDegrees({0, 0, -6 * aside}));
        Tween(card.Object(), k_anchoredY, 264 - 16 * aside * aside, 0.4F)
            .After(0.3F + 0.07F * static_cast<float>(i))
            .Easing(Ease::OutBack);
    }
    AddButton(
        page, Bottom(170).Inset(180, 0).Up(60), Look::reward, "Leaf through",
        Call<&Booklet::Leaf>(*page.FindAbove<Booklet>(), 1));
}

} // namespace Gallery

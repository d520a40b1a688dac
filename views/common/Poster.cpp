#include "views/common/Poster.h"

#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "views/widgets/Burst.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;

namespace
{

// A shadow without blur, which makes the graphic look as thick as a stack of paper.
class PaperShadow : public MeshEffect
{
public:
    void ModifyMesh(Mesh& mesh, const MeshSpace& /*space*/) override
    {
        constexpr int k_sheets = 6;
        constexpr Vector2 k_distance{16, -20};
        const Mesh original = mesh;
        mesh.Clear();
        for (int sheet = k_sheets; sheet >= 0; --sheet) // sheet 0 is the graphic itself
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

void AddPoster(SceneObject& parent)
{
    AddPicture(parent, Fill()).SetColor(Palette::chili);
    SceneObject& rays = parent.AddChild("Rays", Centre(Burst::k_screen, Burst::k_screen).Up(200));
    rays.Add<Burst>().SetColor(Palette::ember);
    Tween(rays, k_rotation, {0, 0, -360}, 120).Easing(Ease::Linear).Times(k_forever);

    Text& name = AddText(parent, Top(680).Up(30), {Type::Face::Display, 560});
    name.SetText("ZUB");
    name.SetColor(Palette::bone);
    name.Object().Add<PaperShadow>();

    AddPicture(parent, Centre(1064, 766).Up(185), "Duel");
}

} // namespace ZUB

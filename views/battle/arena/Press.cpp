#include "views/battle/arena/Press.h"

#include "platform/stage/Stage.h"
#include "platform/stage/StageMesh.h"
#include "views/battle/arena/Scissors.h"

namespace ZUB
{

Press::Picture Press::Draw(const Scissors& cut)
{
    Picture picture;
    for (const Scissors::Sheet& sheet : cut.Sheets())
    {
        std::vector<Platform::StageMesh::Vertex> vertices;
        vertices.reserve(sheet.corners.size());
        for (const Platform::Vector3& corner : sheet.corners)
            vertices.push_back({corner, {}, {}, {}});
        picture.push_back(std::make_shared<const Platform::StageMesh>(std::move(vertices), sheet.triangles));
    }
    return picture;
}

std::vector<Platform::Ref<Platform::MeshRenderer>> Press::Print(const Scissors& cut, Platform::SceneObject& object)
{
    std::vector<Platform::Ref<Platform::MeshRenderer>> renderers;
    const Picture picture = Draw(cut);
    for (std::size_t i = 0; i < picture.size(); ++i)
    {
        auto& renderer = object.Add<Platform::MeshRenderer>();
        renderer.SetMesh(picture[i]);
        renderer.SetLit(false);
        renderer.SetHazy(false);
        _plates.push_back({renderer, cut.Sheets()[i].ink});
        renderers.emplace_back(renderer);
    }
    return renderers;
}

void Press::SetInks(const Inks& inks)
{
    for (const Plate& plate : _plates)
        if (plate.renderer)
            plate.renderer->SetColor(inks.*plate.ink);
}

} // namespace ZUB

#include "views/battle/arena/Press.h"

#include "platform/stage/Stage.h"
#include "platform/stage/StageMesh.h"
#include "views/battle/arena/Scissors.h"

namespace ZUB
{

void Press::Print(const Scissors& cut, Platform::SceneObject& object)
{
    for (const Scissors::Sheet& sheet : cut.Sheets())
    {
        std::vector<Platform::StageMesh::Vertex> vertices;
        for (const Platform::Vector3& corner : sheet.corners)
            vertices.push_back({corner, {}, {}, {}});
        auto& renderer = object.Add<Platform::MeshRenderer>();
        renderer.SetMesh(std::make_shared<const Platform::StageMesh>(std::move(vertices), sheet.triangles));
        renderer.SetLit(false);
        renderer.SetHazy(false);
        _plates.push_back({renderer, sheet.ink});
    }
}

void Press::SetInks(const Inks& inks)
{
    for (const Plate& plate : _plates)
        if (plate.renderer)
            plate.renderer->SetColor(inks.*plate.ink);
}

} // namespace ZUB

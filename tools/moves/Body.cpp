#include "tools/moves/Body.h"

#include "platform/scene/Pose.h"
#include "platform/scene/Turning.h"
#include "views/entities/BattlerEntityViewElement.h"
#include "views/entities/WeaponEntityViewElement.h"

#include <algorithm>
#include <map>

using namespace Platform;

namespace
{

struct Part
{
    const char* name;
    Joint from; // the bone that moves the part
    Joint to;
};

constexpr Part k_parts[] = {
    {"head", Joint::Head, Joint::LeftBrow}, // the brow bone pivots around the middle of the head
    {"belly", Joint::Spine, Joint::Chest},
    {"chest", Joint::Chest, Joint::Neck},
    {"thigh", Joint::LeftThigh, Joint::LeftShin},
    {"thigh", Joint::RightThigh, Joint::RightShin}};

// The capsules' radii. Each capsule contains an eighth of its part's vertices, so that it lies mostly in the mesh.
std::vector<float> Radii(const FigureModel& model)
{
    const Skeleton& skeleton = model.skeleton;
    std::vector<Matrix> bones(skeleton.Size());
    ToFigure(skeleton, skeleton.Rest(), bones);
    const auto place = [&](Joint joint) { return bones[static_cast<std::size_t>(skeleton.Find(joint))].origin; };
    std::vector<float> radii;
    for (const Part& part : k_parts)
    {
        const Vector3 from = part.from == Joint::Head ? place(part.to) : place(part.from);
        const Capsule axis{part.name, from, place(part.to)};
        std::vector<float> distances;
        for (const SkinMesh::Vertex& vertex : model.mesh->Vertices())
            if (vertex.weights[0] > 140 && model.joints[vertex.bones[0]].bone == skeleton.Find(part.from))
                distances.push_back(-axis.DepthOf(vertex.position));
        std::ranges::sort(distances);
        radii.push_back(distances.empty() ? 0 : distances[distances.size() / 8]);
    }
    return radii;
}

// A sample of the vertices, dense enough that no limb fits between them.
std::vector<Vector3> PointsOf(const FigureModel& model)
{
    constexpr float k_spacing = 0.03F;
    std::vector<Vector3> points;
    for (const SkinMesh::Vertex& vertex : model.mesh->Vertices())
        if (std::ranges::none_of(points, [&](Vector3 known) { return Length(known - vertex.position) < k_spacing; }))
            points.push_back(vertex.position);
    return points;
}

// Caches a result for each model.
template <auto Work>
const auto& Cached(const std::shared_ptr<const FigureModel>& model)
{
    static std::map<std::shared_ptr<const FigureModel>, decltype(Work(*model))> s_known;
    const auto known = s_known.find(model);
    return known != s_known.end() ? known->second : s_known[model] = Work(*model);
}

} // namespace

float Capsule::DepthOf(Vector3 point) const
{
    const Vector3 way = to - from;
    const float length = Dot(way, way);
    const float share = length > 0 ? std::clamp(Dot(point - from, way) / length, 0.0F, 1.0F) : 0;
    return radius - Length(point - from - way * share);
}

Body Body::Of(ZUB::BattlerEntityViewElement& shown)
{
    using Place = ZUB::BattlerElementTransform;
    Body body;
    const Platform::Pose space = GetPose(shown.Object());
    body.place = space.position;
    const Figure& figure = shown.Figure();
    const auto& model = figure.GetModel();
    for (std::size_t i = 0; i < k_jointCount; i++)
        if (const int bone = model->skeleton.Find(static_cast<Joint>(i)); bone >= 0)
            body.joints[i] = space * figure.Place(bone).origin;
    for (const auto& [side, heel, toes] :
         {std::tuple(0U, Place::LeftFoot, Place::LeftToes), {1U, Place::RightFoot, Place::RightToes}})
    {
        const Vector3 back = shown.GetTransformPose(heel).position;
        const Vector3 front = shown.GetTransformPose(toes).position;
        body.soles[side] = back.y < front.y ? back : front;
    }
    const std::vector<float>& radii = Cached<Radii>(model);
    for (std::size_t i = 0; i < radii.size(); i++)
    {
        const Part& part = k_parts[i];
        body.parts.push_back(
            {part.name, body.At(part.from == Joint::Head ? part.to : part.from), body.At(part.to), radii[i]});
    }
    for (auto* element : shown.Object().FindAllBelow<ZUB::WeaponEntityViewElement>())
        for (const auto* held : element->Object().FindAllBelow<Platform::Figure>())
        {
            if (std::ranges::all_of(held->GetModel()->materials, &Platform::GltfModel::Material::isBright))
                continue; // glowing parts may intersect anything
            Weapon& weapon = body.weapons.emplace_back();
            weapon.name = element->Object().Name().substr(0, element->Object().Name().find('_'));
            const Platform::Pose hand = GetPose(held->Object());
            for (const Vector3 point : Cached<PointsOf>(held->GetModel()))
                weapon.points.push_back(hand * point);
        }
    return body;
}

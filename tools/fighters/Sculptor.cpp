#include "tools/fighters/Sculptor.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Art
{

using namespace Platform;

namespace
{

constexpr float k_softness = 0.022F; // metres over which skin goes from one bone to the next

bool IsSided(Joint joint) { return Mirrored(joint) != joint; }

} // namespace

Joints::Joints(const Build& build)
{
    const float leg = 0.83F * build.legs;
    const float hip = 0.085F + leg;
    hand = 1.6F * build.hands;
    thigh = {0.098F, hip, 0};
    knee = {0.125F, 0.085F + leg * 0.5F, 0.015F};
    ankle = {0.145F, 0.085F, -0.01F};
    toes = ankle + Vector3{0.012F, -0.045F, 0.12F * build.feet};
    hips = {0, hip + 0.03F, 0};
    spine = hips + Vector3{0, 0.1F, 0};
    chest = hips + Vector3{0, 0.27F, 0};
    neck = hips + Vector3{0, 0.53F, -0.005F};
    head = neck + Vector3{0, 0.07F, 0.01F};
    headRadius = 0.172F * build.head;
    face = head + Vector3{0, headRadius * 0.8F, 0.01F};
    crown = head + Vector3{0, headRadius * 2, 0};
    shoulder = neck + Vector3{0.045F, -0.035F, 0};
    arm = neck + Vector3{0.205F * build.shoulders, -0.065F, 0};
    constexpr float k_angle = 42 * std::numbers::pi_v<float> / 180;
    along = {std::cos(k_angle), -std::sin(k_angle), 0};
    palm = {-std::sin(k_angle), -std::cos(k_angle), 0};
    elbow = arm + along * (0.265F * build.arms);
    wrist = elbow + along * (0.245F * build.arms);
    knuckles = wrist + along * (0.082F * hand);
    fingertips = knuckles + along * (0.036F * hand);
    thumb = wrist + along * (0.025F * hand) + Vector3{0, 0, 0.03F * hand};
}

Sculptor::Sculptor() : joints({})
{
    _model.generator = "art";
    AddBone("Root", -1, {});
    _model.joints.push_back({});
}

Sculptor::Sculptor(const Build& body, float coarseness) : build(body), joints(body), _coarseness(coarseness)
{
    const Joints& j = joints;
    _model.generator = "art";
    AddBone(Joint::Hips, -1, j.hips);
    AddBone(Joint::Spine, BoneOf(Joint::Hips), j.spine);
    AddBone(Joint::Chest, BoneOf(Joint::Spine), j.chest);
    AddBone(Joint::Neck, BoneOf(Joint::Chest), j.neck);
    AddBone(Joint::Head, BoneOf(Joint::Neck), j.head);
    // Brows and eyes turn about the middle of the head, and so slide over the face.
    const Vector3 eye{0.4F * j.headRadius, 0, 0};
    AddBone(Joint::LeftBrow, BoneOf(Joint::Head), j.face);
    AddBone(Joint::RightBrow, BoneOf(Joint::Head), j.face);
    AddBone(Joint::LeftEye, BoneOf(Joint::Head), j.face - eye);
    AddBone(Joint::RightEye, BoneOf(Joint::Head), j.face + eye);
    AddBone(Joint::Mouth, BoneOf(Joint::Head), j.face - Vector3{0, 0.5F * j.headRadius, 0});
    const Vector3 knot = j.face + Vector3{0, 0.2F * j.headRadius, -1.0F * j.headRadius};
    int tail = BoneOf(Joint::Head);
    for (const int i : {0, 1, 2, 3})
    {
        AddBone(
            static_cast<Joint>(Index(Joint::Tail0) + static_cast<std::size_t>(i)), tail,
            knot - Vector3{0, 0.01F, 0.14F} * static_cast<float>(i));
        tail = static_cast<int>(_model.bones.size()) - 1;
    }
    for (const bool isLeft : {true, false})
    {
        const auto add = [&](Joint left, Joint parent, Vector3 right) {
            AddBone(
                isLeft ? left : Mirrored(left), BoneOf(isLeft ? parent : Mirrored(parent)),
                isLeft ? Left(right) : right);
        };
        add(Joint::LeftShoulder, Joint::Chest, j.shoulder);
        add(Joint::LeftArm, Joint::LeftShoulder, j.arm);
        add(Joint::LeftForearm, Joint::LeftArm, j.elbow);
        add(Joint::LeftHand, Joint::LeftForearm, j.wrist);
        add(Joint::LeftThumb, Joint::LeftHand, j.thumb);
        add(Joint::LeftFingers, Joint::LeftHand, j.knuckles);
        add(Joint::LeftFingertips, Joint::LeftFingers, j.fingertips);
        add(Joint::LeftThigh, Joint::Hips, j.thigh);
        add(Joint::LeftShin, Joint::LeftThigh, j.knee);
        add(Joint::LeftFoot, Joint::LeftShin, j.ankle);
        add(Joint::LeftToes, Joint::LeftFoot, j.toes);
        // Where a fist holds what lies along z.
        const Vector3 grip = j.wrist + j.along * (0.075F * j.hand) + j.palm * (0.026F * j.hand);
        AddBone(
            isLeft ? "LeftPalm" : "RightPalm", BoneOf(isLeft ? Joint::LeftHand : Joint::RightHand),
            isLeft ? Left(grip) : grip);
    }
    for (std::size_t i = 0; i < _model.bones.size(); i++)
        _model.joints.push_back(
            {static_cast<int>(i), Matrix::Of(_places[i], RotationOf(static_cast<int>(i)), {1, 1, 1}).Inverse()});
}

// Arms have x along them, so that clips can stretch them; all other bones stand as the figure does.
Quaternion Sculptor::RotationOf(int bone) const
{
    for (; bone >= 0; bone = _model.bones[static_cast<std::size_t>(bone)].parent)
    {
        const std::string& name = _model.bones[static_cast<std::size_t>(bone)].name;
        if (name == "RightArm" || name == "LeftArm")
            return name == "RightArm" ? TurnBetween({1, 0, 0}, joints.along)
                                      : TurnBetween({-1, 0, 0}, Left(joints.along));
    }
    return {};
}

void Sculptor::AddBone(std::string name, int parent, Vector3 place)
{
    const Vector3 from = parent < 0 ? Vector3() : _places[static_cast<std::size_t>(parent)];
    const Quaternion outside = RotationOf(parent).Inverse();
    _model.bones.push_back({std::move(name), parent, {outside * (place - from)}});
    _model.bones.back().rest.rotation = outside * RotationOf(static_cast<int>(_model.bones.size()) - 1);
    _places.push_back(place);
}

void Sculptor::AddBone(Joint joint, int parent, Vector3 place)
{
    AddBone(std::string(k_jointNames[Index(joint)]), parent, place);
}

int Sculptor::BoneOf(Joint joint) const
{
    return static_cast<int>(
        std::ranges::find(_model.bones, k_jointNames[Index(joint)], &Bone::name) - _model.bones.begin());
}

std::uint8_t Sculptor::Paint(std::string_view name, const Color& color, bool isBright)
{
    const auto found = std::ranges::find(_model.materials, name, &GltfModel::Material::name);
    if (found != _model.materials.end())
        return static_cast<std::uint8_t>(found - _model.materials.begin());
    _model.materials.push_back({std::string(name), color, isBright});
    return static_cast<std::uint8_t>(_model.materials.size() - 1);
}

Sculptor::Segment Sculptor::SegmentOf(Joint joint) const
{
    const Joints& j = joints;
    const auto place = [this](Joint of) { return _places[static_cast<std::size_t>(BoneOf(of))]; };
    const auto to = [&](Vector3 right) { return Segment{place(joint), place(joint).x < 0 ? Left(right) : right}; };
    switch (joint)
    {
    case Joint::Hips:
        return {j.hips - Vector3{0, 0.04F, 0}, j.spine};
    case Joint::Spine:
        return {j.spine, j.chest};
    case Joint::Chest:
        return {j.chest, j.neck - Vector3{0, 0.04F, 0}};
    case Joint::Neck:
        return {j.neck, j.head};
    case Joint::Head:
        return {j.head + Vector3{0, 0.04F, 0}, j.crown};
    case Joint::LeftShoulder:
    case Joint::RightShoulder:
        return to(Mix(j.shoulder, j.arm, 0.7F));
    case Joint::LeftArm:
    case Joint::RightArm:
        return to(j.elbow);
    case Joint::LeftForearm:
    case Joint::RightForearm:
        return to(j.wrist);
    case Joint::LeftHand:
    case Joint::RightHand:
        return to(j.knuckles);
    case Joint::LeftThigh:
    case Joint::RightThigh:
        return to(j.knee);
    case Joint::LeftShin:
    case Joint::RightShin:
        return to(j.ankle);
    case Joint::LeftFoot:
    case Joint::RightFoot:
        return to(j.toes);
    case Joint::LeftToes:
    case Joint::RightToes:
        return to(j.toes + Vector3{0, 0, 0.08F});
    case Joint::LeftFingers:
    case Joint::RightFingers:
        return to(j.fingertips);
    case Joint::LeftFingertips:
    case Joint::RightFingertips:
        return to(j.fingertips + j.along * 0.04F);
    case Joint::Tail0:
    case Joint::Tail1:
    case Joint::Tail2:
        return {place(joint), place(static_cast<Joint>(Index(joint) + 1))};
    case Joint::Tail3:
        return {place(joint), place(joint) - Vector3{0, 0, 0.2F}};
    default:
        return {place(joint), place(joint)};
    }
}

void Sculptor::Add(std::uint8_t color, const Solid& solid, std::span<const Joint> bones, const Look& look)
{
    const Box box = BoxAround(solid);
    Detail detail = look.detail;
    detail.error *= _coarseness;
    detail.cell *= std::cbrt(_coarseness);
    const Surface surface = MakeSurface(solid, box, detail);

    struct Candidate
    {
        int bone;
        Segment segment;
        int side;
    };
    std::vector<Candidate> candidates;
    const auto consider = [&](Joint joint) {
        const Segment segment = SegmentOf(joint);
        const int side = !IsSided(joint) ? 0 : _places[static_cast<std::size_t>(BoneOf(joint))].x < 0 ? -1 : 1;
        candidates.push_back({BoneOf(joint), segment, side});
    };
    for (const Joint joint : bones)
    {
        consider(joint);
        if (IsSided(joint))
            consider(Mirrored(joint));
    }

    const auto first = static_cast<std::uint32_t>(_model.vertices.size());
    for (std::size_t i = 0; i < surface.places.size(); i++)
    {
        SkinMesh::Vertex vertex;
        vertex.position = surface.places[i];
        vertex.normal = surface.normals[i];
        vertex.color = color;
        vertex.ink = static_cast<std::uint8_t>(std::clamp(look.ink * 128, 0.0F, 255.0F));
        // The largest ball that fits in behind the surface.
        float radius = 0.004F;
        for (float depth = 0.006F; depth < 0.3F; depth += 0.006F)
        {
            const float inside = -solid(vertex.position - vertex.normal * depth);
            if (inside <= 0)
                break;
            radius = std::max(radius, inside);
        }
        vertex.girth = look.isCloth ? 0 : static_cast<std::uint8_t>(std::min(2 * radius, 0.3F) / 0.002F);

        struct Pull
        {
            float distance;
            int bone;
            float share; // what lies between the legs hangs from both
        };
        std::vector<Pull> near;
        for (const auto& [bone, segment, side] : candidates)
        {
            const float across = static_cast<float>(side) * vertex.position.x;
            const bool isThigh = _model.bones[static_cast<std::size_t>(bone)].name.ends_with("Thigh");
            const float share = isThigh ? std::clamp(0.5F + across / 0.12F, 0.0F, 1.0F) : across < 0 ? 0.0F : 1.0F;
            if (share > 0)
                near.push_back({Rod(segment.from, 0, segment.to, 0)(vertex.position), bone, share});
        }
        std::ranges::sort(near, {}, &Pull::distance);
        near.resize(std::min<std::size_t>(near.size(), 4));
        if (near.empty())
            near.push_back({0, 0, 1});
        float sum = 0;
        std::array<float, 4> shares{};
        for (std::size_t k = 0; k < near.size(); k++)
        {
            shares[k] = std::exp(-(near[k].distance - near[0].distance) / k_softness) * near[k].share;
            shares[k] = shares[k] < 0.04F ? 0 : shares[k];
            sum += shares[k];
        }
        int left = 255;
        for (std::size_t k = near.size(); k-- > 0;)
        {
            const int weight = k == 0 ? left : static_cast<int>(std::lround(shares[k] / sum * 255));
            vertex.bones[k] = static_cast<std::uint8_t>(near[k].bone);
            vertex.weights[k] = static_cast<std::uint8_t>(weight);
            left -= weight;
        }
        _model.vertices.push_back(vertex);
    }
    for (const auto& triangle : surface.triangles)
        for (const std::uint32_t corner : triangle)
            _model.indices.push_back(first + corner);
    _parts.push_back({solid, box, first, _model.vertices.size()});
}

// What lies within another part needs no ink, which would shine through, and deep down no triangles either.
void Sculptor::HideBuried()
{
    constexpr float k_hidden = 0.0068F;
    constexpr float k_gone = 0.016F; // bending brings up less
    std::vector<bool> isGone(_model.vertices.size());
    for (const Part& part : _parts)
        for (std::size_t i = part.firstVertex; i < part.lastVertex; i++)
        {
            SkinMesh::Vertex& vertex = _model.vertices[i];
            float depth = 0;
            for (const Part& other : _parts)
                if (&other != &part && other.box.Contains(vertex.position))
                    depth = std::max(depth, -other.solid(vertex.position));
            isGone[i] = depth > k_gone;
            if (depth > k_hidden)
                vertex.ink = vertex.girth = 0;
        }
    std::vector<std::uint32_t> indices;
    for (std::size_t i = 0; i + 2 < _model.indices.size(); i += 3)
    {
        const std::uint32_t* corners = &_model.indices[i];
        if (!isGone[corners[0]] || !isGone[corners[1]] || !isGone[corners[2]])
            indices.insert(indices.end(), corners, corners + 3);
    }
    std::vector<std::uint32_t> numbers(_model.vertices.size(), UINT32_MAX);
    std::vector<SkinMesh::Vertex> vertices;
    for (std::uint32_t& index : indices)
    {
        if (numbers[index] == UINT32_MAX)
        {
            numbers[index] = static_cast<std::uint32_t>(vertices.size());
            vertices.push_back(_model.vertices[index]);
        }
        index = numbers[index];
    }
    _model.vertices = std::move(vertices);
    _model.indices = std::move(indices);
}

void Sculptor::AddPatch(
    std::uint8_t color, std::vector<Vector2> corners, Vector2 origin, const Solid& below, float lift, Joint bone)
{
    // So that the front looks along z.
    float area = 0;
    Vector2 middle;
    for (std::size_t i = 0; i < corners.size(); i++)
    {
        const Vector2 a = corners[i];
        const Vector2 b = corners[(i + 1) % corners.size()];
        area += a.x * b.y - a.y * b.x;
        middle = middle + a / static_cast<float>(corners.size());
    }
    if (area < 0)
        std::ranges::reverse(corners);
    std::vector<Vector2> edge;
    for (std::size_t i = 0; i < corners.size(); i++)
    {
        const Vector2 way = corners[(i + 1) % corners.size()] - corners[i];
        const int steps = std::max(1, static_cast<int>(std::ceil(Length(way) / 0.025F)));
        for (int k = 0; k < steps; k++)
            edge.push_back(corners[i] + way * (static_cast<float>(k) / static_cast<float>(steps)));
    }

    const auto first = static_cast<std::uint32_t>(_model.vertices.size());
    const auto add = [&](Vector2 point) {
        Vector3 place{origin.x + point.x, origin.y + point.y, 0.6F};
        for (int i = 0; i < 60 && below(place) > lift; i++)
            place.z -= std::max((below(place) - lift) * 0.8F, 0.0005F);
        SkinMesh::Vertex vertex;
        vertex.position = place;
        vertex.normal = NormalOf(below, place);
        vertex.color = color;
        vertex.ink = 0;
        vertex.girth = 0;
        vertex.bones[0] = static_cast<std::uint8_t>(BoneOf(bone));
        _model.vertices.push_back(vertex);
    };
    add(middle);
    float size = 0;
    for (const Vector2 point : edge)
        size = std::max(size, Length(point - middle));
    const std::uint32_t rings = size > 0.026F ? 2 : 1; // the larger, the more it has to bend
    const auto count = static_cast<std::uint32_t>(edge.size());
    for (std::uint32_t ring = 1; ring <= rings; ring++)
        for (const Vector2 point : edge)
            add(middle + (point - middle) * (static_cast<float>(ring) / static_cast<float>(rings)));
    const auto triangle = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        _model.indices.insert(_model.indices.end(), {first + a, first + b, first + c});
    };
    for (std::uint32_t i = 0; i < count; i++)
    {
        const std::uint32_t next = (i + 1) % count;
        triangle(0, 1 + i, 1 + next);
        if (rings == 1)
            continue;
        triangle(1 + i, 1 + count + i, 1 + count + next);
        triangle(1 + i, 1 + count + next, 1 + next);
    }
}

void Sculptor::Add(const Sculptor& piece)
{
    const std::size_t first = _model.vertices.size();
    std::vector<std::uint8_t> colors;
    for (const GltfModel::Material& material : piece._model.materials)
        colors.push_back(Paint(material.name, material.color, material.isBright));
    for (SkinMesh::Vertex vertex : piece._model.vertices)
    {
        vertex.color = colors[vertex.color];
        _model.vertices.push_back(vertex);
    }
    for (const std::uint32_t index : piece._model.indices)
        _model.indices.push_back(static_cast<std::uint32_t>(first) + index);
    for (Part part : piece._parts)
    {
        part.firstVertex += first;
        part.lastVertex += first;
        _parts.push_back(std::move(part));
    }
}

GltfModel Sculptor::Finish() &&
{
    HideBuried();
    return std::move(_model);
}

} // namespace Art

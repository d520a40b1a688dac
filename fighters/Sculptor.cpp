#include "fighters/Sculptor.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <numbers>

namespace Art
{

using namespace Platform;

namespace
{

constexpr float k_softness = 0.022F; // metres over which skin goes from one bone to the next

bool IsSided(Joint joint) { return Mirrored(joint) != joint; }

// Hangs from the bones of both.
SkinMesh::Vertex Mixed(const SkinMesh::Vertex& a, const SkinMesh::Vertex& b, float share)
{
    std::map<std::uint8_t, float> weights;
    for (std::size_t i = 0; i < 4; i++)
    {
        weights[a.bones[i]] += static_cast<float>(a.weights[i]) * (1 - share);
        weights[b.bones[i]] += static_cast<float>(b.weights[i]) * share;
    }
    std::vector<std::pair<float, std::uint8_t>> sorted;
    for (const auto& [bone, weight] : weights)
        sorted.push_back({weight, bone});
    std::ranges::sort(sorted, std::greater());
    sorted.resize(4);
    SkinMesh::Vertex result = a;
    int left = 255;
    for (std::size_t i = 4; i-- > 0;)
    {
        const int weight = i == 0 ? left : static_cast<int>(sorted[i].first);
        result.bones[i] = sorted[i].second;
        result.weights[i] = static_cast<std::uint8_t>(weight);
        left -= weight;
    }
    return result;
}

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

std::vector<Sculptor::Candidate> Sculptor::Candidates(std::span<const Joint> bones) const
{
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
    return candidates;
}

void Sculptor::Hang(SkinMesh::Vertex& vertex, const std::vector<Candidate>& candidates) const
{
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
}

void Sculptor::Add(std::uint8_t color, const Solid& solid, std::span<const Joint> bones, const Look& look)
{
    const Box box = BoxAround(solid);
    Detail detail = look.detail;
    detail.error *= _coarseness;
    detail.cell *= std::cbrt(_coarseness);
    const Surface surface = MakeSurface(solid, box, detail);

    const std::vector<Candidate> candidates = Candidates(bones);
    // Hollows lie in shade, whatever the light. Turns and hollows are evened out, or shade falls in blotches.
    std::vector<Vector4> tones;
    for (std::size_t i = 0; i < surface.places.size(); i++)
    {
        float hollow = 0;
        for (const float reach : {0.02F, 0.045F, 0.08F})
            hollow += std::clamp(1 - solid(surface.places[i] + surface.normals[i] * reach) / reach, 0.0F, 1.0F);
        const auto [x, y, z] = surface.normals[i];
        tones.push_back({x, y, z, hollow});
    }
    for (int round = 0; round < look.evenness; round++)
    {
        std::vector<Vector4> sums = tones;
        std::vector<float> counts(tones.size(), 1);
        for (const auto& [a, b, c] : surface.triangles)
            for (const auto& [from, to] : {std::pair(a, b), std::pair(b, c), std::pair(c, a)})
            {
                sums[from] = sums[from] + tones[to];
                counts[from] += 1;
            }
        for (std::size_t i = 0; i < tones.size(); i++)
            tones[i] = sums[i] * (1 / counts[i]);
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

        vertex.normal = Unit({tones[i].x, tones[i].y, tones[i].z});
        vertex.glow = static_cast<std::int8_t>(std::clamp(-look.shade * tones[i].w * 100, -120.0F, 120.0F));
        Hang(vertex, candidates);
        _model.vertices.push_back(vertex);
    }
    for (const auto& triangle : surface.triangles)
        for (const std::uint32_t corner : triangle)
            _model.indices.push_back(first + corner);
    _parts.push_back({solid, box, first, _model.vertices.size(), color, look.ink > 0, look.isSeamless, look.isCloth});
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
            bool isLedge = false; // the step down to another part: a seam is drawn there
            for (const Part& other : _parts)
                if (&other != &part && other.box.Contains(vertex.position))
                {
                    const float far = other.solid(vertex.position);
                    depth = std::max(depth, -far);
                    if (!other.isCloth) // which moves by itself and uncovers what is below
                        isGone[i] = isGone[i] || -far > k_gone;
                    isLedge |= std::abs(far) < 0.013F && HaveSeam(part, other) &&
                               Dot(NormalOf(other.solid, vertex.position), vertex.normal) < 0.8F;
                }
            if (isLedge)
                vertex.girth = 0, vertex.ink /= 3;
            isGone[i] = isGone[i] && !part.isCloth;
            if (depth > k_hidden)
                vertex.ink = vertex.girth = 0;
        }
    std::vector<std::uint32_t> indices;
    for (std::size_t i = 0; i + 2 < _model.indices.size(); i += 3)
    {
        const std::uint32_t* corners = &_model.indices[i];
        const Vector3 middle = (_model.vertices[corners[0]].position + _model.vertices[corners[1]].position +
                                _model.vertices[corners[2]].position) *
                               (1.0F / 3);
        // Corners may lie in different parts, with nothing between.
        const auto isBuried = [&] {
            return std::ranges::any_of(_parts, [&](const Part& part) {
                return (corners[0] < part.firstVertex || corners[0] >= part.lastVertex) && part.box.Contains(middle) &&
                       -part.solid(middle) > k_gone / 2;
            });
        };
        if (!isGone[corners[0]] || !isGone[corners[1]] || !isGone[corners[2]] || !isBuried())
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

void Sculptor::Draw(std::uint8_t color, const Stroke& stroke, const Solid& below, std::initializer_list<Joint> bones)
{
    const std::vector<Candidate> candidates = Candidates(std::span(bones.begin(), bones.size()));
    // Through all points, as a hand would.
    std::vector<Vector3> way;
    const auto point = [&](std::ptrdiff_t i) {
        return stroke.way[static_cast<std::size_t>(
            std::clamp<std::ptrdiff_t>(i, 0, static_cast<std::ptrdiff_t>(stroke.way.size()) - 1))];
    };
    for (std::ptrdiff_t i = 0; i + 1 < static_cast<std::ptrdiff_t>(stroke.way.size()); i++)
    {
        const Vector3 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
        const int steps = std::max(stroke.way.size() == 2 ? 3 : 2, static_cast<int>(Length(c - b) / 0.024F));
        for (int k = 0; k < steps; k++)
        {
            const float t = static_cast<float>(k) / static_cast<float>(steps);
            way.push_back(
                (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) *
                0.5F);
        }
    }
    way.push_back(stroke.way.back());
    const Vector3 eye = Unit(stroke.seenFrom);
    for (Vector3& place : way)
    {
        place = place + eye * 0.5F;
        for (int i = 0; i < 80 && below(place) > 0.0005F; i++)
            place = place - eye * std::max(below(place) * 0.8F, 0.0005F);
    }
    std::erase_if(way, [&](Vector3 place) { return below(place) > 0.002F; }); // beside the solid
    if (way.size() < 2)
        return;
    for (const float side : {1.0F, -1.0F})
    {
        if (side < 0 && !stroke.isDoubled)
            break;
        std::vector<Knot> knots;
        for (std::size_t i = 0; i < way.size(); i++)
        {
            Knot knot;
            knot.vertex.normal = NormalOf(below, way[i], 0.006F);
            knot.vertex.position = way[i] + knot.vertex.normal * stroke.lift;
            const Vector3 along = way[std::min(i + 1, way.size() - 1)] - way[i == 0 ? 0 : i - 1];
            knot.across = Unit(Cross(knot.vertex.normal, along));
            if (side < 0)
            {
                for (Vector3* vector : {&knot.vertex.position, &knot.vertex.normal, &knot.across})
                    *vector = Left(*vector);
                knot.across = knot.across * -1;
            }
            Hang(knot.vertex, candidates);
            knots.push_back(knot);
        }
        AddRibbon(knots, stroke.width, stroke.blunt, color, stroke.glow);
    }
}

// Thins out towards its ends, unless it is blunt.
void Sculptor::AddRibbon(const std::vector<Knot>& knots, float width, float blunt, std::uint8_t color, std::int8_t glow)
{
    const auto first = static_cast<std::uint32_t>(_model.vertices.size());
    for (std::size_t i = 0; i < knots.size(); i++)
    {
        const float t = static_cast<float>(i) / static_cast<float>(knots.size() - 1);
        const float thick = std::max(std::sqrt(std::max(4 * t * (1 - t), 0.0F)), blunt);
        for (const float edge : {-0.5F, 0.5F})
        {
            SkinMesh::Vertex vertex = knots[i].vertex;
            vertex.position = vertex.position + knots[i].across * (edge * width * thick);
            vertex.color = color;
            vertex.ink = vertex.girth = 0;
            vertex.glow = glow;
            _model.vertices.push_back(vertex);
        }
    }
    for (std::uint32_t i = 0; i + 1 < knots.size(); i++)
    {
        const std::uint32_t a = first + 2 * i;
        _model.indices.insert(_model.indices.end(), {a, a + 2, a + 1, a + 1, a + 2, a + 3});
    }
}

// Where two parts meet, a line runs around.
void Sculptor::DrawSeams()
{
    constexpr float k_step = 0.018F;
    const std::uint8_t ink = Paint("Ink", {0.086F, 0.063F, 0.133F, 1});
    const std::vector<std::uint32_t> indices = _model.indices;
    const std::vector<SkinMesh::Vertex> vertices = _model.vertices;
    for (std::size_t below = 0; below < _parts.size(); below++)
        for (std::size_t above = below + 1; above < _parts.size(); above++)
        {
            const Part& a = _parts[below];
            const Part& b = _parts[above];
            if (!HaveSeam(a, b))
                continue;
            std::vector<float> far(a.lastVertex - a.firstVertex, 1);
            bool isNear = false;
            for (std::size_t i = a.firstVertex; i < a.lastVertex; i++)
                if (b.box.Contains(vertices[i].position))
                {
                    far[i - a.firstVertex] = b.solid(vertices[i].position);
                    isNear = true;
                }
            if (!isNear)
                continue;
            // Each edge that the other surface crosses is a knot; triangles tie them together.
            std::map<std::pair<std::uint32_t, std::uint32_t>, std::size_t> numbers;
            std::vector<Knot> knots;
            std::vector<std::array<int, 2>> next;
            for (std::size_t i = 0; i + 2 < indices.size(); i += 3)
            {
                if (indices[i] < a.firstVertex || indices[i] >= a.lastVertex)
                    continue;
                std::vector<std::size_t> found;
                for (std::size_t k = 0; k < 3; k++)
                {
                    const std::uint32_t from = std::min(indices[i + k], indices[i + (k + 1) % 3]);
                    const std::uint32_t to = std::max(indices[i + k], indices[i + (k + 1) % 3]);
                    const float x = far[from - a.firstVertex];
                    const float y = far[to - a.firstVertex];
                    if ((x < 0) == (y < 0))
                        continue;
                    const auto [known, isNew] = numbers.try_emplace({from, to}, knots.size());
                    if (isNew)
                    {
                        float share = 0.5F; // halves until it is there: other solids have corners
                        for (float step = 0.25F; step > 0.005F; step /= 2)
                            share +=
                                (b.solid(Mix(vertices[from].position, vertices[to].position, share)) < 0) == (x < 0)
                                    ? step
                                    : -step;
                        Knot knot{Mixed(vertices[from], vertices[to], share), {}};
                        Vector3 place = Mix(vertices[from].position, vertices[to].position, share);
                        Vector3 normal;
                        for (int round = 0; round < 4; round++)
                        {
                            normal = NormalOf(a.solid, place, 0.003F);
                            place = place - normal * a.solid(place);
                            const Vector3 out = NormalOf(b.solid, place, 0.003F);
                            knot.across = out - normal * Dot(out, normal);
                            const float slope = std::max(Length(knot.across), 0.3F);
                            place = place - knot.across * std::clamp(b.solid(place) / (slope * slope), -0.01F, 0.01F);
                        }
                        knot.across = Unit(knot.across);
                        knot.vertex.normal = normal;
                        knot.vertex.position = place + normal * 0.0045F + knot.across * 0.003F;
                        knots.push_back(knot);
                        next.push_back({-1, -1});
                    }
                    found.push_back(known->second);
                }
                if (found.size() == 2)
                    for (const auto& [one, other] : {std::pair(found[0], found[1]), std::pair(found[1], found[0])})
                        next[one][next[one][0] < 0 ? 0 : 1] = static_cast<int>(other);
            }
            std::vector<bool> isDone(knots.size());
            const auto isHidden = [&](Vector3 place) {
                return std::ranges::any_of(_parts, [&](const Part& part) {
                    return &part != &a && &part != &b && part.box.Contains(place) && part.solid(place) < 0.001F;
                });
            };
            const auto follow = [&](std::size_t start) {
                std::vector<Knot> line;
                const auto end = [&] {
                    float length = 0;
                    for (std::size_t i = 1; i < line.size(); i++)
                        length += Length(line[i].vertex.position - line[i - 1].vertex.position);
                    if (length > 0.035F)
                    {
                        if (Dot(Cross(line[1].vertex.position - line[0].vertex.position, line[0].across),
                                line[0].vertex.normal) < 0)
                            std::ranges::reverse(line);
                        AddRibbon(line, 0.011F, 0.75F, ink);
                    }
                    line.clear();
                };
                int at = static_cast<int>(start);
                int last = at;
                while (at >= 0 && !isDone[static_cast<std::size_t>(at)])
                {
                    const auto here = static_cast<std::size_t>(at);
                    isDone[here] = true;
                    if (isHidden(knots[here].vertex.position))
                        end();
                    else if (line.empty() || Length(knots[here].vertex.position - line.back().vertex.position) > k_step)
                        line.push_back(knots[here]);
                    const int before = std::exchange(last, at);
                    at = next[here][next[here][0] == before ? 1 : 0];
                }
                if (at >= 0 && !line.empty()) // a ring
                    line.push_back(knots[static_cast<std::size_t>(at)]);
                end();
            };
            for (const bool isEnd : {true, false})
                for (std::size_t i = 0; i < knots.size(); i++)
                    if (!isDone[i] && (!isEnd || next[i][1] < 0))
                        follow(i);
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
    DrawSeams();
    HideBuried();
    return std::move(_model);
}

} // namespace Art

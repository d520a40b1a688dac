#include "platform/figure/Gltf.h"
#include "platform/scene/Turning.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <numeric>

namespace Platform
{
namespace
{

using Json = nlohmann::json;

constexpr float k_maxError = 0.004F; // largest error from an omitted key frame: half a degree, or 4 mm

Vector3 Mirrored(Vector3 vector) { return {-vector.x, vector.y, vector.z}; }
Quaternion Mirrored(const Quaternion& rotation) { return {rotation.x, -rotation.y, -rotation.z, rotation.w}; }

// Rounded numbers keep the JSON small, and the same on all machines.
double Short(float number) { return std::round(static_cast<double>(number) * 1e5) / 1e5 + 0.0; }
Json Numbers(std::initializer_list<float> numbers)
{
    Json list = Json::array();
    for (const float number : numbers)
        list.push_back(Short(number));
    return list;
}
float Linear(float stored) { return stored <= 0.04045F ? stored / 12.92F : std::pow((stored + 0.055F) / 1.055F, 2.4F); }

class Writer
{
public:
    explicit Writer(const GltfModel& model) : _model(model) {}

    std::string Write()
    {
        _json["asset"] = {{"version", "2.0"}, {"generator", _model.generator}};
        WriteBones();
        if (!_model.vertices.empty())
            WriteMesh();
        if (_model.clip)
            WriteClip(*_model.clip);
        if (!_data.empty())
            _json["buffers"] = Json::array({{{"byteLength", _data.size()}}});

        std::string description = _json.dump();
        description.resize((description.size() + 3) / 4 * 4, ' ');
        std::string file;
        const auto word = [&](std::size_t value) {
            const auto bytes = static_cast<std::uint32_t>(value);
            file.append(reinterpret_cast<const char*>(&bytes), 4);
        };
        word(0x46546C67);
        word(2);
        word(12 + 8 + description.size() + (_data.empty() ? 0 : 8 + _data.size()));
        word(description.size());
        word(0x4E4F534A);
        file += description;
        if (!_data.empty())
        {
            word(_data.size());
            word(0x004E4942);
            file += _data;
        }
        return file;
    }

private:
    void WriteBones()
    {
        Json nodes = Json::array();
        Json roots = Json::array();
        for (std::size_t i = 0; i < _model.bones.size(); i++)
        {
            const Bone& bone = _model.bones[i];
            Json node{{"name", bone.name}};
            const Vector3 position = Mirrored(bone.rest.position);
            if (position != Vector3())
                node["translation"] = Numbers({position.x, position.y, position.z});
            const Quaternion rotation = Mirrored(bone.rest.rotation);
            if (bone.rest.rotation != Quaternion())
                node["rotation"] = Numbers({rotation.x, rotation.y, rotation.z, rotation.w});
            if (bone.rest.scale != Vector3{1, 1, 1})
                node["scale"] = Numbers({bone.rest.scale.x, bone.rest.scale.y, bone.rest.scale.z});
            nodes.push_back(std::move(node));
            if (bone.parent < 0)
                roots.push_back(i);
            else
                nodes[static_cast<std::size_t>(bone.parent)]["children"].push_back(i);
        }
        if (!_model.vertices.empty())
        {
            roots.push_back(nodes.size());
            nodes.push_back({{"name", "Mesh"}, {"mesh", 0}, {"skin", 0}});
        }
        _json["nodes"] = std::move(nodes);
        _json["scenes"] = Json::array({{{"nodes", std::move(roots)}}});
        _json["scene"] = 0;
    }

    // A primitive for each material, with the vertices that have its colour.
    void WriteMesh()
    {
        Json materials = Json::array();
        Json primitives = Json::array();
        for (std::size_t i = 0; i < _model.materials.size(); i++)
        {
            const auto& [name, color, isBright] = _model.materials[i];
            Json surface{{"metallicFactor", 0}};
            surface["baseColorFactor"] = Numbers({Linear(color.r), Linear(color.g), Linear(color.b), color.a});
            materials.push_back({{"name", name}, {"pbrMetallicRoughness", std::move(surface)}});
            if (isBright)
                materials.back()["emissiveFactor"] = Numbers({Linear(color.r), Linear(color.g), Linear(color.b)});

            std::vector<std::uint32_t> numbers(_model.vertices.size());
            std::vector<const SkinMesh::Vertex*> vertices;
            for (std::size_t k = 0; k < _model.vertices.size(); k++)
            {
                numbers[k] = static_cast<std::uint32_t>(vertices.size());
                if (_model.vertices[k].color == i)
                    vertices.push_back(&_model.vertices[k]);
            }
            std::vector<std::uint16_t> corners;
            for (std::size_t k = 0; k + 2 < _model.indices.size(); k += 3)
            {
                if (_model.vertices[_model.indices[k]].color != i)
                    continue;
                for (const std::size_t corner : {k, k + 2, k + 1})
                    corners.push_back(static_cast<std::uint16_t>(numbers[_model.indices[corner]]));
            }
            if (corners.empty())
                continue;
            Json attributes = Attributes(vertices);
            const std::size_t indices = Accessor(corners, 5123, "SCALAR", corners.size());
            primitives.push_back({{"attributes", std::move(attributes)}, {"indices", indices}, {"material", i}});
        }
        _json["materials"] = std::move(materials);
        _json["meshes"] = Json::array({{{"primitives", std::move(primitives)}}});

        std::vector<float> matrices;
        Json bones = Json::array();
        for (const auto& [bone, matrix] : _model.joints)
        {
            bones.push_back(bone);
            const Vector3 x = Mirrored(matrix.x) * -1;
            const Vector3 y = Mirrored(matrix.y);
            const Vector3 z = Mirrored(matrix.z);
            const Vector3 origin = Mirrored(matrix.origin);
            matrices.insert(
                matrices.end(),
                {x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, origin.x, origin.y, origin.z, 1});
        }
        const std::size_t inverse = Accessor(matrices, 5126, "MAT4", _model.joints.size());
        _json["skins"] = Json::array({{{"joints", std::move(bones)}, {"inverseBindMatrices", inverse}}});
    }

    Json Attributes(const std::vector<const SkinMesh::Vertex*>& vertices)
    {
        std::vector<float> positions;
        std::vector<std::int8_t> normals;
        std::vector<std::uint8_t> joints;
        std::vector<std::uint8_t> weights;
        std::vector<std::uint8_t> lines;
        Vector3 least = Mirrored(vertices.front()->position);
        Vector3 most = least;
        for (const SkinMesh::Vertex* vertex : vertices)
        {
            const Vector3 position = Mirrored(vertex->position);
            positions.insert(positions.end(), {position.x, position.y, position.z});
            least = {std::min(least.x, position.x), std::min(least.y, position.y), std::min(least.z, position.z)};
            most = {std::max(most.x, position.x), std::max(most.y, position.y), std::max(most.z, position.z)};
            const Vector3 normal = Mirrored(vertex->normal) * 127;
            for (const float part : {normal.x, normal.y, normal.z, 0.0F})
                normals.push_back(static_cast<std::int8_t>(std::lround(part)));
            joints.insert(joints.end(), vertex->bones.begin(), vertex->bones.end());
            weights.insert(weights.end(), vertex->weights.begin(), vertex->weights.end());
            lines.insert(lines.end(), {vertex->ink, vertex->girth, static_cast<std::uint8_t>(vertex->glow), 0});
        }
        const std::size_t count = vertices.size();
        Json attributes;
        attributes["POSITION"] = Accessor(positions, 5126, "VEC3", count);
        _json["accessors"].back()["min"] = Json::array({least.x, least.y, least.z});
        _json["accessors"].back()["max"] = Json::array({most.x, most.y, most.z});
        attributes["NORMAL"] = Accessor(normals, 5120, "VEC3", count, true, 4);
        attributes["JOINTS_0"] = Accessor(joints, 5121, "VEC4", count);
        attributes["WEIGHTS_0"] = Accessor(weights, 5121, "VEC4", count, true);
        attributes["_LINE"] = Accessor(lines, 5121, "VEC4", count);
        return attributes;
    }

    void WriteClip(const FigureClip& clip)
    {
        const Skeleton skeleton(_model.bones);
        const std::vector<std::size_t> moments = NeededMoments(clip);
        std::vector<float> times;
        for (const std::size_t moment : moments)
            times.push_back(static_cast<float>(moment) / clip.KeysPerSecond());
        const std::size_t input = Accessor(times, 5126, "SCALAR", times.size());
        _json["accessors"].back()["min"] = Json::array({times.front()});
        _json["accessors"].back()["max"] = Json::array({times.back()});

        std::vector<Posture> postures;
        for (const float time : times)
            clip.Sample(skeleton, time, postures.emplace_back(skeleton.Size()));
        Json channels = Json::array();
        Json samplers = Json::array();
        const auto add = [&](int bone, const char* path, std::size_t output) {
            channels.push_back({{"sampler", samplers.size()}, {"target", {{"node", bone}, {"path", path}}}});
            samplers.push_back({{"input", input}, {"output", output}});
        };
        for (const Joint joint : clip.Joints())
        {
            const int bone = skeleton.Find(joint);
            if (bone < 0)
                continue;
            std::vector<std::int16_t> rotations;
            std::vector<float> positions;
            std::vector<float> scales;
            const BonePose& rest = _model.bones[static_cast<std::size_t>(bone)].rest;
            bool moves = false;
            bool stretches = false;
            for (const Posture& posture : postures)
            {
                const BonePose& pose = posture[static_cast<std::size_t>(bone)];
                const Quaternion turn = Mirrored(pose.rotation);
                for (const float part : {turn.x, turn.y, turn.z, turn.w})
                    rotations.push_back(static_cast<std::int16_t>(std::lround(part * 32767)));
                const Vector3 position = Mirrored(pose.position);
                positions.insert(positions.end(), {position.x, position.y, position.z});
                scales.insert(scales.end(), {pose.scale.x, pose.scale.y, pose.scale.z});
                moves = moves || Length(pose.position - rest.position) > 1e-4F;
                stretches = stretches || Length(pose.scale - rest.scale) > 1e-4F;
            }
            add(bone, "rotation", Accessor(rotations, 5122, "VEC4", times.size(), true));
            if (moves)
                add(bone, "translation", Accessor(positions, 5126, "VEC3", times.size()));
            if (stretches)
                add(bone, "scale", Accessor(scales, 5126, "VEC3", times.size()));
        }
        _json["animations"] = Json::array({{{"channels", std::move(channels)}, {"samplers", std::move(samplers)}}});
    }
    // The key frames: moments that can't be interpolated from their neighbours.
    static std::vector<std::size_t> NeededMoments(const FigureClip& clip)
    {
        std::vector<std::size_t> moments{0};
        while (moments.back() + 1 < clip.Moments())
        {
            std::size_t next = moments.back() + 1;
            while (next + 1 < clip.Moments() && IsEven(clip, moments.back(), next + 1))
                next++;
            moments.push_back(next);
        }
        return moments;
    }
    static bool IsEven(const FigureClip& clip, std::size_t first, std::size_t last)
    {
        for (std::size_t moment = first + 1; moment < last; moment++)
        {
            const float share = static_cast<float>(moment - first) / static_cast<float>(last - first);
            for (std::size_t i = 0; i < clip.Joints().size(); i++)
            {
                const FigureClip::Key& a = clip.At(first, i);
                const FigureClip::Key& b = clip.At(last, i);
                const FigureClip::Key& key = clip.At(moment, i);
                const Quaternion left = Mix(a.rotation, b.rotation, share).Inverse() * key.rotation;
                if (std::abs(left.x) + std::abs(left.y) + std::abs(left.z) > k_maxError ||
                    Length(Mix(a.offset, b.offset, share) - key.offset) > k_maxError ||
                    Length(Mix(a.scale, b.scale, share) - key.scale) > k_maxError * 2)
                    return false;
            }
        }
        return true;
    }

    // Stores the values and returns the index of their accessor.
    template <typename T>
    std::size_t Accessor(
        const std::vector<T>& numbers, int component, const char* type, std::size_t count, bool isNormalized = false,
        std::size_t stride = 0)
    {
        _data.resize((_data.size() + 3) / 4 * 4);
        const std::size_t length = numbers.size() * sizeof(T);
        Json view{{"buffer", 0}, {"byteOffset", _data.size()}, {"byteLength", length}};
        if (stride != 0)
            view["byteStride"] = stride;
        _data.append(reinterpret_cast<const char*>(numbers.data()), length);
        _data.resize((_data.size() + 3) / 4 * 4);
        _json["bufferViews"].push_back(std::move(view));
        Json accessor{
            {"bufferView", _json["bufferViews"].size() - 1},
            {"componentType", component},
            {"type", type},
            {"count", count}};
        if (isNormalized)
            accessor["normalized"] = true;
        _json["accessors"].push_back(std::move(accessor));
        return _json["accessors"].size() - 1;
    }

    const GltfModel& _model;
    Json _json;
    std::string _data;
};

} // namespace

std::string WriteGlb(const GltfModel& model) { return Writer(model).Write(); }

} // namespace Platform

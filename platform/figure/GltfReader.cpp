#include "platform/figure/Gltf.h"
#include "platform/scene/Turning.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>
#include <stdexcept>

namespace Platform
{
namespace
{

using Json = nlohmann::json;

constexpr std::size_t k_maxNodes = 1024;
constexpr std::size_t k_maxNumbers = std::size_t{1} << 24; // limit for all accessors of a file together
constexpr float k_maxSeconds = 600;
constexpr float k_keysPerSecond = 60;

// In glTF, x points to the model's left; in the engine, it points to the right. So everything is mirrored.
Vector3 Mirrored(Vector3 vector) { return {-vector.x, vector.y, vector.z}; }
Quaternion Mirrored(const Quaternion& rotation) { return {rotation.x, -rotation.y, -rotation.z, rotation.w}; }
Matrix Mirrored(const Matrix& matrix)
{
    return {Mirrored(matrix.x) * -1, Mirrored(matrix.y), Mirrored(matrix.z), Mirrored(matrix.origin)};
}

Matrix MatrixAt(const std::vector<float>& numbers, std::size_t first)
{
    const auto column = [&](std::size_t i) {
        return Vector3{numbers[first + i], numbers[first + i + 1], numbers[first + i + 2]};
    };
    return Mirrored(Matrix{column(0), column(4), column(8), column(12)});
}

BonePose PoseOf(const Matrix& matrix)
{
    const bool isMirrored = Dot(Cross(matrix.x, matrix.y), matrix.z) < 0;
    const float side = isMirrored ? -1.0F : 1.0F;
    return {
        matrix.origin,
        RotationOf({matrix.x * side, matrix.y, matrix.z, {}}),
        {Length(matrix.x) * side, Length(matrix.y), Length(matrix.z)}};
}

class Reader
{
public:
    Reader(std::string_view file, std::string_view source) : _source(source)
    {
        if (file.size() < 20 || Word(file, 0) != 0x46546C67 || Word(file, 4) != 2)
            Fail("not a .glb file of version 2");
        const std::size_t length = Word(file, 12);
        if (Word(file, 16) != 0x4E4F534A || length > file.size() - 20)
            Fail("its description is cut off");
        _json = Json::parse(file.substr(20, length), nullptr, false);
        if (!_json.is_object())
            Fail("its description is damaged");
        const std::size_t next = 20 + length;
        if (file.size() < next + 8)
            return;
        if (Word(file, next + 4) != 0x004E4942 || Word(file, next) > file.size() - next - 8)
            Fail("its data are cut off");
        _data = file.substr(next + 8, Word(file, next));
    }

    GltfModel Read()
    {
        if (const Json* asset = Member(_json, "asset"); asset && asset->contains("generator"))
            _model.generator = Text(*asset, "generator");
        ReadNodes();
        ReadMaterials();
        PlaceBones();
        std::vector<std::pair<std::size_t, const Json*>> shown;
        for (std::size_t i = 0; i < Size("nodes"); i++)
        {
            if (const Json& node = Item("nodes", i); node.contains("mesh") && _isReached[i])
                shown.push_back({i, &node});
        }
        CollectJoints(shown);
        for (const auto& [index, node] : shown)
            ReadMesh(index, *node);
        if (Size("animations") > 0)
            ReadAnimation(Item("animations", 0));
        return std::move(_model);
    }

    [[noreturn]] void Fail(std::string_view text) const
    {
        throw std::runtime_error(std::string(_source) + ": " + std::string(text));
    }

private:
    static std::uint32_t Word(std::string_view bytes, std::size_t at)
    {
        std::uint32_t word = 0;
        std::memcpy(&word, bytes.data() + at, 4);
        return word;
    }

    // ---- The JSON chunk

    static const Json* Member(const Json& object, const char* name)
    {
        if (!object.is_object())
            return nullptr;
        const auto found = object.find(name);
        return found == object.end() ? nullptr : &*found;
    }
    std::size_t Size(const char* list) const
    {
        const Json* items = Member(_json, list);
        return items && items->is_array() ? items->size() : 0;
    }
    const Json& Item(const char* list, std::size_t index) const
    {
        if (index >= Size(list))
            Fail(std::string("it names one of its ") + list + " that isn't there");
        return _json[list][index];
    }
    std::size_t Whole(const Json& object, const char* name, std::size_t usual = SIZE_MAX) const
    {
        const Json* value = Member(object, name);
        if (!value && usual != SIZE_MAX)
            return usual;
        if (!value || !value->is_number_integer() || (value->is_number_integer() && value->get<std::int64_t>() < 0) ||
            value->get<std::uint64_t>() > 0xFFFFFFFF)
            Fail(std::string("expected a whole number for ") + name);
        return value->get<std::size_t>();
    }
    std::string Text(const Json& object, const char* name) const
    {
        const Json* value = Member(object, name);
        return value && value->is_string() ? value->get<std::string>() : std::string();
    }
    // Reads a list of numbers. Empty when the object has no member of that name.
    std::vector<float> Numbers(const Json& object, const char* name, std::size_t count) const
    {
        const Json* list = Member(object, name);
        if (!list)
            return {};
        std::vector<float> numbers;
        if (list->is_array() && list->size() == count)
        {
            for (const Json& item : *list)
            {
                if (item.is_number() && std::isfinite(item.get<float>()))
                    numbers.push_back(item.get<float>());
            }
        }
        if (numbers.size() != count)
            Fail(std::string("expected ") + std::to_string(count) + " numbers for " + name);
        return numbers;
    }

    // ---- The binary chunk

    struct Data
    {
        std::vector<float> numbers;
        std::size_t count = 0;
        std::size_t width = 0; // numbers per item, such as 3 for a vector
        bool isNormalized = false;
    };
    Data Accessor(std::size_t index, std::size_t width)
    {
        static const std::map<std::string, std::size_t, std::less<>> k_widths{
            {"SCALAR", 1}, {"VEC2", 2}, {"VEC3", 3}, {"VEC4", 4}, {"MAT4", 16}};
        const Json& accessor = Item("accessors", index);
        const auto type = k_widths.find(Text(accessor, "type"));
        if (type == k_widths.end() || (width != 0 && type->second != width) || accessor.contains("sparse"))
            Fail("it keeps data in a form that isn't known");
        Data data{{}, Whole(accessor, "count"), type->second};
        if (data.count > _numbersLeft / data.width)
            Fail("it is too large");
        _numbersLeft -= data.count * data.width;
        const std::size_t component = Whole(accessor, "componentType");
        std::size_t size = 4;
        if (component == 5120 || component == 5121)
            size = 1;
        else if (component == 5122 || component == 5123)
            size = 2;
        else if (component != 5125 && component != 5126)
            Fail("it keeps data in a form that isn't known");
        data.numbers.resize(data.count * data.width);
        if (!accessor.contains("bufferView") || data.count == 0)
            return data;

        const Json& view = Item("bufferViews", Whole(accessor, "bufferView"));
        const std::size_t start = Whole(view, "byteOffset", 0);
        const std::size_t length = Whole(view, "byteLength");
        const std::size_t offset = Whole(accessor, "byteOffset", 0);
        const std::size_t stride = Whole(view, "byteStride", size * data.width);
        if (Whole(view, "buffer") != 0 || start > _data.size() || length > _data.size() - start ||
            stride < size * data.width || stride > 255 + size * data.width ||
            offset + (data.count - 1) * stride + size * data.width > length)
            Fail("it names data beyond its end");
        const Json* normalized = Member(accessor, "normalized");
        data.isNormalized = normalized && normalized->is_boolean() && normalized->get<bool>();
        for (std::size_t i = 0; i < data.count; i++)
        {
            const char* item = _data.data() + start + offset + i * stride;
            for (std::size_t k = 0; k < data.width; k++)
            {
                const float number = Number(item + k * size, component, data.isNormalized);
                if (!std::isfinite(number))
                    Fail("it holds a number that is none");
                data.numbers[i * data.width + k] = number;
            }
        }
        return data;
    }
    template <typename T>
    static float As(const char* bytes, bool isNormalized)
    {
        T value;
        std::memcpy(&value, bytes, sizeof(T));
        const float number = static_cast<float>(value);
        return isNormalized ? std::max(number / static_cast<float>(std::numeric_limits<T>::max()), -1.0F) : number;
    }
    static float Number(const char* bytes, std::size_t component, bool isNormalized)
    {
        switch (component)
        {
        case 5120:
            return As<std::int8_t>(bytes, isNormalized);
        case 5121:
            return As<std::uint8_t>(bytes, isNormalized);
        case 5122:
            return As<std::int16_t>(bytes, isNormalized);
        case 5123:
            return As<std::uint16_t>(bytes, isNormalized);
        case 5125:
            return As<std::uint32_t>(bytes, isNormalized); // a float holds all valid indices exactly
        default:
            return As<float>(bytes, false);
        }
    }

    // ---- Bones: all nodes, except those that only carry a mesh

    void ReadNodes()
    {
        const std::size_t count = Size("nodes");
        if (count > k_maxNodes)
            Fail("it has too many nodes");
        std::vector<bool> isChild(count);
        for (std::size_t i = 0; i < count; i++)
        {
            for (const std::size_t child : Children(Item("nodes", i)))
            {
                Item("nodes", child);
                isChild[child] = true;
            }
        }
        _bones.assign(count, -1);
        _isReached.assign(count, false);
        std::vector<std::pair<std::size_t, int>> waiting; // a stack of nodes to visit, each with its parent bone
        for (std::size_t i = count; i-- > 0;)
        {
            if (!isChild[i])
                waiting.push_back({i, -1});
        }
        while (!waiting.empty())
        {
            const auto [index, parent] = waiting.back();
            waiting.pop_back();
            if (_isReached[index])
                Fail("its nodes hang together in a circle");
            _isReached[index] = true;
            const Json& node = Item("nodes", index);
            const std::vector<std::size_t> children = Children(node);
            if (!node.contains("skin") || !children.empty())
            {
                _bones[index] = static_cast<int>(_model.bones.size());
                _model.bones.push_back({Text(node, "name"), parent, Rest(node)});
            }
            for (std::size_t i = children.size(); i-- > 0;)
                waiting.push_back({children[i], _bones[index]});
        }
    }
    std::vector<std::size_t> Children(const Json& node) const
    {
        const Json* list = Member(node, "children");
        std::vector<std::size_t> children;
        if (!list)
            return children;
        for (const Json& item : *list)
        {
            if (!item.is_number_unsigned())
                Fail("a node's child has no number");
            children.push_back(item.get<std::size_t>());
        }
        return children;
    }
    BonePose Rest(const Json& node) const
    {
        if (const std::vector<float> numbers = Numbers(node, "matrix", 16); !numbers.empty())
            return PoseOf(MatrixAt(numbers, 0));
        BonePose rest;
        if (const std::vector<float> n = Numbers(node, "translation", 3); !n.empty())
            rest.position = Mirrored(Vector3{n[0], n[1], n[2]});
        if (const std::vector<float> n = Numbers(node, "rotation", 4); !n.empty())
            rest.rotation = Mix(Mirrored(Quaternion{n[0], n[1], n[2], n[3]}), {}, 0);
        if (const std::vector<float> n = Numbers(node, "scale", 3); !n.empty())
            rest.scale = {n[0], n[1], n[2]};
        return rest;
    }
    void PlaceBones()
    {
        for (const Bone& bone : _model.bones)
        {
            const Matrix own = Matrix::Of(bone.rest.position, bone.rest.rotation, bone.rest.scale);
            _places.push_back(bone.parent < 0 ? own : _places[static_cast<std::size_t>(bone.parent)] * own);
        }
    }

    void ReadMaterials()
    {
        for (std::size_t i = 0; i < Size("materials"); i++)
        {
            const Json& material = Item("materials", i);
            GltfModel::Material result{Text(material, "name")};
            if (const Json* surface = Member(material, "pbrMetallicRoughness"))
            {
                if (const std::vector<float> n = Numbers(*surface, "baseColorFactor", 4); !n.empty())
                    result.color = {Stored(n[0]), Stored(n[1]), Stored(n[2]), n[3]};
            }
            if (const std::vector<float> n = Numbers(material, "emissiveFactor", 3); !n.empty())
                result.isBright = n[0] + n[1] + n[2] > 0;
            _model.materials.push_back(result);
        }
        if (_model.materials.empty())
            _model.materials.emplace_back();
        _model.materials.resize(std::min(_model.materials.size(), SkinMesh::k_maxColors));
    }
    // Converts a linear colour component, as in the file, to sRGB.
    static float Stored(float linear)
    {
        linear = std::clamp(linear, 0.0F, 1.0F);
        return linear <= 0.0031308F ? linear * 12.92F : 1.055F * std::pow(linear, 1 / 2.4F) - 0.055F;
    }

    // ---- The mesh

    // Collects the bones to which the meshes are bound. If there are more than can be drawn, those farthest from the
    // root, such as fingertips, are replaced by their parents.
    void CollectJoints(const std::vector<std::pair<std::size_t, const Json*>>& shown)
    {
        for (const auto& [index, node] : shown)
        {
            if (node->contains("skin"))
                ReadSkin(Whole(*node, "skin"));
            else if (_bones[index] >= 0)
                _fromFigure.emplace(_bones[index], _places[static_cast<std::size_t>(_bones[index])].Inverse());
        }
        std::vector<std::pair<int, int>> byDepth;
        for (const auto& [bone, matrix] : _fromFigure)
        {
            int depth = 0;
            for (int i = bone; i >= 0; i = _model.bones[static_cast<std::size_t>(i)].parent)
                depth++;
            byDepth.push_back({depth, bone});
        }
        std::ranges::sort(byDepth);
        for (std::size_t i = 0; i < std::min(byDepth.size(), SkinMesh::k_maxBones); i++)
        {
            const int bone = byDepth[i].second;
            _numbers[bone] = static_cast<std::uint8_t>(i);
            _model.joints.push_back({bone, _fromFigure[bone]});
        }
    }
    void ReadSkin(std::size_t index)
    {
        if (_skins.contains(index))
            return;
        const Json& skin = Item("skins", index);
        std::vector<int>& joints = _skins[index];
        const Json* list = Member(skin, "joints");
        if (!list || !list->is_array() || list->empty() || list->size() > k_maxNodes)
            Fail("its skin has no joints");
        Data matrices;
        if (skin.contains("inverseBindMatrices"))
            matrices = Accessor(Whole(skin, "inverseBindMatrices"), 16);
        for (const Json& item : *list)
        {
            const std::size_t node = item.is_number_unsigned() ? item.get<std::size_t>() : SIZE_MAX;
            if (node >= _bones.size() || _bones[node] < 0)
                Fail("its skin hangs from a node that isn't there");
            const std::size_t i = joints.size();
            const Matrix matrix = i < matrices.count ? MatrixAt(matrices.numbers, i * 16) : Matrix();
            joints.push_back(_bones[node]);
            _fromFigure.emplace(_bones[node], matrix);
        }
    }
    std::uint8_t Number(int bone) const
    {
        for (int i = bone; i >= 0; i = _model.bones[static_cast<std::size_t>(i)].parent)
        {
            if (const auto found = _numbers.find(i); found != _numbers.end())
                return found->second;
        }
        return 0;
    }

    void ReadMesh(std::size_t index, const Json& node)
    {
        const Json& mesh = Item("meshes", Whole(node, "mesh"));
        const std::vector<int>* skin = node.contains("skin") ? &_skins[Whole(node, "skin")] : nullptr;
        const Json* primitives = Member(mesh, "primitives");
        if (!primitives || !primitives->is_array())
            Fail("it has a mesh without triangles");
        for (const Json& primitive : *primitives)
        {
            if (Whole(primitive, "mode", 4) == 4) // glTF's number for triangles
                ReadTriangles(primitive, skin, _bones[index]);
        }
    }
    void ReadTriangles(const Json& primitive, const std::vector<int>* skin, int bone)
    {
        const Json* attributes = Member(primitive, "attributes");
        if (!attributes)
            Fail("it has a mesh without vertices");
        const auto read = [&](const char* name, std::size_t width) {
            return attributes->contains(name) ? Accessor(Whole(*attributes, name), width) : Data();
        };
        const Data positions = read("POSITION", 3);
        const Data normals = read("NORMAL", 3);
        const Data joints = read("JOINTS_0", 4);
        const Data weights = read("WEIGHTS_0", 4);
        const Data lines = read("_LINE", 4);
        const std::size_t first = _model.vertices.size();
        if (first + positions.count > k_maxNumbers / 16)
            Fail("it is too large");
        // The vertices of a mesh without a skin are in its node's space.
        const Matrix place = skin || bone < 0 ? Matrix() : _places[static_cast<std::size_t>(bone)];
        for (std::size_t i = 0; i < positions.count; i++)
        {
            SkinMesh::Vertex vertex;
            const auto at = [i](const Data& data) {
                return Mirrored(Vector3{data.numbers[i * 3], data.numbers[i * 3 + 1], data.numbers[i * 3 + 2]});
            };
            vertex.position = place.Point(at(positions));
            if (i < normals.count)
                vertex.normal = Unit(place.Direction(at(normals)));
            vertex.color =
                static_cast<std::uint8_t>(std::min(Whole(primitive, "material", 0), _model.materials.size() - 1));
            if (i < lines.count)
            {
                const auto byte = [&](std::size_t k) {
                    return static_cast<std::uint8_t>(std::clamp(lines.numbers[i * 4 + k], 0.0F, 255.0F));
                };
                vertex.ink = byte(0);
                vertex.girth = byte(1);
                vertex.glow = static_cast<std::int8_t>(byte(2));
            }
            if (skin && i < joints.count && i < weights.count)
                Bind(vertex, *skin, joints, weights, i);
            else
                vertex.bones[0] = Number(skin ? skin->front() : bone);
            _model.vertices.push_back(vertex);
        }

        std::vector<std::uint32_t> indices;
        if (primitive.contains("indices"))
        {
            for (const float number : Accessor(Whole(primitive, "indices"), 1).numbers)
            {
                if (number < 0 || number >= static_cast<float>(positions.count))
                    Fail("a triangle has a corner that isn't there");
                indices.push_back(static_cast<std::uint32_t>(first) + static_cast<std::uint32_t>(number));
            }
        }
        else
        {
            for (std::size_t i = 0; i < positions.count; i++)
                indices.push_back(static_cast<std::uint32_t>(first + i));
        }
        for (std::size_t i = 0; i + 2 < indices.size(); i += 3)
            _model.indices.insert(_model.indices.end(), {indices[i], indices[i + 2], indices[i + 1]});
        if (normals.count < positions.count)
            MakeNormals(first, _model.indices.size() - indices.size() / 3 * 3);
    }
    void Bind(
        SkinMesh::Vertex& vertex, const std::vector<int>& skin, const Data& joints, const Data& weights,
        std::size_t i) const
    {
        float sum = 0;
        for (std::size_t k = 0; k < 4; k++)
            sum += std::max(weights.numbers[i * 4 + k], 0.0F);
        int left = 255;
        for (std::size_t k = 0; k < 4; k++)
        {
            const float joint = joints.numbers[i * 4 + k];
            if (joint < 0 || joint >= static_cast<float>(skin.size()))
                Fail("a vertex hangs from a joint that isn't there");
            vertex.bones[k] = Number(skin[static_cast<std::size_t>(joint)]);
            const float share = sum > 0 ? std::max(weights.numbers[i * 4 + k], 0.0F) / sum : 0;
            const int weight = std::min(static_cast<int>(std::lround(share * 255)), left);
            vertex.weights[k] = static_cast<std::uint8_t>(weight);
            left -= weight;
        }
        *std::ranges::max_element(vertex.weights) += static_cast<std::uint8_t>(left); // the sum has to be 255
    }
    void MakeNormals(std::size_t firstVertex, std::size_t firstIndex)
    {
        std::vector<SkinMesh::Vertex>& vertices = _model.vertices;
        for (std::size_t i = firstIndex; i + 2 < _model.indices.size(); i += 3)
        {
            const std::uint32_t* corners = &_model.indices[i];
            const Vector3 a = vertices[corners[0]].position;
            const Vector3 normal = Cross(vertices[corners[1]].position - a, vertices[corners[2]].position - a);
            for (std::size_t k = 0; k < 3; k++)
                vertices[corners[k]].normal = vertices[corners[k]].normal + normal;
        }
        for (std::size_t i = firstVertex; i < vertices.size(); i++)
            vertices[i].normal = Unit(vertices[i].normal);
    }

    // ---- The clip

    struct Channel
    {
        std::vector<float> times;
        std::vector<float> values;
        std::size_t width = 0;
        std::size_t items = 1; // per key; three for splines: a tangent, the value and another tangent
        bool isStepped = false;

        // Interpolates the value at that time, and writes its numbers to the result.
        void At(float time, float* result) const
        {
            const auto next = static_cast<std::size_t>(std::ranges::upper_bound(times, time) - times.begin());
            const std::size_t before = next == 0 ? 0 : next - 1;
            const std::size_t after = std::min(next, times.size() - 1);
            const float gap = times[after] - times[before];
            const float share = isStepped || !(gap > 0) ? 0 : (time - times[before]) / gap;
            const std::size_t middle = items / 2;
            float sign = 1;
            if (width == 4) // a quaternion: takes the shorter arc
            {
                float cosine = 0;
                for (std::size_t k = 0; k < 4; k++)
                    cosine += Value(before, middle, k) * Value(after, middle, k);
                sign = cosine < 0 ? -1.0F : 1.0F;
            }
            for (std::size_t k = 0; k < width; k++)
                result[k] = Value(before, middle, k) * (1 - share) + Value(after, middle, k) * share * sign;
        }
        float Value(std::size_t key, std::size_t item, std::size_t k) const
        {
            return values[(key * items + item) * width + k];
        }
    };

    void ReadAnimation(const Json& animation)
    {
        const Skeleton skeleton(_model.bones);
        std::map<int, std::array<Channel, 3>> byBone; // the channels for rotation, translation and scale
        float duration = 0;
        const Json* channels = Member(animation, "channels");
        const Json* samplers = Member(animation, "samplers");
        if (!channels || !channels->is_array() || !samplers || !samplers->is_array())
            Fail("its animation has no channels");
        for (const Json& item : *channels)
        {
            const Json* target = Member(item, "target");
            if (!target || !target->contains("node"))
                continue;
            const std::size_t node = Whole(*target, "node");
            const std::string path = Text(*target, "path");
            const std::size_t kind = path == "rotation" ? 0 : path == "translation" ? 1 : path == "scale" ? 2 : 3;
            const std::size_t sampler = Whole(item, "sampler");
            if (node >= _bones.size() || sampler >= samplers->size())
                Fail("its animation moves what isn't there");
            if (kind == 3 || _bones[node] < 0)
                continue;
            Channel& channel = byBone[_bones[node]][kind];
            const std::string way = Text((*samplers)[sampler], "interpolation");
            channel.isStepped = way == "STEP";
            channel.items = way == "CUBICSPLINE" ? 3 : 1;
            channel.width = kind == 0 ? 4 : 3;
            channel.times = Accessor(Whole((*samplers)[sampler], "input"), 1).numbers;
            channel.values = Accessor(Whole((*samplers)[sampler], "output"), channel.width).numbers;
            if (channel.times.empty() || !std::ranges::is_sorted(channel.times) ||
                channel.values.size() < channel.times.size() * channel.items * channel.width)
                Fail("its animation lacks keys");
            duration = std::max(duration, channel.times.back());
        }
        if (duration > k_maxSeconds)
            Fail("its animation is too long");

        std::vector<Joint> joints;
        for (std::size_t i = 0; i < k_jointCount; i++)
        {
            if (byBone.contains(skeleton.Find(static_cast<Joint>(i))))
                joints.push_back(static_cast<Joint>(i));
        }
        if (joints.empty())
            return;
        std::vector<FigureClip::Key> keys;
        const auto moments = static_cast<std::size_t>(std::lround(duration * k_keysPerSecond)) + 1;
        for (std::size_t moment = 0; moment < moments; moment++)
        {
            for (const Joint joint : joints)
            {
                const int bone = skeleton.Find(joint);
                keys.push_back(KeyAt(
                    skeleton, bone, byBone.at(bone), static_cast<float>(moment) / k_keysPerSecond,
                    joint == Joint::Hips ? 1 / skeleton.LegLength() : 1));
            }
        }
        _model.clip = std::make_shared<const FigureClip>(std::move(joints), std::move(keys), k_keysPerSecond);
    }
    static FigureClip::Key
    KeyAt(const Skeleton& skeleton, int bone, const std::array<Channel, 3>& channels, float time, float unit)
    {
        const BonePose& upright = skeleton.Upright()[static_cast<std::size_t>(bone)];
        BonePose pose = upright;
        float n[4];
        if (!channels[0].times.empty())
        {
            channels[0].At(time, n);
            pose.rotation = Mix(Mirrored(Quaternion{n[0], n[1], n[2], n[3]}), {}, 0);
        }
        if (!channels[1].times.empty())
        {
            channels[1].At(time, n);
            pose.position = Mirrored(Vector3{n[0], n[1], n[2]});
        }
        if (!channels[2].times.empty())
        {
            channels[2].At(time, n);
            pose.scale = {n[0], n[1], n[2]};
        }
        const int parent = skeleton.Bones()[static_cast<std::size_t>(bone)].parent;
        const Quaternion outside = parent < 0 ? Quaternion() : skeleton.UprightRotation(parent);
        const auto ratio = [](float a, float b) { return std::abs(b) > 1e-6F ? a / b : 1; };
        return {
            outside * pose.rotation * skeleton.UprightRotation(bone).Inverse(),
            outside * (pose.position - upright.position) * unit,
            {ratio(pose.scale.x, upright.scale.x), ratio(pose.scale.y, upright.scale.y),
             ratio(pose.scale.z, upright.scale.z)}};
    }

    std::string_view _source;
    Json _json;
    std::string_view _data;
    std::size_t _numbersLeft = k_maxNumbers;
    GltfModel _model;
    std::vector<int> _bones; // each node's bone; -1 for none
    std::vector<bool> _isReached;
    std::vector<Matrix> _places; // the bones' rest pose, in the figure's space
    std::map<std::size_t, std::vector<int>> _skins;
    std::map<int, Matrix> _fromFigure;    // inverse bind matrices, by bone
    std::map<int, std::uint8_t> _numbers; // the bones' numbers in the vertices, by bone
};

} // namespace

GltfModel ReadGlb(std::string_view file, std::string_view source)
{
    Reader reader(file, source);
    try
    {
        return reader.Read();
    }
    catch (const Json::exception&)
    {
        reader.Fail("its description is damaged");
    }
}

} // namespace Platform

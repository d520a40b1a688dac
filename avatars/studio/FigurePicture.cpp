#include "avatars/studio/FigurePicture.h"

#include "platform/scene/Turning.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr int k_samples = 2; // supersampling: samples per pixel along each axis

// The menus' lighting, which comes from over the viewer's left shoulder.
constexpr Vector3 k_ambient{0.56F, 0.36F, 0.4F};
constexpr Vector3 k_light{0.46F, 0.66F, 0.6F};
constexpr Color k_ink{0.086F, 0.063F, 0.133F, 1};
constexpr float k_inkWidth = 0.013F;

struct Corner
{
    Vector3 seen;          // in camera space, z pointing away from the camera
    float lightCosine = 0; // cosine of the angle between the normal and the light
};

class Canvas
{
public:
    Canvas(int size, float fieldOfView)
        : _size(size), _scale(static_cast<float>(size) / 2 / std::tan(fieldOfView * std::numbers::pi_v<float> / 360)),
          _colors(static_cast<std::size_t>(size) * size, Color{0, 0, 0, 0}), _inverseDepth(_colors.size())
    {}

    float PixelAt(float distance) const { return distance / _scale; }

    // Culls triangles whose winding doesn't match isClockwise.
    void
    Draw(const Corner& a, const Corner& b, const Corner& c, bool isClockwise, const Color& bright, const Color& dark)
    {
        constexpr float k_nearest = 0.05F;
        if (a.seen.z < k_nearest || b.seen.z < k_nearest || c.seen.z < k_nearest)
            return;
        const Vector2 p = OnCanvas(a.seen);
        const Vector2 q = OnCanvas(b.seen);
        const Vector2 r = OnCanvas(c.seen);
        const float area = Side(p, q, r); // positive when clockwise, because y points down
        if ((area > 0) != isClockwise || std::abs(area) < 1e-6F)
            return;

        const auto first = [](float least) { return std::max(static_cast<int>(std::ceil(least - 0.5F)), 0); };
        const auto last = [this](float most) { return std::min(static_cast<int>(std::floor(most - 0.5F)), _size - 1); };
        const int left = first(std::min({p.x, q.x, r.x, static_cast<float>(_size)}));
        const int right = last(std::clamp(std::max({p.x, q.x, r.x}), -1.0F, static_cast<float>(_size)));
        const int top = first(std::min({p.y, q.y, r.y, static_cast<float>(_size)}));
        const int bottom = last(std::clamp(std::max({p.y, q.y, r.y}), -1.0F, static_cast<float>(_size)));
        for (int y = top; y <= bottom; y++)
        {
            for (int x = left; x <= right; x++)
            {
                const Vector2 point{static_cast<float>(x) + 0.5F, static_cast<float>(y) + 0.5F};
                const float ofA = Side(q, r, point) / area;
                const float ofB = Side(r, p, point) / area;
                const float ofC = 1 - ofA - ofB;
                if (ofA < 0 || ofB < 0 || ofC < 0)
                    continue;
                const float nearness = ofA / a.seen.z + ofB / b.seen.z + ofC / c.seen.z;
                const std::size_t index = static_cast<std::size_t>(y) * _size + x;
                if (nearness <= _inverseDepth[index])
                    continue;
                _inverseDepth[index] = nearness;
                _colors[index] =
                    ofA * a.lightCosine + ofB * b.lightCosine + ofC * c.lightCosine > 0.12F ? bright : dark;
            }
        }
    }

    Pixels Downsample(const std::optional<Color>& ground) const
    {
        const int size = _size / k_samples;
        Pixels pixels{size, size, std::vector<std::uint8_t>(static_cast<std::size_t>(size) * size * 4)};
        for (int y = 0; y < size; y++)
        {
            for (int x = 0; x < size; x++)
            {
                Color sum{0, 0, 0, 0};
                for (int i = 0; i < k_samples * k_samples; i++)
                {
                    const Color& sample = _colors
                        [static_cast<std::size_t>(y * k_samples + i / k_samples) * _size + x * k_samples +
                         i % k_samples];
                    const Color& shown = sample.a == 0 && ground ? *ground : sample;
                    sum = {
                        sum.r + shown.r * shown.a, sum.g + shown.g * shown.a, sum.b + shown.b * shown.a,
                        sum.a + shown.a};
                }
                if (sum.a <= 0)
                    continue;
                const ColorBytes color(
                    Color{sum.r / sum.a, sum.g / sum.a, sum.b / sum.a, sum.a / (k_samples * k_samples)});
                std::uint8_t* target = &pixels.rgba[(static_cast<std::size_t>(y) * size + x) * 4];
                target[0] = color.r;
                target[1] = color.g;
                target[2] = color.b;
                target[3] = color.a;
            }
        }
        return pixels;
    }

private:
    Vector2 OnCanvas(Vector3 seen) const
    {
        const float middle = static_cast<float>(_size) / 2;
        return {middle + seen.x / seen.z * _scale, middle - seen.y / seen.z * _scale};
    }
    static float Side(Vector2 a, Vector2 b, Vector2 point)
    {
        return (b.x - a.x) * (point.y - a.y) - (b.y - a.y) * (point.x - a.x);
    }

    int _size;
    float _scale; // pixels per unit, at a distance of 1
    std::vector<Color> _colors;
    std::vector<float> _inverseDepth;
};

Color Lit(const Color& color, Vector3 brightness)
{
    return {
        std::min(color.r * std::sqrt(brightness.x), 1.0F), std::min(color.g * std::sqrt(brightness.y), 1.0F),
        std::min(color.b * std::sqrt(brightness.z), 1.0F), 1};
}

struct Bent
{
    Vector3 place;
    Vector3 normal;
};

std::vector<Bent> Bend(const GltfModel& model, const Skeleton& skeleton, const Posture& posture)
{
    std::vector<Matrix> places(skeleton.Size());
    ToFigure(skeleton, posture, places);
    std::vector<Matrix> bones;
    for (const auto& [bone, fromFigure] : model.joints)
        bones.push_back(places[static_cast<std::size_t>(bone)] * fromFigure);

    std::vector<Bent> result;
    result.reserve(model.vertices.size());
    for (const SkinMesh::Vertex& vertex : model.vertices)
    {
        Bent bent{};
        for (std::size_t i = 0; i < vertex.bones.size(); i++)
        {
            if (vertex.weights[i] == 0)
                continue;
            const Matrix bone = vertex.bones[i] < bones.size() ? bones[vertex.bones[i]] : Matrix();
            const float weight = static_cast<float>(vertex.weights[i]) / 255;
            bent.place = bent.place + bone.Point(vertex.position) * weight;
            bent.normal = bent.normal + bone.Direction(vertex.normal) * weight;
        }
        result.push_back({bent.place, Unit(bent.normal)});
    }
    return result;
}

} // namespace

Pixels PaintFigure(const GltfModel& model, const Skeleton& skeleton, const Posture& posture, const FigureView& view)
{
    Canvas canvas(view.size * k_samples, view.fieldOfView);
    const Quaternion looking = LookRotation(view.at - view.from);
    const Matrix toCamera = Matrix::Of(view.from, looking, {1, 1, 1}).Inverse();
    const Matrix camera = Matrix::Of({}, looking, {1, 1, 1});
    const Vector3 towardsLight = Unit(camera.Direction({-0.45F, 0.72F, -0.53F}));

    // The outline is an inverted hull: the back faces, pushed outwards. It is moved towards the camera by half the
    // limb's width, so that it also shows where the limb is in front of something else.
    std::vector<Corner> surface;
    std::vector<Corner> ink;
    const std::vector<Bent> bent = Bend(model, skeleton, posture);
    for (std::size_t i = 0; i < bent.size(); i++)
    {
        const auto& [place, normal] = bent[i];
        const SkinMesh::Vertex& vertex = model.vertices[i];
        surface.push_back({toCamera.Point(place), Dot(normal, towardsLight)});
        const float distance = std::max(Length(surface.back().seen), 1e-3F);
        const float thickness =
            static_cast<float>(vertex.ink) / 128 * std::max(k_inkWidth, 1.3F * k_samples * canvas.PixelAt(distance));
        const float nearer = std::min(static_cast<float>(vertex.girth) * 0.002F * 0.22F, 0.5F * distance) / distance;
        ink.push_back({toCamera.Point(place + normal * thickness) * (1 - nearer)});
    }

    std::vector<std::pair<Color, Color>> paints; // each material's colours in light and in shade
    for (const GltfModel::Material& material : model.materials)
    {
        const Color bright = Lit(material.color, k_ambient + k_light);
        paints.emplace_back(bright, material.isBright ? bright : Lit(material.color, k_ambient));
    }
    if (paints.empty())
        paints.emplace_back(Color{1, 1, 1, 1}, Color{0.7F, 0.6F, 0.6F, 1});
    for (std::size_t i = 0; i + 2 < model.indices.size(); i += 3)
    {
        const auto [a, b, c] = std::array{model.indices[i], model.indices[i + 1], model.indices[i + 2]};
        const auto& [bright, dark] = paints[std::min<std::size_t>(model.vertices[c].color, paints.size() - 1)];
        canvas.Draw(surface[a], surface[b], surface[c], true, bright, dark);
        canvas.Draw(ink[a], ink[b], ink[c], false, k_ink, k_ink);
    }
    return canvas.Downsample(view.ground);
}

} // namespace ZUB

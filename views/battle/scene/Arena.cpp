#include "views/battle/scene/Arena.h"

#include "platform/base/Random.h"
#include "platform/scene/Scenes.h"
#include "platform/stage/Stage.h"
#include "platform/stage/StageMesh.h"
#include "views/battle/InfiniteArena.h"
#include "views/widgets/Style.h"

#include <cmath>
#include <initializer_list>
#include <numbers>
#include <tuple>

namespace ZUB
{

using namespace Platform;

constexpr ArenaLook ArenaLook::forest{.scenery = Scenery::Trees};
constexpr ArenaLook ArenaLook::training{.scenery = Scenery::Hall};

namespace
{

// Flat shapes, each in one colour.
class Scissors
{
public:
    // Seen from both sides.
    void Cut(std::initializer_list<Vector3> corners, const Color& color)
    {
        const auto first = static_cast<std::uint32_t>(_vertices.size());
        for (const Vector3& corner : corners)
            _vertices.push_back({corner, {0, 1, 0}, {}, color});
        for (std::uint32_t i = 2; i < corners.size(); ++i)
            for (const std::uint32_t corner : {0U, i - 1, i, 0U, i, i - 1})
                _indices.push_back(first + corner);
    }

    MeshRenderer& Show(SceneObject& object)
    {
        auto& renderer = object.Add<MeshRenderer>();
        renderer.SetMesh(std::make_shared<const StageMesh>(std::move(_vertices), std::move(_indices)));
        renderer.SetLit(false);
        return renderer;
    }

private:
    std::vector<StageMesh::Vertex> _vertices;
    std::vector<std::uint32_t> _indices;
};

Color Between(const Color& a, const Color& b, float share)
{
    const auto mix = [share](float from, float to) { return from + (to - from) * share; };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), 1};
}

// Around the middle: an angle in degrees, a distance and a height.
Vector3 Around(float degrees, float distance, float height)
{
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    return {distance * std::sin(angle), height, distance * std::cos(angle)};
}

using Palette::Hex;

// A print in a few flat inks.
struct Mood
{
    Color sky;
    Color rays;
    Color sun;
    Color far;  // hills
    Color near; // trees
    Color crowd;
    Color floor;
    Color pattern;
    Color mark;   // on the floor
    Color accent; // banners
    Color gate;
};
constexpr Mood k_moods[]{
    // in the order of ArenaLook::Mood
    {Hex(0xF26A35), Hex(0xF77B3F), Hex(0xFFC94A), Hex(0xE0552F), Hex(0xB93A2C), Hex(0x8E2A2C), Hex(0xE9C48C),
     Hex(0xE2B97D), Hex(0xC9935F), Palette::ember, Hex(0xA62A28)}, // evening
    {Hex(0x56B9C9), Hex(0x66C4D0), Hex(0xFFF0D4), Hex(0x3FA0B4), Hex(0x2B7F98), Hex(0x22627F), Hex(0xB9D9A4),
     Hex(0xADCF98), Hex(0x82AE7E), Palette::chili, Palette::chili}, // morning
    {Hex(0x43348A), Hex(0x4D3D98), Hex(0xFFB08A), Hex(0x5645A0), Hex(0x6654AE), Hex(0x7A67C0), Hex(0xD9A09C),
     Hex(0xCF9694), Hex(0xB07480), Palette::gold, Palette::chili}, // night, with mist
    {Hex(0xF4B942), Hex(0xF8C455), Hex(0xFF5A36), Hex(0xDE9A2C), Hex(0xB97422), Hex(0x8C531F), Hex(0xEBCB94),
     Hex(0xEAD2A4), Hex(0xD0AF78), Palette::pine, Hex(0x8C531F)}, // noon
};
constexpr Mood k_hall{Hex(0xF6D9A6), Hex(0xF6D9A6), Hex(0xFF6A3C), Hex(0xD9A866),  Hex(0x8A4A2C), Hex(0x5E2F24),
                      Hex(0xC9C07E), Hex(0xBDB472), Hex(0x6C7A48), Palette::chili, Palette::chili};

class Chance
{
public:
    explicit Chance(std::uint64_t seed) : _random(seed) {}
    float operator()(float least, float most)
    {
        return least + (most - least) * static_cast<float>(_random.Range(0, 1000)) / 1000;
    }

private:
    Random _random;
};

void ShowFar(Scissors& scissors, SceneObject& object) { scissors.Show(object).SetHazy(false); }

// The sun with its rays, always behind the fighters, as on a poster. In white: the inks come later.
void AddSun(SceneObject& root, InfiniteArenaView& view)
{
    constexpr float k_far = 55;
    constexpr int k_rays = 28;
    const auto rim = [&](float turn, float radius, float z) {
        const float angle = turn * 2 * std::numbers::pi_v<float>;
        return Vector3{radius * std::sin(angle), radius * std::cos(angle), z};
    };
    const auto fan = [&](int corners, int step, float radius, float z) -> MeshRenderer& {
        Scissors scissors;
        for (int i = step - 1; i < corners; i += step)
            scissors.Cut(
                {{0, 0, z},
                 rim(static_cast<float>(i) / static_cast<float>(corners), radius, z),
                 rim(static_cast<float>(i + 1) / static_cast<float>(corners), radius, z)},
                {1, 1, 1, 1});
        MeshRenderer& renderer = scissors.Show(root.AddChild("Print"));
        renderer.SetHazy(false);
        return renderer;
    };
    view.inked[2] = fan(40, 1, 11.5F, k_far - 2);
    view.inked[0] = fan(k_rays, 2, 200, k_far - 1);
    view.inked[1] = fan(k_rays, 1, 200, k_far);
}

// One colour to the horizon, and what lies upon it and repeats: mats, or strokes as of a knife in wood.
void AddFloor(SceneObject& root, const Mood& mood, float size, bool isHall, InfiniteArenaView& view)
{
    Scissors scissors;
    const auto rect = [&](float x0, float z0, float x1, float z1, float y, const Color& color) {
        scissors.Cut({{x0, y, z0}, {x0, y, z1}, {x1, y, z1}, {x1, y, z0}}, color);
    };
    if (isHall)
        for (int x = -8; x < 8; ++x)
            for (int z = -8; z < 8; ++z)
            {
                const bool isAcross = (x + z) % 2 != 0; // pairs lie crosswise by turns
                const auto x0 = static_cast<float>(2 * x), z0 = static_cast<float>(2 * z);
                for (const float a : {0.0F, 1.0F})
                    if (isAcross)
                    {
                        rect(x0, z0 + a, x0 + 2, z0 + a + 0.94F, 0, mood.floor);
                        rect(x0, z0 + a + 0.94F, x0 + 2, z0 + a + 1, 0, mood.mark);
                    }
                    else
                    {
                        rect(x0 + a, z0, x0 + a + 0.94F, z0 + 2, 0, mood.pattern);
                        rect(x0 + a + 0.94F, z0, x0 + a + 1, z0 + 2, 0, mood.mark);
                    }
            }
    else
    {
        Chance chance(3);
        constexpr int k_reach = 2;
        for (int i = 0; i < 18; ++i)
        {
            const float x = chance(0, size), z = chance(0, size);
            const Color color = i % 3 == 0 ? mood.mark : Between(mood.floor, mood.mark, 0.5F);
            for (int stroke = 0; stroke < 3; ++stroke)
            {
                const float length = chance(0.25F, 0.8F);
                const float width = 0.035F;
                const Vector3 off{chance(-0.2F, 0.2F), 0, 0.16F * static_cast<float>(stroke)};
                for (int tx = -k_reach; tx < k_reach; ++tx)
                    for (int tz = -k_reach; tz < k_reach; ++tz)
                    {
                        const Vector3 at =
                            Vector3{x + size * static_cast<float>(tx), 0, z + size * static_cast<float>(tz)} + off;
                        scissors.Cut(
                            {at + Vector3{-length, 0, 0}, at + Vector3{-length * 0.2F, 0, width},
                             at + Vector3{length, 0, 0}, at + Vector3{length * 0.2F, 0, -width}},
                            color);
                    }
            }
        }
    }
    SceneObject& marks = root.AddChild("Marks");
    scissors.Show(marks);
    view.arenaMarksRoot = marks;

    Scissors plain;
    constexpr float k_horizon = 64;
    plain.Cut(
        {{-k_horizon, -0.012F, -k_horizon},
         {-k_horizon, -0.012F, k_horizon},
         {k_horizon, -0.012F, k_horizon},
         {k_horizon, -0.012F, -k_horizon}},
        {1, 1, 1, 1});
    Scissors pool;
    for (int i = 0; i < 40; ++i)
        pool.Cut(
            {{0, -0.006F, 0},
             Around(static_cast<float>(i) * 9, 3.1F, -0.006F),
             Around(static_cast<float>(i + 1) * 9, 3.1F, -0.006F)},
            {1, 1, 1, 1});
    view.inked[4] = pool.Show(Scenes::Current().Active().AddObject("Pool"));
    view.inked[4]->SetHazy(false);
    view.inked[3] = plain.Show(root.AddChild("Ground"));
    view.inked[3]->SetHazy(false);
}

// People who watch, in one colour: heads, shoulders, now and then an arm.
void AddCrowd(SceneObject& root, const Color& color, const Color& accent, float distance, std::uint64_t seed)
{
    Chance chance(seed);
    Scissors scissors;
    const float degree = distance * std::numbers::pi_v<float> / 180; // in metres
    for (float angle = 0; angle < 360; angle += chance(0.62F, 0.95F) / degree)
    {
        const float height = chance(1.35F, 1.85F);
        const auto at = [&](float x, float y) { return Around(angle + x / degree, distance, y); };
        scissors.Cut(
            {at(-0.36F, 0), at(-0.33F, height - 0.42F), at(-0.18F, height - 0.27F), at(0.18F, height - 0.27F),
             at(0.33F, height - 0.42F), at(0.36F, 0)},
            color);
        scissors.Cut(
            {at(-0.12F, height - 0.3F), at(-0.15F, height - 0.08F), at(-0.07F, height + 0.03F),
             at(0.07F, height + 0.03F), at(0.15F, height - 0.08F), at(0.12F, height - 0.3F)},
            color);
        const float kind = chance(0, 1);
        if (kind < 0.16F) // an arm in the air
            scissors.Cut(
                {at(0.2F, height - 0.45F), at(0.34F, height + 0.32F), at(0.46F, height + 0.3F),
                 at(0.36F, height - 0.5F)},
                color);
        else if (kind < 0.3F) // a hat of straw
            scissors.Cut({at(-0.34F, height - 0.08F), at(0, height + 0.2F), at(0.34F, height - 0.08F)}, color);
        else if (kind < 0.36F)
            scissors.Cut(
                {at(-0.15F, height - 0.1F), at(-0.15F, height - 0.03F), at(0.15F, height - 0.03F),
                 at(0.15F, height - 0.1F)},
                accent);
    }
    for (float angle = 0; angle < 360; angle += 10)
        scissors.Cut(
            {Around(angle, distance, -0.1F), Around(angle, distance, 1.2F), Around(angle + 10, distance, 1.2F),
             Around(angle + 10, distance, -0.1F)},
            color);
    ShowFar(scissors, root);
}

void AddForest(SceneObject& root, const Mood& mood)
{
    Chance chance(5);
    // Banners on poles, and gates between them.
    {
        Scissors scissors;
        constexpr float k_distance = 19;
        const float degree = k_distance * std::numbers::pi_v<float> / 180;
        for (int i = 0; i < 24; ++i)
        {
            const float angle = static_cast<float>(i) * 15 + chance(-2, 2);
            const auto at = [&](float x, float y) { return Around(angle + x / degree, k_distance, y); };
            const auto box = [&](float x0, float y0, float x1, float y1, const Color& color) {
                scissors.Cut({at(x0, y0), at(x0, y1), at(x1, y1), at(x1, y0)}, color);
            };
            if (i % 4 == 0)
            {
                // a gate
                for (const float side : {-1.0F, 1.0F})
                    scissors.Cut(
                        {at(side * 2.35F - 0.27F, 0), at(side * 2.05F - 0.23F, 5.1F), at(side * 2.05F + 0.23F, 5.1F),
                         at(side * 2.35F + 0.27F, 0)},
                        mood.gate);
                box(-2.9F, 3.75F, 2.9F, 4.2F, mood.gate);
                box(-0.25F, 4.2F, 0.25F, 5.1F, mood.gate);
                for (const float side : {-1.0F, 1.0F}) // the top, bent upwards
                    scissors.Cut(
                        {at(0, 5), at(0, 5.55F), at(side * 2, 5.65F), at(side * 3.6F, 6.05F), at(side * 3.4F, 5.45F),
                         at(side * 2, 5.1F)},
                        mood.gate);
                continue;
            }
            const float height = chance(4, 5.6F);
            box(-0.05F, 0, 0.05F, height + 0.2F, mood.crowd);
            const Color cloth = i % 2 == 0 ? mood.accent : mood.far;
            scissors.Cut(
                {at(0.05F, height - 2.7F), at(0.05F, height), at(0.85F, height), at(0.9F, height - 1.4F),
                 at(0.82F, height - 2.6F)},
                cloth);
            box(0.25F, height - 0.95F, 0.65F, height - 0.5F, mood.crowd);
            box(0.25F, height - 1.7F, 0.65F, height - 1.25F, mood.crowd);
        }
        ShowFar(scissors, root.AddChild("Banners"));
    }
    // Firs in one colour, in groups.
    {
        Scissors scissors;
        for (float angle = 0; angle < 360; angle += chance(2, 9))
        {
            const float distance = chance(27, 33);
            const float height = chance(2.5F, 6);
            const float half = height * 0.24F * 57 / distance;
            for (int tier = 0; tier < 4; ++tier)
            {
                const float from = 0.08F + 0.2F * static_cast<float>(tier);
                const float width = half * (1 - 0.21F * static_cast<float>(tier));
                scissors.Cut(
                    {Around(angle - width, distance, height * from), Around(angle, distance, height * (from + 0.34F)),
                     Around(angle + width, distance, height * from)},
                    mood.near);
            }
            scissors.Cut(
                {Around(angle - 0.4F, distance, -1), Around(angle - 0.4F, distance, height * 0.2F),
                 Around(angle + 0.4F, distance, height * 0.2F), Around(angle + 0.4F, distance, -1)},
                mood.near);
        }
        ShowFar(scissors, root.AddChild("Firs"));
    }
    // Hills, one row before the other.
    Scissors scissors;
    for (const auto& [distance, least, most, share] : {std::tuple(38.0F, 1.5F, 3.0F, 0.35F), {42.0F, 2.5F, 5.5F, 0.0F}})
    {
        float last = chance(least, most);
        const float first = last;
        for (float angle = 0; angle < 360; angle += 8)
        {
            const float next = angle + 8 >= 360 ? first : chance(least, most);
            scissors.Cut(
                {Around(angle, distance, -1), Around(angle, distance, last), Around(angle + 8, distance, next),
                 Around(angle + 8, distance, -1)},
                Between(mood.far, mood.near, share));
            last = next;
        }
    }
    ShowFar(scissors, root.AddChild("Hills"));
}

// Posts, beams and a lattice before glowing paper; dummies, weapons and lanterns.
void AddHall(SceneObject& root, const Mood& mood)
{
    Scissors scissors;
    constexpr float k_wall = 22;
    constexpr float k_step = 20;
    constexpr float k_degree = k_wall * std::numbers::pi_v<float> / 180;
    const auto field = [&](float from, float to, float low, float high, float distance, const Color& color) {
        scissors.Cut(
            {Around(from, distance, low), Around(from, distance, high), Around(to, distance, high),
             Around(to, distance, low)},
            color);
    };
    for (int i = 0; i < 18; ++i)
    {
        const float angle = static_cast<float>(i) * k_step;
        const float middle = angle + k_step / 2;
        // a post, and a rope on the beam
        field(angle - 0.9F, angle + 0.9F, 0, 12, k_wall - 0.6F, mood.crowd);
        const float lower = middle;
        // what stands before the wall
        const auto at = [&](float x, float y) { return Around(lower + x / k_degree, k_wall - 3, y); };
        if (i % 3 == 0)
        {
            // a wooden dummy
            const auto bar = [&](float x0, float y0, float x1, float y1) {
                scissors.Cut({at(x0, y0), at(x0, y1), at(x1, y1), at(x1, y0)}, mood.crowd);
            };
            bar(-0.22F, 0.2F, 0.22F, 2.3F);
            bar(-0.9F, 1.75F, 0.9F, 1.9F);
            bar(-0.7F, 1.25F, 0.8F, 1.38F);
            bar(-0.6F, 0, 0.6F, 0.2F);
        }
        else if (i % 3 == 1)
        {
            // a bag on a chain
            scissors.Cut({at(-0.03F, 3.4F), at(-0.03F, 9), at(0.03F, 9), at(0.03F, 3.4F)}, mood.crowd);
            scissors.Cut(
                {at(-0.42F, 1.2F), at(-0.45F, 3), at(-0.25F, 3.4F), at(0.25F, 3.4F), at(0.45F, 3), at(0.42F, 1.2F),
                 at(0.2F, 1), at(-0.2F, 1)},
                mood.accent);
            scissors.Cut({at(-0.44F, 1.9F), at(-0.45F, 2.2F), at(0.45F, 2.2F), at(0.44F, 1.9F)}, Palette::bone);
        }
        else
        {
            // staffs in a rack
            for (const float x : {-0.9F, -0.45F, 0.0F, 0.45F, 0.9F})
                scissors.Cut(
                    {at(x - 0.05F, 0.2F), at(x - 0.05F, 3.2F), at(x + 0.05F, 3.2F), at(x + 0.05F, 0.2F)}, mood.crowd);
            scissors.Cut({at(-1.2F, 1), at(-1.2F, 1.15F), at(1.2F, 1.15F), at(1.2F, 1)}, mood.crowd);
        }
    }
    ShowFar(scissors, root.AddChild("Things"));

    Scissors wall;
    const auto strip = [&](float from, float to, float low, float high, float distance, const Color& color) {
        wall.Cut(
            {Around(from, distance, low), Around(from, distance, high), Around(to, distance, high),
             Around(to, distance, low)},
            color);
    };
    for (float angle = 0; angle < 360; angle += k_step / 2)
    {
        strip(angle, angle + k_step / 2, -0.2F, 1.5F, k_wall, mood.near);
        strip(angle, angle + k_step / 2, 8.4F, 9.3F, k_wall - 0.5F, mood.crowd);
        strip(angle, angle + k_step / 2, 9.3F, 22, k_wall, mood.near);
        for (const float height : {3.2F, 4.9F, 6.6F})
            strip(angle, angle + k_step / 2, height, height + 0.09F, k_wall, mood.near);
        for (const float part : {0.0F, 0.25F, 0.5F, 0.75F})
            strip(angle + k_step / 2 * part - 0.13F, angle + k_step / 2 * part + 0.13F, 1.5F, 8.4F, k_wall, mood.near);
    }
    ShowFar(wall, root.AddChild("Wall"));
}

} // namespace

void AddArena(Scene& scene, const ArenaLook& look, InfiniteArenaView& view)
{
    const bool isHall = look.scenery == ArenaLook::Scenery::Hall;
    const Mood& mood = isHall ? k_hall : k_moods[static_cast<std::size_t>(look.mood)];
    auto& sky = scene.AddObject("Sky").Add<Sky>();
    sky.SetColors(mood.sky, mood.sky);
    sky.SetFog(14, 90);
    view.sky = sky;
    view.outputCamera->SetBackground(mood.sky);

    auto& light = scene.AddObject("Light").Add<Light>();
    light.SetAmbient(Palette::Hex(0x8F5C66));
    light.SetColor(Palette::Hex(0x75A899));
    light.Object().SetLocalRotation(Quaternion::FromDegrees({46, 125, 0}));

    SceneObject& background = scene.AddObject("Background");
    view.arenaBackgroundRoot = background;
    if (isHall)
        AddHall(background, mood);
    if (look.scenery == ArenaLook::Scenery::Trees)
    {
        AddCrowd(background.AddChild("Crowd"), mood.crowd, mood.accent, 14, 1);
        AddCrowd(background.AddChild("Crowd behind"), Between(mood.crowd, mood.near, 0.6F), mood.accent, 16, 2);
        AddForest(background, mood);
    }
    SceneObject& floor = scene.AddObject("Floor");
    AddFloor(floor, mood, view.patternSize = 8, isHall, view);
    view.arenaFloorRoot = floor;

    SceneObject& sun = scene.AddObject("Sun");
    view.arenaSunRoot = sun;
    AddSun(sun, view);
    view.inks = {
        mood.rays, mood.sky, mood.sun, mood.floor, isHall ? mood.floor : Between(mood.floor, Palette::bone, 0.3F)};
}

} // namespace ZUB

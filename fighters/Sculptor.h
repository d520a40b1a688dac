#pragma once

#include "fighters/Brush.h"
#include "fighters/Rig.h"
#include "fighters/Seams.h"

#include <array>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

namespace Art
{

struct Look
{
    Detail detail;
    float ink = 1;           // thickness of the outline
    bool isCloth = false;    // thin, and may swing away from the body
    float shade = 0.5F;      // ambient occlusion: how dark hollows are
    int smoothingRounds = 2; // how often normals and ambient occlusion are averaged
    bool isSeamless = false; // no ink line where it meets a part of the same colour
};

// Builds a figure's mesh from solids and flat patches, and skins it to the bones.
class Sculptor
{
public:
    // `coarseness` 1 makes the finest mesh; higher values make fewer triangles.
    explicit Sculptor(const Build& build, float coarseness = 1);
    // For an object with a single bone.
    Sculptor();

    const Build build;
    const Joints joints;

    // Returns a material's number, and adds the material if the name is new. Its colour can later be overridden by that
    // name. Bright materials are unlit.
    std::uint8_t Paint(std::string_view name, const Platform::Color& color, bool isBright = false);
    std::uint8_t Ink();

    // Adds a solid, skinned to the nearest of the given joints. A left joint also stands for the right one.
    void Add(std::uint8_t color, const Solid& solid, std::initializer_list<Joint> bones, const Look& look = {});

    // A polygon that is projected onto a solid from the front, such as the eyes on a face.
    struct Patch
    {
        std::uint8_t color = 0;
        std::vector<Vector2> corners; // metres, relative to `origin`
        Vector2 origin;
        float lift = 0;
    };
    void AddPatch(const Patch& patch, const Solid& below, Joint bone);

    struct Point
    {
        Vector2 place;
        std::array<std::pair<Joint, float>, 3> bones; // with their skinning weights
    };
    // Adds a grid of points, row by row from the top left, projected onto a solid from the front.
    void
    AddSheet(std::uint8_t color, std::span<const Point> points, std::size_t columns, const Solid& below, float lift);

    // A brush stroke that is projected onto a solid, as seen from a direction.
    struct Stroke
    {
        std::vector<Vector3> way;
        float width = 0.008F;
        Vector3 seenFrom = {0, 0, 1};
        bool isDoubled = true; // also drawn on the other side of the body
        float lift = 0.003F;
        float blunt = 0; // thickness of both ends, as a share of the width; 1 doesn't taper
        std::int8_t glow = 0;
    };
    void Draw(std::uint8_t color, const Stroke& stroke, const Solid& below, std::initializer_list<Joint> bones);

    // Adds a piece that was made separately, with the same bones.
    void Add(const Sculptor& piece);

    Platform::GltfModel Finish() &&;

private:
    void AddFlat(std::uint8_t color, Vector2 place, const Solid& below, float lift);

    Rig _rig;
    float _coarseness = 1;
    Platform::GltfModel _model;
    std::vector<Part> _parts;
};

} // namespace Art

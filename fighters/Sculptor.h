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
    float ink = 1;           // thickness of the line
    bool isCloth = false;    // thin, and folds: its line keeps to the outline
    float shade = 0.5F;      // in hollows
    int evenness = 2;        // of the shade
    bool isSeamless = false; // no line where it meets its own colour
};

// Puts a figure together from solids and flat patches, and hangs them from its bones.
class Sculptor
{
public:
    // The coarser, the fewer triangles: 1 is as fine as it gets.
    explicit Sculptor(const Build& build, float coarseness = 1);
    // A thing, of one bone.
    Sculptor();

    const Build build;
    const Joints joints;

    // The number of a colour, which later overrides may name. A bright one has no shade.
    std::uint8_t Paint(std::string_view name, const Platform::Color& color, bool isBright = false);
    std::uint8_t Ink();

    // Bends with the nearest of the given joints. Those of the left side also mean the right one.
    void Add(std::uint8_t color, const Solid& solid, std::initializer_list<Joint> bones, const Look& look = {});

    // Flat, and lies on a solid as seen from the front: eyes on a face.
    struct Patch
    {
        std::uint8_t color = 0;
        std::vector<Vector2> corners; // metres from its origin
        Vector2 origin;
        float lift = 0;
    };
    void AddPatch(const Patch& patch, const Solid& below, Joint bone);

    struct Point
    {
        Vector2 place;
        std::array<std::pair<Joint, float>, 3> bones; // and their shares
    };
    // Rows of points, from left to right and then down. They lie on a solid as patches do.
    void
    AddSheet(std::uint8_t color, std::span<const Point> points, std::size_t columns, const Solid& below, float lift);

    // A stroke of the brush that lies on a solid. Its points are seen from a side: what is nearest there carries them.
    struct Stroke
    {
        std::vector<Vector3> way;
        float width = 0.008F;
        Vector3 seenFrom = {0, 0, 1};
        bool isDoubled = true; // on the other side, too
        float lift = 0.003F;
        float blunt = 0; // 1: as thick at its ends
        std::int8_t glow = 0;
    };
    void Draw(std::uint8_t color, const Stroke& stroke, const Solid& below, std::initializer_list<Joint> bones);

    // What has been made on another body whose bones are the same.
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

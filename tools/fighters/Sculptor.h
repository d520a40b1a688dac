#pragma once

#include "platform/figure/Gltf.h"
#include "tools/fighters/Surface.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Art
{

using Platform::Joint;

// How a body differs from the usual one.
struct Build
{
    float legs = 1; // lengths
    float arms = 1;
    float shoulders = 1; // width
    float chest = 1;     // thicknesses
    float waist = 1;
    float limbs = 1;
    float head = 1; // sizes
    float hands = 1;
    float feet = 1;
    float jaw = 1;    // width
    float cheeks = 1; // width
    float chin = 1;   // length

    friend auto operator<=>(const Build&, const Build&) = default;
};

// Where the joints are: the middle ones, and those of the right side. Arms hang halfway down, as shoulders are modelled
// best.
struct Joints
{
    explicit Joints(const Build& build);

    Vector3 hips, spine, chest, neck, head, crown;
    Vector3 shoulder, arm, elbow, wrist, knuckles, fingertips, thumb;
    Vector3 thigh, knee, ankle, toes;
    Vector3 face;  // the middle of the head, at the height of the eyes
    Vector3 along; // the arm
    Vector3 palm;  // where the palm looks
    float headRadius = 0;
    float hand = 1; // size
};

constexpr Vector3 Left(Vector3 right) { return {-right.x, right.y, right.z}; }

struct Look
{
    Detail detail;
    float ink = 1;        // thickness of the line
    bool isCloth = false; // thin, and folds: its line keeps to the outline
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

    // Bends with the nearest of the given joints. Those of the left side also mean the right one.
    void Add(std::uint8_t color, const Solid& solid, std::span<const Joint> bones, const Look& look);
    void Add(std::uint8_t color, const Solid& solid, std::initializer_list<Joint> bones, const Look& look = {})
    {
        Add(color, solid, std::span(bones.begin(), bones.size()), look);
    }
    // Lies on a solid as seen from the front: eyes on a face. Corners are metres from a point of it.
    void AddPatch(
        std::uint8_t color, std::vector<Vector2> corners, Vector2 origin, const Solid& below, float lift, Joint bone);

    // What has been made on another body whose bones are the same.
    void Add(const Sculptor& piece);

    Platform::GltfModel Finish() &&;

private:
    struct Segment
    {
        Vector3 from;
        Vector3 to;
    };
    Segment SegmentOf(Joint joint) const;
    int BoneOf(Joint joint) const;
    Platform::Quaternion RotationOf(int bone) const;
    void AddBone(std::string name, int parent, Vector3 place);
    void AddBone(Joint joint, int parent, Vector3 place);

    void HideBuried();

    struct Part
    {
        Solid solid;
        Box box;
        std::size_t firstVertex;
        std::size_t lastVertex;
    };

    float _coarseness = 1;
    Platform::GltfModel _model;
    std::vector<Vector3> _places; // of the bones
    std::vector<Part> _parts;
};

} // namespace Art

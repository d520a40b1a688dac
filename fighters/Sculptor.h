#pragma once

#include "fighters/Surface.h"
#include "platform/figure/Gltf.h"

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

    // Bends with the nearest of the given joints. Those of the left side also mean the right one.
    void Add(std::uint8_t color, const Solid& solid, std::span<const Joint> bones, const Look& look);
    void Add(std::uint8_t color, const Solid& solid, std::initializer_list<Joint> bones, const Look& look = {})
    {
        Add(color, solid, std::span(bones.begin(), bones.size()), look);
    }
    // Lies on a solid as seen from the front: eyes on a face. Corners are metres from a point of it.
    void AddPatch(
        std::uint8_t color, std::vector<Vector2> corners, Vector2 origin, const Solid& below, float lift, Joint bone);

    // A stroke of the brush that thins out towards both ends and lies on a solid. Its points are seen from a side: what
    // is nearest there carries them.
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
    struct Segment
    {
        Vector3 from;
        Vector3 to;
    };
    Segment SegmentOf(Joint joint) const;
    struct Candidate
    {
        int bone;
        Segment segment;
        int side;
    };
    std::vector<Candidate> Candidates(std::span<const Joint> bones) const;
    void Hang(Platform::SkinMesh::Vertex& vertex, const std::vector<Candidate>& candidates) const;
    int BoneOf(Joint joint) const;
    Platform::Quaternion RotationOf(int bone) const;
    void AddBone(std::string name, int parent, Vector3 place);
    void AddBone(Joint joint, int parent, Vector3 place);

    // What a ribbon of ink runs through.
    struct Knot
    {
        Platform::SkinMesh::Vertex vertex;
        Vector3 across;
    };
    void AddRibbon(const std::vector<Knot>& knots, float width, float blunt, std::uint8_t color, std::int8_t glow = 0);
    void DrawSeams();
    void HideBuried();

    struct Part
    {
        Solid solid;
        Box box;
        std::size_t firstVertex;
        std::size_t lastVertex;
        std::uint8_t color;
        bool hasInk;
        bool isSeamless;
        bool isCloth; // swings free, so all of it may show
    };

    static bool HaveSeam(const Part& a, const Part& b)
    {
        return a.hasInk && b.hasInk && (a.color != b.color || !(a.isSeamless || b.isSeamless));
    }

    float _coarseness = 1;
    Platform::GltfModel _model;
    std::vector<Vector3> _places; // of the bones
    std::vector<Part> _parts;
};

} // namespace Art

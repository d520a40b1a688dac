#pragma once

#include "platform/figure/Gltf.h"

#include <span>
#include <string>
#include <vector>

namespace Art
{

using Platform::Joint;
using Platform::Vector3;

// A body's proportions, as factors on a standard build.
struct Build
{
    bool isFeminine = false; // selects another shape of trunk and limbs
    float legs = 1;          // length
    float arms = 1;          // length
    float shoulders = 1;     // width
    float chest = 1;         // thickness
    float waist = 1;         // thickness
    float limbs = 1;         // thickness
    float head = 1;          // size
    float hands = 1;         // size
    float feet = 1;          // size
    float jaw = 1;           // width
    float cheeks = 1;        // width
    float chin = 1;          // length

    friend auto operator<=>(const Build&, const Build&) = default;
};

// Joint positions in the bind pose: the middle ones, and those of the right side. It's an A-pose, because shoulders are
// modelled best with the arms halfway down.
struct Joints
{
    explicit Joints(const Build& build);

    Vector3 hips, spine, chest, neck, head, crown;
    Vector3 shoulder, arm, elbow, wrist, knuckles, fingertips, thumb;
    Vector3 thigh, knee, ankle, toes;
    Vector3 apron, coattail; // where skirts begin: at the thigh in front, at the belt behind
    Vector3 face;            // the middle of the head, at the height of the eyes
    Vector3 along;           // the direction of the arm
    Vector3 palm;            // the direction that the palm faces
    float headRadius = 0;
    float belt = 0; // height of the belt, which raised thighs must not cover
    float hand = 1; // size
};

// Metres: the length of each of the two cloth bones in front of a leg, and of the two behind it.
constexpr float k_apronLength = 0.15F;
constexpr float k_coattailLength = 0.22F;

constexpr Vector3 Left(Vector3 right) { return {-right.x, right.y, right.z}; }

// A figure's skeleton, and the skinning of vertices to it.
class Rig
{
public:
    Rig(); // for an object with a single bone
    explicit Rig(const Joints& body);

    const std::vector<Platform::Bone>& Bones() const { return _bones; }
    // The inverse bind matrices.
    std::vector<Platform::GltfModel::Joint> Binding() const;
    int Find(Joint joint) const;

    struct Carrier
    {
        int bone;
        Vector3 from;
        Vector3 to;
        int side = 0;      // -1: moves only the figure's left half; 1: only the right half; 0: both
        float overlap = 0; // metres beyond the middle up to which the bone still moves vertices
    };
    // The bones that may deform a part of the body. Left joints stand for both sides.
    std::vector<Carrier> Carriers(std::span<const Joint> joints) const;

private:
    struct Limb
    {
        Vector3 from;
        Vector3 to;
    };

    void Add(std::string name, int parent, Vector3 place, Vector3 end, const Platform::Quaternion& rotation = {});
    void Add(Joint joint, Joint parent, Vector3 place, Vector3 end, const Platform::Quaternion& rotation = {});
    void AddFace(const Joints& body);
    void AddSide(const Joints& body, bool isLeft);

    std::vector<Platform::Bone> _bones;
    std::vector<Vector3> _places;
    std::vector<Platform::Quaternion> _rotations;
    std::vector<Limb> _limbs; // the line segment along which each bone runs
};

// Sets a vertex's skinning weights. The four strongest bones count.
void SetSkinWeights(Platform::SkinMesh::Vertex& vertex, std::vector<std::pair<float, std::uint8_t>> pulls);

// Skins a vertex to the nearest carriers.
void SkinToBones(Platform::SkinMesh::Vertex& vertex, std::span<const Rig::Carrier> carriers);

// Returns `a` with skinning weights that are interpolated between `a` and `b`.
Platform::SkinMesh::Vertex Mixed(const Platform::SkinMesh::Vertex& a, const Platform::SkinMesh::Vertex& b, float share);

} // namespace Art

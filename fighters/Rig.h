#pragma once

#include "platform/figure/Gltf.h"

#include <span>
#include <string>
#include <vector>

namespace Art
{

using Platform::Joint;
using Platform::Vector3;

// How a body differs from the usual one.
struct Build
{
    bool isFeminine = false; // another trunk, and other limbs
    float legs = 1;          // lengths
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
    Vector3 apron, coattail; // where cloth swings from: it lies on the thigh, and behind, it hangs from the belt
    Vector3 face;            // the middle of the head, at the height of the eyes
    Vector3 along;           // the arm
    Vector3 palm;            // where the palm looks
    float headRadius = 0;
    float belt = 0; // its height: above where thighs that come up would cover it
    float hand = 1; // size
};

// Of each of the two bones that cloth swings with: before a leg, and behind it.
constexpr float k_apronLength = 0.15F;
constexpr float k_coattailLength = 0.22F;

constexpr Vector3 Left(Vector3 right) { return {-right.x, right.y, right.z}; }

// A figure's bones, and what hangs from them.
class Rig
{
public:
    Rig(); // of a thing: a single bone
    explicit Rig(const Joints& body);

    const std::vector<Platform::Bone>& Bones() const { return _bones; }
    // From where a mesh is made into each bone's space.
    std::vector<Platform::GltfModel::Joint> Binding() const;
    int Find(Joint joint) const;

    struct Carrier
    {
        int bone;
        Vector3 from;
        Vector3 to;
        int side = 0;      // -1 carries only the left half of the figure, 1 the right one
        float overlap = 0; // but reaches that far over
    };
    // The bones that share a part of the body. Joints of the left side also mean the right one.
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
    std::vector<Limb> _limbs; // what each bone runs through
};

// Hangs a vertex from bones by their pulls; the four strongest count.
void Weigh(Platform::SkinMesh::Vertex& vertex, std::vector<std::pair<float, std::uint8_t>> pulls);

// Bends a vertex with the nearest of its carriers.
void Hang(Platform::SkinMesh::Vertex& vertex, std::span<const Rig::Carrier> carriers);

// Hangs from the bones of both.
Platform::SkinMesh::Vertex Mixed(const Platform::SkinMesh::Vertex& a, const Platform::SkinMesh::Vertex& b, float share);

} // namespace Art

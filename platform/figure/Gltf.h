#pragma once

#include "platform/base/Color.h"
#include "platform/figure/FigureClip.h"
#include "platform/figure/SkinMesh.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Platform
{

// What a .glb file holds of a figure, in our own terms: x to the figure's right, clockwise front faces.
struct GltfModel
{
    // Where the mesh hangs from the skeleton.
    struct Joint
    {
        int bone = 0;
        Matrix fromFigure; // into the bone's space, as the mesh was made
    };
    struct Material
    {
        std::string name;
        Color color = {1, 1, 1, 1};
        bool isBright = false; // shines by itself, and so has no shade
    };

    std::string generator; // which program wrote it
    std::vector<Bone> bones;
    std::vector<Joint> joints; // by the vertices' bone numbers
    std::vector<SkinMesh::Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Material> materials; // by the vertices' colour numbers
    std::shared_ptr<const FigureClip> clip;
};

// Files come from outside: whatever they hold, the result is a sound model or a std::runtime_error that names the
// source. Textures, morph targets and compressed meshes are passed over.
GltfModel ReadGlb(std::string_view file, std::string_view source);

std::string WriteGlb(const GltfModel& model);

} // namespace Platform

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

// A figure from a .glb file, converted to the engine's conventions: x to the figure's right, clockwise front faces.
struct GltfModel
{
    // A bone to which the mesh is bound.
    struct Joint
    {
        int bone = 0;
        Matrix fromFigure; // the inverse bind matrix, into the bone's space
    };
    struct Material
    {
        std::string name;
        Color color = {1, 1, 1, 1};
        bool isBright = false; // emissive, so never in shade
    };

    std::string generator; // the program that wrote the file
    std::vector<Bone> bones;
    std::vector<Joint> joints; // indexed by the vertices' bone numbers
    std::vector<SkinMesh::Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Material> materials; // indexed by the vertices' colour numbers
    std::shared_ptr<const FigureClip> clip;
};

// Safe for untrusted files: the result is a valid model or a std::runtime_error that names the source. Textures, morph
// targets and compressed meshes are ignored.
GltfModel ReadGlb(std::string_view file, std::string_view source);

std::string WriteGlb(const GltfModel& model);

} // namespace Platform

#pragma once

#include "fighters/Surface.h"
#include "platform/figure/Gltf.h"

#include <span>

namespace Art
{

// One of the solids that make up a figure, and its vertices and indices in the mesh.
struct Part
{
    Solid solid;
    Box box;
    std::size_t firstVertex = 0;
    std::size_t lastVertex = 0; // exclusive
    std::size_t firstIndex = 0;
    std::size_t lastIndex = 0;
    std::uint8_t color = 0;
    bool hasInk = true;
    bool isSeamless = false; // no ink line where it meets a part of the same colour
    bool isCloth = false;    // moves freely, so any part of it may become visible

    bool Owns(std::size_t vertex) const { return vertex >= firstVertex && vertex < lastVertex; }
    // The distance to the solid; 1 outside the box, where the exact distance isn't needed.
    float At(Vector3 place) const { return box.Contains(place) ? solid(place) : 1; }
};

// Draws ink lines where two parts intersect.
void DrawSeams(Platform::GltfModel& model, std::span<const Part> parts, std::uint8_t ink);

// Removes the outline of vertices inside another part, where it would show through, and triangles that are deep inside.
void HideBuried(Platform::GltfModel& model, std::span<const Part> parts);

} // namespace Art

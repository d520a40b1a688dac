#pragma once

#include "fighters/Surface.h"
#include "platform/figure/Gltf.h"

#include <span>

namespace Art
{

// A solid among those that make up a figure, and its share of the mesh.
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
    bool isSeamless = false; // no line where it meets its own colour
    bool isCloth = false;    // swings free, so all of it may show

    bool Owns(std::size_t vertex) const { return vertex >= firstVertex && vertex < lastVertex; }
    // Far away where the box says enough.
    float At(Vector3 place) const { return box.Contains(place) ? solid(place) : 1; }
};

// Where two parts meet, a line of ink runs around.
void DrawSeams(Platform::GltfModel& model, std::span<const Part> parts, std::uint8_t ink);

// What lies within another part needs no line around it, which would shine through, and deep down no triangles either.
void HideBuried(Platform::GltfModel& model, std::span<const Part> parts);

} // namespace Art

#pragma once

#include "fighters/Sculptor.h"

namespace Art
{

// The features of a face. Its expressions come from clips.
struct Face
{
    Platform::Color iris;
    std::uint8_t brow = 0;
    float browThickness = 1;
    float browTilt = 1; // the larger, the angrier
    float eyeSize = 1;
    Vector2 eyeShape = {1, 1}; // width and height
    float eyeTilt = 0;         // raises the outer corners
    float lashes = 0;
    Vector2 noseShape = {1, 1}; // width and length
    bool hasMouth = true;
    bool hasNose = true;
    bool isStill = false; // clips can't move the face
    Solid beard;          // the mouth is drawn on top of it; empty for none
};
void AddFace(Sculptor& body, std::uint8_t skin, const Face& look);

} // namespace Art

// The effects of a card's level-up.
#pragma once

#include "platform/drawing/Graphic.h"

namespace ZUB
{

// Covers what is below in white halftone dots.
class PrintDots : public Platform::Graphic
{
public:
    void SetAmount(float amount); // 0 shows no dots; 1 covers everything in white

protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;

private:
    float _amount = 0;
};

// A star that bursts behind the card and disappears.
class BlastStar : public Platform::Graphic
{
public:
    static constexpr float k_seconds = 0.7F;
    void SetTime(float seconds);

protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;

private:
    float _time = k_seconds;
};

// Shreds of paper that fly out and fall.
class PaperShreds : public Platform::Graphic
{
public:
    static constexpr float k_seconds = 1.8F;
    void SetTime(float seconds);

protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;

private:
    float _time = k_seconds;
};

} // namespace ZUB

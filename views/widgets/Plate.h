#pragma once

#include "platform/drawing/Graphic.h"

namespace ZUB
{

// How far edges lean to the right for each unit upwards, like the letters of titles.
inline constexpr float k_lean = 0.15F;

// The shape that everything of ours is made of: cut like a fang, leaning like the letters, printed in two flat tones
// with a thick line around them.
class Plate : public Platform::Graphic
{
public:
    struct Style
    {
        Platform::Color fill;
        Platform::Color shade; // the lower tone
        Platform::Color line;  // around it
        Platform::Color ink;   // of what is written on it
        float lineWidth = 7;
        float shadeShare = 0;       // of the height, from below
        float lean = 0;             // k_lean, or upright
        float cut = 0;              // off the upper left and lower right corners
        Platform::Vector2 shadow{}; // where its hard shadow falls
        Platform::Color shadowColor{0, 0, 0, 0};

        friend bool operator==(const Style&, const Style&) = default;
    };

    const Style& GetStyle() const { return _style; }
    void SetStyle(const Style& style);

protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;

private:
    Style _style;
};

} // namespace ZUB

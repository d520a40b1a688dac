#pragma once

#include "platform/drawing/Graphic.h"

#include <optional>

namespace ZUB
{

// How far edges lean to the right for each unit upwards, like the letters of titles.
inline constexpr float k_lean = 0.15F;

// How thick the lines are: the more one is to touch a thing, the thicker the line around it.
namespace Line
{

inline constexpr float touch = 10;
inline constexpr float panel = 6;
inline constexpr float inner = 4; // around what lies on panels

} // namespace Line

// The shape that everything of ours is made of: cut like a fang, leaning like the letters, printed in a flat colour
// with a line around it.
class Plate : public Platform::Graphic
{
public:
    struct Style
    {
        std::optional<Platform::Color> fill; // nullopt for the area's panel colour
        Platform::Color gleam{0, 0, 0, 0};   // the upper edge, where it catches the light
        Platform::Color line;                // around it
        Platform::Color ink;                 // text colour
        float lineWidth = Line::panel;
        float lean = 0;             // k_lean, or upright
        float cut = 0;              // off the upper left and lower right corners
        Platform::Vector2 shadow{}; // offset of its hard shadow
        Platform::Color shadowColor{0, 0, 0, 0};

        friend bool operator==(const Style&, const Style&) = default;
    };

    const Style& GetStyle() const { return _style; }
    void SetStyle(const Style& style);

protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;
    void OnEnable() override;

private:
    Style _style;
    Platform::Color _areaFill; // as it was when the plate appeared
};

} // namespace ZUB

#pragma once

#include "platform/drawing/Graphic.h"

#include <optional>

namespace ZUB
{

// The slant of edges and of the titles' letters: how far they lean to the right for each unit upwards.
inline constexpr float k_lean = 0.15F;

// Line widths. What players can touch has the thickest outlines.
namespace Line
{

inline constexpr float touch = 10;
inline constexpr float panel = 6;
inline constexpr float inner = 4; // around elements on panels

} // namespace Line

// The basic shape of the UI: a panel in a flat colour with an outline, which can lean to the right and have two cut
// corners.
class Plate : public Platform::Graphic
{
public:
    struct Style
    {
        std::optional<Platform::Color> fill; // nullopt for the area's panel colour
        Platform::Color gleam{0, 0, 0, 0};   // highlight along the upper edge
        Platform::Color line;                // outline colour
        Platform::Color ink;                 // text colour
        float lineWidth = Line::panel;
        float lean = 0;             // k_lean, or 0 for upright edges
        float cut = 0;              // size of the cut at the upper left and lower right corners
        Platform::Vector2 shadow{}; // offset of the plate's hard shadow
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
    Platform::Color _areaFill; // the area's panel colour when the plate was last enabled
};

} // namespace ZUB

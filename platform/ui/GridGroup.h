#pragma once

#include "platform/scene/Place.h"
#include "platform/ui/LayoutGroup.h"

namespace Platform
{

// Arranges its children in cells of one size, along rows or along columns. Requests the size that all cells need.
class GridGroup : public LayoutGroup
{
public:
    Vector2 CellSize() const { return _cellSize; }
    void SetCellSize(Vector2 size) { ChangeLayout(Object(), _cellSize, size); }
    Vector2 Spacing() const { return _spacing; }
    void SetSpacing(Vector2 spacing) { ChangeLayout(Object(), _spacing, spacing); }
    // Horizontal fills one row after the other, from the top; vertical fills columns, from the left. `cells` is the
    // number of cells in a row or column.
    void SetLines(Axis direction, int cells = k_asManyAsFit);
    static constexpr int k_asManyAsFit = 0;

    Sizes LayoutWidth() const override { return Ask(Axis::Horizontal); }
    Sizes LayoutHeight() const override { return Ask(Axis::Vertical); }
    void ArrangeWidths() override { Arrange(Axis::Horizontal); }
    void ArrangeHeights() override { Arrange(Axis::Vertical); }

private:
    int CellsInLine(int children) const;
    int CellsAlong(Axis axis, int children) const;
    float SizeOf(Axis axis, int cells) const;
    Sizes Ask(Axis axis) const;
    void Arrange(Axis axis);

    Vector2 _cellSize = {100, 100};
    Vector2 _spacing;
    Axis _direction = Axis::Horizontal;
    int _cellsInLine = k_asManyAsFit;
};

GridGroup& AddGrid(SceneObject& parent, const Place& place, Vector2 cellSize, Vector2 spacing = {});

} // namespace Platform

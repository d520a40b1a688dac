#include "platform/ui/GridGroup.h"

#include <algorithm>
#include <cmath>

namespace Platform
{

void GridGroup::SetLines(Axis direction, int cells)
{
    ChangeLayout(Object(), _direction, direction);
    ChangeLayout(Object(), _cellsInLine, cells);
}

int GridGroup::CellsInLine(int children) const
{
    int cells = _cellsInLine;
    if (cells <= 0)
    {
        const float step = Along(_direction, _cellSize) + Along(_direction, _spacing);
        const float room = InnerSize(_direction) + Along(_direction, _spacing);
        // The tolerance keeps a cell that fits exactly, despite rounding errors.
        cells = step > 0 ? static_cast<int>(std::min(room / step + 0.001F, 1e6F)) : children;
    }
    return std::max(cells, 1);
}

int GridGroup::CellsAlong(Axis axis, int children) const
{
    const int inLine = CellsInLine(children);
    return axis == _direction ? std::min(inLine, children) : (children + inLine - 1) / inLine;
}

float GridGroup::SizeOf(Axis axis, int cells) const
{
    const auto count = static_cast<float>(cells);
    return cells > 0 ? count * Along(axis, _cellSize) + (count - 1) * Along(axis, _spacing) : 0;
}

ILayoutElement::Sizes GridGroup::Ask(Axis axis) const
{
    const int children = static_cast<int>(LayoutChildren().size());
    const float padding = GetPadding().Along(axis);
    const bool isOpen = axis == _direction && _cellsInLine <= 0;
    const int preferred = isOpen ? children : CellsAlong(axis, children);
    const int least = isOpen ? std::min(children, 1) : preferred;
    return {SizeOf(axis, least) + padding, SizeOf(axis, preferred) + padding, -1};
}

void GridGroup::Arrange(Axis axis)
{
    const std::vector<SceneObject*> children = LayoutChildren();
    const int count = static_cast<int>(children.size());
    const int inLine = CellsInLine(count);
    const float size = Along(axis, _cellSize);
    const float start = StartFor(axis, SizeOf(axis, CellsAlong(axis, count)));
    for (int i = 0; i < count; ++i)
    {
        const int cell = axis == _direction ? i % inLine : i / inLine;
        const float step = size + Along(axis, _spacing);
        PlaceChild(*children[static_cast<std::size_t>(i)], axis, start + static_cast<float>(cell) * step, size);
    }
}

GridGroup& AddGrid(SceneObject& parent, const Place& place, Vector2 cellSize, Vector2 spacing)
{
    auto& grid = parent.AddChild("Grid", place).Add<GridGroup>();
    grid.SetCellSize(cellSize);
    grid.SetSpacing(spacing);
    return grid;
}

} // namespace Platform

#include "views/widgets/FlexibleGridLayoutGroup.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;

void FlexibleGridLayoutGroup::Arrange()
{
    // Counts hidden children too, so that hiding one doesn't resize the others.
    const int count = static_cast<int>(Object().Children().size());
    if (count == 0)
        return;
    const Vector2 room{InnerSize(Axis::Horizontal) + _spacing.x, InnerSize(Axis::Vertical) + _spacing.y};
    const auto fitting = [count](float available, float step) {
        return step > 0 ? std::clamp(static_cast<int>(std::min(available / step, 1e6F)), 1, 1'000'000) : count;
    };
    const bool fitsWidth = _fitType == FitType::Width || _fitType == FitType::FixedColumns;
    int columns = std::max(_constraintCount, 1);
    int rows = columns;
    if (_fitType == FitType::Width)
        columns = fitting(room.x, _cellSize.x + _spacing.x);
    else if (_fitType == FitType::Height)
        rows = fitting(room.y, _cellSize.y + _spacing.y);
    if (!fitsWidth)
        columns = (count + rows - 1) / rows;

    Vector2 cell = _cellSize;
    if (fitsWidth)
        cell.x = room.x / static_cast<float>(columns) - _spacing.x;
    else
        cell.y = room.y / static_cast<float>(rows) - _spacing.y;

    int place = 0;
    for (SceneObject* child : LayoutChildren())
    {
        const Vector2 step = cell + _spacing;
        const auto column = static_cast<float>(place % columns);
        const auto row = static_cast<float>(place / columns);
        PlaceChild(*child, Axis::Horizontal, GetPadding().left + column * step.x, cell.x);
        PlaceChild(*child, Axis::Vertical, GetPadding().top + row * step.y, cell.y);
        ++place;
    }
}

} // namespace ZUB

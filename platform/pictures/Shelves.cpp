#include "platform/pictures/Shelves.h"

#include <algorithm>

namespace Platform
{

Shelves::Spot Shelves::Take(int width, int height)
{
    Shelf* best = nullptr;
    std::size_t bestGap = 0;
    for (Shelf& shelf : _shelves)
    {
        // A low rectangle would waste a high shelf, unless the shelf is still empty and can be split.
        if (shelf.height < height || (!IsEmpty(shelf) && shelf.height > height + height / 2))
            continue;
        if (best && best->height <= shelf.height)
            continue;
        const auto gap = std::ranges::find_if(shelf.gaps, [&](Gap gap) { return gap.end - gap.begin >= width; });
        if (gap == shelf.gaps.end())
            continue;
        best = &shelf;
        bestGap = static_cast<std::size_t>(gap - shelf.gaps.begin());
    }

    if (!best)
    {
        const int top = _shelves.empty() ? 0 : _shelves.back().y + _shelves.back().height;
        if (width > _side || top + height > _side)
            return {};
        best = &_shelves.emplace_back(Shelf{top, height, {{0, _side}}});
    }
    else if (IsEmpty(*best) && best->height > height)
    {
        const auto rest = static_cast<std::size_t>(best - _shelves.data()) + 1;
        const Shelf above{best->y + height, best->height - height, best->gaps};
        best->height = height;
        best = &*_shelves.insert(_shelves.begin() + static_cast<std::ptrdiff_t>(rest), above) - 1;
    }
    Gap& gap = best->gaps[bestGap];
    const Spot spot{gap.begin, best->y};
    gap.begin += width;
    if (gap.begin == gap.end)
        best->gaps.erase(best->gaps.begin() + static_cast<std::ptrdiff_t>(bestGap));
    return spot;
}

void Shelves::Return(Spot spot, int width)
{
    const auto shelf = std::ranges::find(_shelves, spot.y, &Shelf::y);
    auto& gaps = shelf->gaps;
    auto next = std::ranges::find_if(gaps, [&](Gap gap) { return gap.begin > spot.x; });
    next = gaps.insert(next, {spot.x, spot.x + width});
    if (next + 1 != gaps.end() && next->end == (next + 1)->begin)
    {
        next->end = (next + 1)->end;
        gaps.erase(next + 1);
    }
    if (next != gaps.begin() && (next - 1)->end == next->begin)
    {
        (next - 1)->end = next->end;
        gaps.erase(next);
    }

    // Merges adjacent empty shelves, and removes the topmost shelf if it is empty.
    for (std::size_t i = _shelves.size() - 1; i > 0; --i)
        if (IsEmpty(_shelves[i]) && IsEmpty(_shelves[i - 1]))
        {
            _shelves[i - 1].height += _shelves[i].height;
            _shelves.erase(_shelves.begin() + static_cast<std::ptrdiff_t>(i));
        }
    if (IsEmpty(_shelves.back()))
        _shelves.pop_back();
}

} // namespace Platform

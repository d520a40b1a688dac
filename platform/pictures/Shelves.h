#pragma once

#include <vector>

namespace Platform
{

// Finds places for rectangles in a square: side by side on shelves that are as high as the first one put there.
class Shelves
{
public:
    explicit Shelves(int side) : _side(side) {}

    struct Spot
    {
        int x = -1; // negative: no room is left
        int y = 0;
    };
    Spot Take(int width, int height);
    // With the width that was asked for.
    void Return(Spot spot, int width);

private:
    struct Gap
    {
        int begin;
        int end;
    };
    struct Shelf
    {
        int y;
        int height;
        std::vector<Gap> gaps; // from left to right
    };

    bool IsEmpty(const Shelf& shelf) const
    {
        return shelf.gaps.size() == 1 && shelf.gaps[0].end - shelf.gaps[0].begin == _side;
    }

    int _side;
    std::vector<Shelf> _shelves; // from the bottom up, without space between them
};

} // namespace Platform

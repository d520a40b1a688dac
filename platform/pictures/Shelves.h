#pragma once

#include <vector>

namespace Platform
{

// Packs rectangles into a square: side by side on shelves, each as high as the first rectangle that was put there.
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
    // Frees a spot. The width is the one that was passed to Take.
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

#pragma once

#include "platform/scene/RectTransform.h"

namespace Platform
{

// The position and size of a rectangle in its parent: Centre(700, 60).Up(110).
struct Place
{
    Vector2 anchorMin;
    Vector2 anchorMax;
    Vector2 pivot;
    Vector2 position;
    Vector2 sizeDelta;

    constexpr Place Up(float distance) const { return Moved({0, distance}); }
    constexpr Place Down(float distance) const { return Moved({0, -distance}); }
    constexpr Place Left(float distance) const { return Moved({-distance, 0}); }
    constexpr Place Right(float distance) const { return Moved({distance, 0}); }
    // Adds margins: `x` on the left and right, `y` above and below.
    constexpr Place Inset(float x, float y) const
    {
        Place place = *this;
        place.sizeDelta = sizeDelta - Vector2{2 * x, 2 * y};
        return place;
    }

    void Apply(RectTransform& rectangle) const
    {
        rectangle.SetAnchors(anchorMin, anchorMax);
        rectangle.SetPivot(pivot);
        rectangle.SetAnchoredPosition(position);
        rectangle.SetSizeDelta(sizeDelta);
    }

private:
    constexpr Place Moved(Vector2 distance) const
    {
        Place place = *this;
        place.position = position + distance;
        return place;
    }
};

constexpr Place Fill() { return {{0, 0}, {1, 1}, {0.5F, 0.5F}, {}, {}}; }

// A rectangle of a fixed size, aligned to a point of the parent: At({1, 0}, 80, 80) is in the lower right corner.
constexpr Place At(Vector2 point, float width, float height) { return {point, point, point, {}, {width, height}}; }
constexpr Place Centre(float width, float height) { return At({0.5F, 0.5F}, width, height); }

// Strips along an edge of the parent, as long as that edge.
constexpr Place Top(float height) { return {{0, 1}, {1, 1}, {0.5F, 1}, {}, {0, height}}; }
constexpr Place Bottom(float height) { return {{0, 0}, {1, 0}, {0.5F, 0}, {}, {0, height}}; }
constexpr Place Left(float width) { return {{0, 0}, {0, 1}, {0, 0.5F}, {}, {width, 0}}; }
constexpr Place Right(float width) { return {{1, 0}, {1, 1}, {1, 0.5F}, {}, {width, 0}}; }

} // namespace Platform

#pragma once

#include "platform/base/Vector2.h"

namespace Platform
{

constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
constexpr Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
constexpr Vector2 operator*(Vector2 a, float factor) { return {a.x * factor, a.y * factor}; }
constexpr Vector2 operator/(Vector2 a, float divisor) { return {a.x / divisor, a.y / divisor}; }

struct Vector3
{
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vector2 XY() const { return {x, y}; }
    friend bool operator==(const Vector3&, const Vector3&) = default;
};

constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
constexpr Vector3 operator*(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
constexpr Vector3 operator*(Vector3 a, float factor) { return {a.x * factor, a.y * factor, a.z * factor}; }
constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vector3 Cross(Vector3 a, Vector3 b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
float Length(Vector2 vector);
float Length(Vector3 vector);

struct Vector4
{
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;

    friend bool operator==(const Vector4&, const Vector4&) = default;
};

constexpr Vector4 operator+(const Vector4& a, const Vector4& b) { return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w}; }
constexpr Vector4 operator-(const Vector4& a, const Vector4& b) { return {a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w}; }
constexpr Vector4 operator*(const Vector4& a, float factor)
{
    return {a.x * factor, a.y * factor, a.z * factor, a.w * factor};
}

struct Quaternion
{
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 1;

    // Euler angles: turns about z, then x, then y. Positive z turns anticlockwise on the screen.
    static Quaternion FromDegrees(Vector3 degrees);
    Vector3 ToDegrees() const; // each from -180 to 180

    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    friend bool operator==(const Quaternion&, const Quaternion&) = default;
};

// Applies b first, then a.
Quaternion operator*(const Quaternion& a, const Quaternion& b);
Vector3 operator*(const Quaternion& rotation, Vector3 vector);

// An affine transform: the three axes and the origin of one space, in the coordinates of another.
struct Matrix
{
    Vector3 x = {1, 0, 0};
    Vector3 y = {0, 1, 0};
    Vector3 z = {0, 0, 1};
    Vector3 origin;

    static Matrix Of(Vector3 position, const Quaternion& rotation, Vector3 scale);

    constexpr Vector3 Direction(Vector3 vector) const { return x * vector.x + y * vector.y + z * vector.z; }
    constexpr Vector3 Point(Vector3 point) const { return Direction(point) + origin; }
    constexpr Vector3 Point(Vector2 point) const { return x * point.x + y * point.y + origin; }

    // A singular matrix, such as that of a widget scaled to nothing, has no inverse: the result is all zeros.
    Matrix Inverse() const;
    friend bool operator==(const Matrix&, const Matrix&) = default;
};

constexpr Matrix operator*(const Matrix& outer, const Matrix& inner)
{
    return {outer.Direction(inner.x), outer.Direction(inner.y), outer.Direction(inner.z), outer.Point(inner.origin)};
}

struct Rect
{
    Vector2 min;
    Vector2 max;

    constexpr float Width() const { return max.x - min.x; }
    constexpr float Height() const { return max.y - min.y; }
    constexpr Vector2 Size() const { return max - min; }
    constexpr Vector2 Centre() const { return (min + max) * 0.5F; }
    // The left and lower edges are inside, the right and upper ones outside, so that adjacent rectangles share no
    // point.
    constexpr bool Contains(Vector2 point) const
    {
        return point.x >= min.x && point.y >= min.y && point.x < max.x && point.y < max.y;
    }
    friend bool operator==(const Rect&, const Rect&) = default;
};

} // namespace Platform

/*
 * Small value types that are copied freely and hold no shared state. Quat and Vec3 describe a
 * placement, Matrix::Place joins them into one table of numbers, and Matrix products chain such
 * placements from parent to child.
 */
#pragma once
// Vectors, rotations, colours, rectangles and placements. y is up, angles are degrees, positive turns left.

#include <algorithm>
#include <array>
#include <cmath>

namespace Engine {

struct Vec2 {
    float x = 0, y = 0;
    // Compares floats exactly, so results of different calculations may differ by rounding.
    bool operator==(const Vec2&) const = default;
    Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    // Multiplies part by part; it is not a dot product.
    Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    Vec2 operator*(float f) const { return {x * f, y * f}; }
    Vec2 operator/(float f) const { return {x / f, y / f}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;
    Vec3() = default;
    Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Both conversions are implicit: a Vec2 gains z = 0, and a Vec3 passed as a Vec2 silently
    // loses its z.
    Vec3(Vec2 v) : x(v.x), y(v.y) {}
    operator Vec2() const { return {x, y}; }
    bool operator==(const Vec3&) const = default;
    Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    static Vec3 One() { return {1, 1, 1}; }
};

struct Color {
    // A default Color is opaque white, which leaves another colour unchanged when multiplied.
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
    Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    static Color White() { return {}; }
    static Color Clear() { return {0, 0, 0, 0}; }
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0; // x, y: the lower left corner
    bool operator==(const Rect&) const = default;
    Vec2 Min() const { return {x, y}; }
    Vec2 Max() const { return {x + width, y + height}; }
    Vec2 Size() const { return {width, height}; }
    Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    // The left and lower edges belong to the rectangle, the right and upper ones don't. With x = 0
    // and width = 10, 0 is inside and 10 is not, so adjoining rectangles never share a point; a
    // width or height of zero contains nothing.
    bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
};

struct Quat {
    // The default is the rotation that turns nothing.
    float x = 0, y = 0, z = 0, w = 1;
    bool operator==(const Quat&) const = default;
    Quat operator*(Quat o) const;
    Vec3 operator*(Vec3 v) const;
    // Only flips the axis, which is the inverse for a quaternion of length 1 and no other.
    Quat Inverse() const { return {-x, -y, -z, w}; }
    Vec3 Euler() const;
    static Quat FromEuler(Vec3 degrees); // turned around z, then x, then y
    static Quat AngleAxis(float degrees, Vec3 axis);
};

// Three rows of an affine placement: rotation and scale, then the shift.
struct Matrix {
    // Stored row by row, so the shift lies at 3, 7 and 11. The default changes nothing.
    std::array<float, 12> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0};
    // The right matrix is applied first: parent * child takes a point from the child's space to
    // the parent's outside.
    Matrix operator*(const Matrix& o) const;
    Vec3 Point(Vec3 p) const {
        return {m[0] * p.x + m[1] * p.y + m[2] * p.z + m[3], m[4] * p.x + m[5] * p.y + m[6] * p.z + m[7],
                m[8] * p.x + m[9] * p.y + m[10] * p.z + m[11]};
    }
    // Leaves out the shift but keeps the scale, so the length of d may change.
    Vec3 Direction(Vec3 d) const {
        return {m[0] * d.x + m[1] * d.y + m[2] * d.z, m[4] * d.x + m[5] * d.y + m[6] * d.z,
                m[8] * d.x + m[9] * d.y + m[10] * d.z};
    }
    static Matrix Place(Vec3 position, Quat rotation, Vec3 scale);
};

// t is not clamped: from 0 to 10, t = 1.5 gives 15.
inline float Lerp(float a, float b, float t) { return a + (b - a) * t; }
inline Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
inline Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
inline Color Lerp(Color a, Color b, float t) {
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

} // namespace Engine

/*
 * Carries out the longer rotation and placement arithmetic. Rotations are turned into matrices by
 * Matrix::Place, both to rotate a vector and to read angles back, so the two agree on signs and
 * axes.
 */
#include "engine/base/math.h"

#include <numbers>

namespace Engine {

namespace {
constexpr float Radians = std::numbers::pi_v<float> / 180;
}

// The right operand turns first: (a * b) * v equals a * (b * v).
Quat Quat::operator*(Quat o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
            w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
}

// Builds a whole matrix for each vector; for many points, call Place once and reuse it.
Vec3 Quat::operator*(Vec3 v) const { return Matrix::Place({}, *this, Vec3::One()).Point(v); }

Quat Quat::AngleAxis(float degrees, Vec3 axis) {
    const float length = axis.Length();
    if (length == 0) return {};
    // Dividing by the length lets the axis have any length but zero. 90 degrees around y gives y =
    // w = 0.707.
    const float half = degrees * Radians / 2, s = std::sin(half) / length;
    return {axis.x * s, axis.y * s, axis.z * s, std::cos(half)};
}

Quat Quat::FromEuler(Vec3 d) {
    return AngleAxis(d.y, {0, 1, 0}) * AngleAxis(d.x, {1, 0, 0}) * AngleAxis(d.z, {0, 0, 1});
}

Vec3 Quat::Euler() const {
    const Matrix r = Matrix::Place({}, *this, Vec3::One());
    // Rounding can push the sine just past 1, where asin would give NaN.
    const float sinX = std::clamp(-r.m[6], -1.0f, 1.0f);
    Vec3 e;
    e.x = std::asin(sinX);
    if (std::abs(sinX) < 0.99999f) {
        e.y = std::atan2(r.m[2], r.m[10]);
        e.z = std::atan2(r.m[4], r.m[5]);
    } else {
        // Looking straight up or down, y and z turn about the same line; z stays 0 and y takes the
        // whole turn.
        e.y = std::atan2(-r.m[8], r.m[0]);
    }
    auto positive = [](float radians) {
        const float degrees = radians / Radians;
        // -90 becomes 270, while a tiny negative from rounding becomes 0 instead of nearly 360.
        return degrees < -1e-4f ? degrees + 360 : std::max(degrees, 0.0f);
    };
    return {positive(e.x), positive(e.y), positive(e.z)};
}

Matrix Matrix::operator*(const Matrix& o) const {
    Matrix result;
    for (int row = 0; row < 3; ++row) {
        const float *a = &m[row * 4], *b = o.m.data();
        float* to = &result.m[row * 4];
        for (int column = 0; column < 4; ++column) {
            // The unstored fourth row counts as 0 0 0 1, so only the last column adds the left
            // shift.
            to[column] = a[0] * b[column] + a[1] * b[4 + column] + a[2] * b[8 + column] + (column == 3 ? a[3] : 0);
        }
    }
    return result;
}

Matrix Matrix::Place(Vec3 p, Quat q, Vec3 s) {
    const float xx = q.x * q.x, yy = q.y * q.y, zz = q.z * q.z, xy = q.x * q.y, xz = q.x * q.z, yz = q.y * q.z;
    const float wx = q.w * q.x, wy = q.w * q.y, wz = q.w * q.z;
    return {{(1 - 2 * (yy + zz)) * s.x, 2 * (xy - wz) * s.y, 2 * (xz + wy) * s.z, p.x, //
             2 * (xy + wz) * s.x, (1 - 2 * (xx + zz)) * s.y, 2 * (yz - wx) * s.z, p.y, //
             2 * (xz - wy) * s.x, 2 * (yz + wx) * s.y, (1 - 2 * (xx + yy)) * s.z, p.z}};
}

} // namespace Engine

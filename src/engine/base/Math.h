#pragma once

#include <algorithm>
#include <array>
#include <cmath>

namespace engine {

constexpr float kPi = 3.14159265358979f;
constexpr float kDegrees = 180.0f / kPi;  ///< radians times this are degrees
constexpr float kRadians = kPi / 180.0f;  ///< degrees times this are radians

constexpr float Clamp01(float v)
{
    return v < 0 ? 0.0f : v > 1 ? 1.0f : v;
}
constexpr float Lerp(float a, float b, float t)
{
    return a + (b - a) * t;
}

struct Vector2 {
    float x = 0, y = 0;

    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vector2 operator/(Vector2 o) const { return {x / o.x, y / o.y}; }
    constexpr Vector2 operator*(float s) const { return {x * s, y * s}; }
    constexpr Vector2 operator/(float s) const { return {x / s, y / s}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float s) { return *this = *this * s; }
    constexpr bool operator==(const Vector2&) const = default;

    constexpr float LengthSquared() const { return x * x + y * y; }
    float Length() const { return std::sqrt(LengthSquared()); }
    /// Of length 1, or zero for a vector too short to have a direction.
    Vector2 Normalized() const
    {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vector2{};
    }
};

constexpr Vector2 operator*(float s, Vector2 v)
{
    return v * s;
}
constexpr float Dot(Vector2 a, Vector2 b)
{
    return a.x * b.x + a.y * b.y;
}
constexpr float Cross(Vector2 a, Vector2 b)
{
    return a.x * b.y - a.y * b.x;
}
inline float Distance(Vector2 a, Vector2 b)
{
    return (a - b).Length();
}
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t)
{
    return a + (b - a) * t;
}

struct Vector3 {
    float x = 0, y = 0, z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

    constexpr Vector2 XY() const { return {x, y}; }
    constexpr Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator*(Vector3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vector3 operator*(float s) const { return {x * s, y * s, z * s}; }
    constexpr Vector3 operator/(float s) const { return {x / s, y / s, z / s}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    constexpr Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    constexpr Vector3& operator*=(float s) { return *this = *this * s; }
    constexpr bool operator==(const Vector3&) const = default;

    constexpr float LengthSquared() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(LengthSquared()); }
    /// Of length 1, or zero for a vector too short to have a direction.
    Vector3 Normalized() const
    {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vector3{};
    }
};

constexpr Vector3 operator*(float s, Vector3 v)
{
    return v * s;
}
constexpr float Dot(Vector3 a, Vector3 b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
constexpr Vector3 Cross(Vector3 a, Vector3 b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(Vector3 a, Vector3 b)
{
    return (a - b).Length();
}
constexpr Vector3 Lerp(Vector3 a, Vector3 b, float t)
{
    return a + (b - a) * t;
}

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    constexpr bool operator==(const Vector4&) const = default;
};

/// Not premultiplied; each part from 0 to 1.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr bool operator==(const Color&) const = default;

    /// From 0xRRGGBB.
    static constexpr Color Hex(unsigned rgb, float alpha = 1)
    {
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
    }
    static constexpr Color White() { return {1, 1, 1, 1}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
    static constexpr Color Clear() { return {0, 0, 0, 0}; }
};

constexpr Color Lerp(Color a, Color b, float t)
{
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

/// An upright rectangle: its lower left corner and its size.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr float XMin() const { return x; }
    constexpr float YMin() const { return y; }
    constexpr float XMax() const { return x + width; }
    constexpr float YMax() const { return y + height; }
    constexpr Vector2 Min() const { return {x, y}; }
    constexpr Vector2 Max() const { return {x + width, y + height}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < XMax() && p.y >= y && p.y < YMax(); }
    constexpr bool Overlaps(const Rect& o) const
    {
        return o.XMax() > x && o.x < XMax() && o.YMax() > y && o.y < YMax();
    }
    constexpr bool operator==(const Rect&) const = default;

    static constexpr Rect MinMax(Vector2 min, Vector2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }
};

/// A rotation. Angles go in and out in degrees; positive ones turn counter-clockwise seen from the camera.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    constexpr Quaternion operator*(const Quaternion& o) const
    {
        return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
                w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
    }
    constexpr Vector3 operator*(Vector3 v) const
    {
        const Vector3 axis{x, y, z};
        const Vector3 t = Cross(axis, v) * 2.0f;
        return v + t * w + Cross(axis, t);
    }
    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
    constexpr bool operator==(const Quaternion&) const = default;

    static Quaternion AngleAxis(float degrees, Vector3 axis);
    /// Turned around z first, then x, then y.
    static Quaternion Euler(Vector3 degrees);
    static Quaternion Euler(float x, float y, float z) { return Euler(Vector3{x, y, z}); }
    /// The angles that `Euler` takes, each from 0 up to 360.
    Vector3 EulerAngles() const;
    static Quaternion Slerp(Quaternion a, Quaternion b, float t);
};

/// Column-major, as the shaders take it: element (row, column) is m[column * 4 + row].
struct Matrix4 {
    std::array<float, 16> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    Matrix4 operator*(const Matrix4& o) const;
    Vector3 Point(Vector3 p) const;
    Vector3 Direction(Vector3 d) const;
    /// The inverse of a matrix that moves, turns and scales. A scale of 0 gives zeros instead of infinities.
    Matrix4 Inverse() const;
    bool operator==(const Matrix4&) const = default;

    static Matrix4 Place(Vector3 position, Quaternion rotation, Vector3 scale);
    static Matrix4 Ortho(float left, float right, float bottom, float top, float nearZ, float farZ);
};

/// The way from one angle to another, the shorter way round: above -180 and up to 180 degrees.
float DeltaAngle(float from, float to);
float Repeat(float value, float length);
/// Goes up and down between 0 and `length`.
float PingPong(float value, float length);
float MoveTowards(float from, float to, float step);
/// Eases a value towards its target like a damped spring that never overshoots; `velocity` is kept between calls.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float maxSpeed, float seconds);
Vector3 SmoothDamp(Vector3 from, Vector3 to, Vector3& velocity, float smoothTime, float maxSpeed, float seconds);

}  // namespace engine

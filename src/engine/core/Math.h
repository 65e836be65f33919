// Math.h: points, sizes, rectangles, colors and placements in the plane.
//
// x points right, y points up. Angles are in degrees and grow counter-clockwise: 0 points right, 90 points up.
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>

constexpr float PI = 3.14159265358979f;
constexpr float DEG_TO_RAD = PI / 180.0f;
constexpr float RAD_TO_DEG = 180.0f / PI;

// A point, a direction or a size. `*` and `/` between two of them work part by part: {2, 3} * {10, 100} is {20, 300}.
struct Vec2 {
  float x = 0, y = 0;

  constexpr Vec2() = default;
  constexpr Vec2(float x, float y) : x(x), y(y) {}
  constexpr bool operator==(const Vec2&) const = default;
  constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
  constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
  constexpr Vec2 operator/(Vec2 o) const { return {x / o.x, y / o.y}; }
  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  constexpr Vec2& operator*=(float f) { return *this = *this * f; }
  constexpr float LengthSquared() const { return x * x + y * y; }
  float Length() const { return std::sqrt(LengthSquared()); }
  // The same direction with length 1. A vector that is (almost) zero has no direction and gives zero.
  Vec2 Normalized() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vec2();
  }
};
constexpr Vec2 operator*(float f, Vec2 v) { return v * f; }
constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
// Positive when b lies counter-clockwise of a.
constexpr float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

// A point in the plane with its drawing depth z, or three angles or scales. Turns into a Vec2 by itself, without z.
struct Vec3 {
  float x = 0, y = 0, z = 0;

  constexpr Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
  constexpr operator Vec2() const { return {x, y}; }
  constexpr bool operator==(const Vec3&) const = default;
  constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
  constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
  constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
  constexpr Vec3 operator/(float f) const { return {x / f, y / f, z / f}; }
  constexpr Vec3 operator-() const { return {-x, -y, -z}; }
  constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
  constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
  constexpr float LengthSquared() const { return x * x + y * y + z * z; }
  float Length() const { return std::sqrt(LengthSquared()); }
};

struct Vec4 {
  float x = 0, y = 0, z = 0, w = 0;
  constexpr bool operator==(const Vec4&) const = default;
};

struct Int2 {
  int x = 0, y = 0;
  constexpr bool operator==(const Int2&) const = default;
};

// A rectangle: its lower left corner (x, y) and its size.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  constexpr bool operator==(const Rect&) const = default;
  constexpr float Right() const { return x + width; }
  constexpr float Top() const { return y + height; }
  constexpr Vec2 Min() const { return {x, y}; }
  constexpr Vec2 Max() const { return {x + width, y + height}; }
  constexpr Vec2 Size() const { return {width, height}; }
  constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  // The left and lower edges belong to the rectangle, the right and upper ones don't.
  constexpr bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < Right() && p.y < Top(); }
  constexpr bool Overlaps(const Rect& o) const { return x < o.Right() && o.x < Right() && y < o.Top() && o.y < Top(); }
};

// Red, green, blue and alpha (opacity) from 0 to 1. Red, green and blue are not multiplied by alpha.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  constexpr Color() = default;
  constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
  constexpr bool operator==(const Color&) const = default;
  constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  // Color::Hex(0xFF8800) is orange.
  static constexpr Color Hex(uint32_t rgb, float alpha = 1) {
    return {((rgb >> 16) & 255) / 255.0f, ((rgb >> 8) & 255) / 255.0f, (rgb & 255) / 255.0f, alpha};
  }
};

// The value, or the nearest one between `low` and `high`.
template <class T>
constexpr T Clamp(T value, T low, T high) {
  if (value < low) return low;
  if (value > high) return high;
  return value;
}
constexpr float Clamp01(float value) { return Clamp(value, 0.0f, 1.0f); }

// From a (t = 0) to b (t = 1); t may also lie outside.
constexpr float Lerp(float a, float b, float t) { return a + (b - a) * t; }
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
constexpr Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
constexpr Color Lerp(Color a, Color b, float t) {
  return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

// The vector of length 1 that points at this angle.
inline Vec2 Direction(float degrees) { return {std::cos(degrees * DEG_TO_RAD), std::sin(degrees * DEG_TO_RAD)}; }
// The angle at which a vector points, from -180 to 180. Calculated in double, since the last bit of std::atan2 for floats
// differs between machines.
inline float AngleOf(Vec2 v) { return float(std::atan2(double(v.y), double(v.x))) * RAD_TO_DEG; }
// The shortest turn from one angle to another, from -180 to 180: from 350 to 10 it is 20.
inline float DeltaAngle(float from, float to) {
  float turn = std::fmod(to - from, 360.0f);
  if (turn > 180) turn -= 360;
  if (turn < -180) turn += 360;
  return turn;
}
inline Vec2 Rotate(Vec2 v, float degrees) {
  Vec2 turn = Direction(degrees);
  return {v.x * turn.x - v.y * turn.y, v.x * turn.y + v.y * turn.x};
}

// How something is moved, turned, scaled and skewed. `parent * local` places by `local` first, and then by `parent`.
struct Affine {
  float a = 1, b = 0;  // where (1, 0) goes, seen from the origin
  float c = 0, d = 1;  // where (0, 1) goes
  float x = 0, y = 0;  // where the origin goes

  constexpr Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
  // For directions and sizes, which have no place.
  constexpr Vec2 ApplyVector(Vec2 v) const { return {a * v.x + c * v.y, b * v.x + d * v.y}; }
  // The smallest upright rectangle around the placed one, which may be turned.
  constexpr Rect ApplyRect(const Rect& r) const {
    const auto absolute = [](float value) { return value < 0 ? -value : value; };
    const Vec2 middle = Apply(r.Center());
    const float width = absolute(a) * r.width + absolute(c) * r.height;
    const float height = absolute(b) * r.width + absolute(d) * r.height;
    return {middle.x - width / 2, middle.y - height / 2, width, height};
  }
  constexpr Affine operator*(const Affine& o) const {
    return {a * o.a + c * o.b, b * o.a + d * o.b,     a * o.c + c * o.d,
            b * o.c + d * o.d, a * o.x + c * o.y + x, b * o.x + d * o.y + y};
  }
  // The factor by which areas grow; negative for a mirrored placement, 0 for a scale of 0.
  constexpr float Determinant() const { return a * d - b * c; }
  // Undoes this placement. What is scaled to nothing can't be undone and gives zeros.
  constexpr Affine Inverse() const {
    float det = Determinant();
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    float ia = d / det, ib = -b / det, ic = -c / det, id = a / det;
    return {ia, ib, ic, id, -(ia * x + ic * y), -(ib * x + id * y)};
  }
};

// Math.h: the small value types of space and colour. Angles are degrees, counter-clockwise.
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>

constexpr float PI = 3.14159265358979f;
constexpr float DEG_TO_RAD = PI / 180.0f;
constexpr float RAD_TO_DEG = 180.0f / PI;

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
  // Zero stays zero.
  Vec2 Normalized() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vec2();
  }
};
constexpr Vec2 operator*(float f, Vec2 v) { return v * f; }
constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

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

// A rectangle by its lower left corner and size; y points up.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  constexpr bool operator==(const Rect&) const = default;
  constexpr float Right() const { return x + width; }
  constexpr float Top() const { return y + height; }
  constexpr Vec2 Min() const { return {x, y}; }
  constexpr Vec2 Max() const { return {x + width, y + height}; }
  constexpr Vec2 Size() const { return {width, height}; }
  constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  constexpr bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < Right() && p.y < Top(); }
  constexpr bool Overlaps(const Rect& o) const { return x < o.Right() && o.x < Right() && y < o.Top() && o.y < Top(); }
};

// Red, green, blue and alpha from 0 to 1, not multiplied by alpha.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  constexpr Color() = default;
  constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
  constexpr bool operator==(const Color&) const = default;
  constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  // From 0xRRGGBB.
  static constexpr Color Hex(uint32_t rgb, float alpha = 1) {
    return {((rgb >> 16) & 255) / 255.0f, ((rgb >> 8) & 255) / 255.0f, (rgb & 255) / 255.0f, alpha};
  }
};

constexpr float Clamp01(float v) { return v < 0 ? 0 : v > 1 ? 1 : v; }
template <class T>
constexpr T Clamp(T v, T low, T high) {
  return v < low ? low : v > high ? high : v;
}
constexpr float Lerp(float a, float b, float t) { return a + (b - a) * t; }
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
constexpr Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
constexpr Color Lerp(Color a, Color b, float t) {
  return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

// The direction of an angle, and the angle of a direction (-180 to 180). Calculated as float, its last bit would be up to the machine.
inline Vec2 Direction(float degrees) { return {std::cos(degrees * DEG_TO_RAD), std::sin(degrees * DEG_TO_RAD)}; }
inline float AngleOf(Vec2 v) { return float(std::atan2(double(v.y), double(v.x))) * RAD_TO_DEG; }
// The shortest turn from one angle to another, -180 to 180.
inline float DeltaAngle(float from, float to) {
  float turn = std::fmod(to - from, 360.0f);
  if (turn > 180) turn -= 360;
  if (turn < -180) turn += 360;
  return turn;
}
inline Vec2 Rotate(Vec2 v, float degrees) {
  Vec2 d = Direction(degrees);
  return {v.x * d.x - v.y * d.y, v.x * d.y + v.y * d.x};
}

// A placement in the plane: two axes and an origin.
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;  // x axis (a, b), y axis (c, d)

  constexpr Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
  // The upright rectangle that holds this one after it is placed.
  constexpr Rect ApplyRect(const Rect& r) const {
    Vec2 middle = Apply(r.Center());
    float width = (a < 0 ? -a : a) * r.width + (c < 0 ? -c : c) * r.height;
    float height = (b < 0 ? -b : b) * r.width + (d < 0 ? -d : d) * r.height;
    return {middle.x - width / 2, middle.y - height / 2, width, height};
  }
  constexpr Vec2 ApplyVector(Vec2 v) const { return {a * v.x + c * v.y, b * v.x + d * v.y}; }
  constexpr Affine operator*(const Affine& o) const {
    return {a * o.a + c * o.b, b * o.a + d * o.b,     a * o.c + c * o.d,
            b * o.c + d * o.d, a * o.x + c * o.y + x, b * o.x + d * o.y + y};
  }
  constexpr float Determinant() const { return a * d - b * c; }
  // A flat placement (scale 0) gives zeros.
  constexpr Affine Inverse() const {
    float det = Determinant();
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    float ia = d / det, ib = -b / det, ic = -c / det, id = a / det;
    return {ia, ib, ic, id, -(ia * x + ic * y), -(ib * x + id * y)};
  }
};

// Mesh.h: triangles with a texture, and the functions that build them for sprites and lines.
#pragma once
#include <span>
#include <vector>

#include "engine/core/Fields.h"

class Sprite;

// A colour as the shader takes it: multiplied by alpha. Alpha 0 with colour left adds light.
struct Tint {
  uint8_t r = 255, g = 255, b = 255, a = 255;

  constexpr Tint() = default;
  constexpr Tint(uint8_t r, uint8_t g, uint8_t b, uint8_t a) : r(r), g(g), b(b), a(a) {}
  constexpr Tint(Color color, float additive = 0) {
    float alpha = Clamp01(color.a), scale = alpha * 255;
    r = uint8_t(Clamp01(color.r) * scale + 0.5f);
    g = uint8_t(Clamp01(color.g) * scale + 0.5f);
    b = uint8_t(Clamp01(color.b) * scale + 0.5f);
    a = uint8_t(scale * (1 - additive) + 0.5f);
  }
  constexpr bool operator==(const Tint&) const = default;
  constexpr Tint operator*(Tint o) const {
    auto times = [](int x, int y) { return uint8_t((x * y + 127) / 255); };
    return {times(r, o.r), times(g, o.g), times(b, o.b), times(a, o.a)};
  }
};

struct Vertex {
  Vec2 position;
  Vec2 uv;              // 0 to 1 of the texture
  Tint tint;
  uint8_t texture = 0;  // these two are filled in by the batch
  uint8_t look = 0;
  // For glyphs: the distance that is the edge, and how soft it is. Softness 0 is a plain picture.
  uint8_t edge = 0;
  uint8_t softness = 0;
};

class Mesh : public Resource {
 public:
  std::vector<Vertex> vertices;
  std::vector<uint32_t> triangles;  // three places in `vertices` each

  void Clear() {
    vertices.clear();
    triangles.clear();
  }
  bool Empty() const { return triangles.empty(); }
  uint32_t Add(Vec2 position, Vec2 uv, Tint tint) {
    vertices.push_back({position, uv, tint});
    return uint32_t(vertices.size() - 1);
  }
  void Triangle(uint32_t a, uint32_t b, uint32_t c) { triangles.insert(triangles.end(), {a, b, c}); }
  void Quad(const Rect& place, const Rect& uv, Tint tint);
};

ENUM(eFill, Horizontal, Vertical, Radial90, Radial180, Radial360)

// Where a filled picture starts. Horizontal: 0 left, 1 right; vertical: 0 bottom, 1 top. Radial90 starts at a corner (0
// lower left, then clockwise), Radial180 and Radial360 at a side (0 bottom, then clockwise: left, top, right).
struct Fill {
  eFill method = eFill::Radial360;
  float amount = 1;
  int origin = 0;
  bool clockwise = true;
};

// These write the picture into `place`, the rectangle that the whole sprite takes with its transparent margin. Borders
// keep `unit` units for each pixel, and shrink together where there is no room.
void AddSprite(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint);
void AddSliced(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint, float unit, bool fillCenter = true);
void AddTiled(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint, float unit);
void AddFilled(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint, const Fill& fill);
// Cuts triangles of `from` away that a fill leaves out; `place` is what a fill of 1 covers. Works on any shape.
void CutFill(Mesh& mesh, size_t firstTriangle, const Rect& place, const Fill& fill);

// ---- Lines

struct LinePoint {
  Vec2 position;
  float width;
  Color color;
};

ENUM(eLineTexture, Stretch, Tile)  // once along the line, or repeated by its own length

struct LineStyle {
  eLineTexture texture = eLineTexture::Stretch;
  float tileLength = 1;   // units of the line that one picture covers
  float offset = 0;       // moves the picture along the line, in its own lengths
  int roundness = 0;      // corners and ends: 0 sharp, else so many steps for half a turn
  bool closed = false;
  float pixel = 0;        // for lines without a picture: the size of a pixel, over which their edges fade
};
// `uv` is the part of the texture that the line shows: x along it, y across.
void AddLine(Mesh& to, std::span<const LinePoint> points, const LineStyle& style, const Rect& uv);

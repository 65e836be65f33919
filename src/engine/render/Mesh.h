// Mesh.h: triangles that show parts of a texture. SpriteShapes.h and LineShape.h build them for pictures and lines.
#pragma once
#include <vector>

#include "engine/types/Fields.h"

// A color as the graphics driver takes it: multiplied by alpha. With alpha 0 and some color left it adds light.
struct Tint {
  uint8_t r = 255, g = 255, b = 255, a = 255;

  constexpr Tint() = default;
  constexpr Tint(uint8_t r, uint8_t g, uint8_t b, uint8_t a) : r(r), g(g), b(b), a(a) {}
  constexpr Tint(Color color) {
    const float alpha = Clamp01(color.a), scale = alpha * 255;
    r = uint8_t(Clamp01(color.r) * scale + 0.5f);
    g = uint8_t(Clamp01(color.g) * scale + 0.5f);
    b = uint8_t(Clamp01(color.b) * scale + 0.5f);
    a = uint8_t(scale + 0.5f);
  }
  constexpr bool operator==(const Tint&) const = default;
  constexpr Tint operator*(Tint o) const {
    auto times = [](int x, int y) { return uint8_t((x * y + 127) / 255); };
    return {times(r, o.r), times(g, o.g), times(b, o.b), times(a, o.a)};
  }
};

struct Vertex {
  Vec2 position;
  Vec2 uv;  // from 0 to 1 of the texture
  Tint tint;
  // Batch fills these two in: which texture and which Look of its step the vertex has.
  uint8_t texture = 0;
  uint8_t look = 0;
  // For textures of distances, such as SoftDisc and those of letters. The shape's edge runs where the texture has the value
  // `edge`, and fades over a range of values around it. `softness` is the square root of that range, so that it has fine
  // steps where edges are sharp. 0: the texture is a plain picture.
  uint8_t edge = 0;
  uint8_t softness = 0;
};

class Mesh : public Resource {
 public:
  std::vector<Vertex> vertices;
  std::vector<uint32_t> triangles;  // three places in `vertices` each

  // Its memory stays, for the next shape.
  void Clear() {
    vertices.clear();
    triangles.clear();
  }
  bool Empty() const { return triangles.empty(); }
  // Gives the place of the new vertex.
  uint32_t Add(Vec2 position, Vec2 uv, Tint tint) {
    vertices.push_back({position, uv, tint});
    return uint32_t(vertices.size() - 1);
  }
  void Triangle(uint32_t a, uint32_t b, uint32_t c) { triangles.insert(triangles.end(), {a, b, c}); }
  // A rectangle that shows the part `uv` of the texture. Its corners begin at the lower left and go counter-clockwise.
  void Quad(const Rect& place, const Rect& uv, Tint tint);
};

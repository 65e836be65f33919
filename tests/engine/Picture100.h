// Picture100.h: draws on a white picture of 100 x 100 units and as many pixels, and reads single pixels back.
#pragma once
#include <cstdio>

#include "engine/pictures/Texture.h"
#include "engine/render/Batch.h"

struct Picture100 {
  Res<Texture> target = Texture::Target(100, 100);
  std::vector<uint8_t> pixels;

  Picture100() {
    Color white;
    Batch::Begin(target, {0.02f, 0, 0, 0.02f, -1, -1}, &white);
  }
  // Ends the drawing at the first call. "ff8000" is orange; small differences between drivers are rounded away.
  std::string At(int x, int y) {
    if (pixels.empty()) {
      Batch::End();
      pixels = target->Read();
    }
    auto round = [&](int i) { return (pixels[size_t(y * 100 + x) * 4 + size_t(i)] + 8) / 17 * 17; };
    char text[8];
    std::snprintf(text, sizeof text, "%02x%02x%02x", round(0), round(1), round(2));
    return text;
  }
};

// A plain square around the origin.
inline Mesh Square(float side, Color color) {
  Mesh mesh;
  mesh.Quad({-side / 2, -side / 2, side, side}, {}, color);
  return mesh;
}
inline Affine At(float x, float y, float scale = 1) { return {scale, 0, 0, scale, x, y}; }

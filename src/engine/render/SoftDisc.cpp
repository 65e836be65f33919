#include "engine/render/SoftDisc.h"

#include "engine/render/Mesh.h"
#include "engine/text/DistanceTexture.h"

static Res<Texture> MakeDisc() {
  constexpr int SIDE = 63;  // odd, so that the middle is a pixel
  constexpr float RADIUS = (SIDE - 1) / 2.0f;
  uint8_t pixels[SIDE * SIDE];
  for (int y = 0; y < SIDE; y++)
    for (int x = 0; x < SIDE; x++) {
      const float distance = Vec2(float(x) - RADIUS, float(y) - RADIUS).Length() / RADIUS;
      pixels[y * SIDE + x] = uint8_t(Clamp01(1 - distance) * 255 + 0.5f);
    }
  auto disc = std::make_shared<DistanceTexture>(SIDE, SIDE);
  disc->SetPart({0, 0}, {SIDE, SIDE}, pixels);
  return Res<Texture>(disc);
}

const Texture* SoftDisc::Get() {
  static const Res<Texture> disc = MakeDisc();
  return disc.Get();
}

void SoftDisc::SharpenRim(Vertex& vertex, float softness) {
  vertex.softness = uint8_t(std::max(1.0f, std::sqrt(softness) * 255));
  vertex.edge = uint8_t(softness / 2 * 255);  // The rim fades from the value 0 on, so its middle lies at half of that.
}

#include "engine/render/Looks.h"

#include "engine/render/Material.h"

static Look LookOf(const Material& material) {
  Look look;
  auto apply = [&](const float(&m)[3][4]) {
    Look out;
    for (int row = 0; row < 3; row++)
      for (int column = 0; column < 4; column++)
        out.rows[row][column] = m[row][0] * look.rows[0][column] + m[row][1] * look.rows[1][column] +
                                m[row][2] * look.rows[2][column] + (column == 3 ? m[row][3] : 0);
    look = out;
  };
  // Shares of the three colours in brightness, as the eye sees them.
  constexpr float R = 0.213f, G = 0.715f, B = 0.072f;
  if (material.hue != 0) {
    // A turn about the grey axis that keeps brightness.
    float c = std::cos(material.hue * DEG_TO_RAD), s = std::sin(material.hue * DEG_TO_RAD);
    apply({{R + c * (1 - R) - s * R, G - c * G - s * G, B - c * B + s * (1 - B), 0},
           {R - c * R + s * 0.143f, G + c * (1 - G) + s * 0.140f, B - c * B - s * 0.283f, 0},
           {R - c * R - s * (1 - R), G - c * G + s * G, B + c * (1 - B) + s * B, 0}});
  }
  float color = (1 + material.saturation) * (1 - material.grey);
  if (color != 1) {
    float rest = 1 - color;
    apply({{R * rest + color, G * rest, B * rest, 0},
           {R * rest, G * rest + color, B * rest, 0},
           {R * rest, G * rest, B * rest + color, 0}});
  }
  if (material.contrast != 0 || material.brightness != 0) {
    float scale = 1 + material.contrast, lift = 0.5f * (1 - scale) + material.brightness;
    apply({{scale, 0, 0, lift}, {0, scale, 0, lift}, {0, 0, scale, lift}});
  }
  return look;
}

std::optional<uint8_t> Looks::PlaceOf(const Material& material) {
  if (material.grey == 0 && material.hue == 0 && material.brightness == 0 && material.contrast == 0 && material.saturation == 0)
    return 0;
  Look look = LookOf(material);
  if (&material == lastMaterial && look == lastLook) return lastPlace;
  size_t place = looks.size() - 1;
  while (place > 0 && !(looks[place] == look)) place--;
  if (place == 0) {
    if (looks.size() == MOST) return {};
    looks.push_back(look);
    place = looks.size() - 1;
  }
  lastMaterial = &material;
  lastLook = look;
  return lastPlace = uint8_t(place);
}

void Looks::Clear() {
  looks.resize(1);
  lastMaterial = nullptr;
}

const std::vector<Look>& Looks::All() {
  looks.resize(MOST);
  return looks;
}

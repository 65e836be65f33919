/*
 * Turns a material's color settings into one matrix and gives equal matrices one number in a list.
 * `Use` chains hue, then strength, then contrast with brightness, and searches the entries in use
 * before it adds one. Entry 0 stays the look that changes nothing. Numbers hold until `Clear`,
 * after which materials must ask again.
 */
#include "engine/render/Looks.h"

#include "engine/render/Material.h"

namespace {
// Shares of the three colors in brightness, as the eye sees them.
constexpr float RED = 0.213f, GREEN = 0.715f, BLUE = 0.072f;

// Changes the colors that a look gives once more.
void Apply(Look& look, const float (&change)[3][4]) {
  // Each new row is a sum of all three former rows, so the result is built apart before it
  // replaces them.
  Look changed;
  for (int row = 0; row < 3; row++)
    for (int column = 0; column < 4; column++)
      changed.rows[row][column] = change[row][0] * look.rows[0][column] + change[row][1] * look.rows[1][column] +
                                  change[row][2] * look.rows[2][column] + (column == 3 ? change[row][3] : 0);
  look = changed;
}

// Turns all colors about grey. Their brightness stays.
void TurnHue(Look& look, float degrees) {
  const float c = std::cos(degrees * DEG_TO_RAD), s = std::sin(degrees * DEG_TO_RAD);
  Apply(look, {{RED + c * (1 - RED) - s * RED, GREEN - c * GREEN - s * GREEN, BLUE - c * BLUE + s * (1 - BLUE), 0},
               {RED - c * RED + s * 0.143f, GREEN + c * (1 - GREEN) + s * 0.140f, BLUE - c * BLUE - s * 0.283f, 0},
               {RED - c * RED - s * (1 - RED), GREEN - c * GREEN + s * GREEN, BLUE + c * (1 - BLUE) + s * BLUE, 0}});
}

// 0 gives greys, 1 changes nothing, more gives stronger colors.
void SetStrength(Look& look, float strength) {
  const float grey = 1 - strength;
  Apply(look, {{RED * grey + strength, GREEN * grey, BLUE * grey, 0},
               {RED * grey, GREEN * grey + strength, BLUE * grey, 0},
               {RED * grey, GREEN * grey, BLUE * grey + strength, 0}});
}

void SetContrast(Look& look, float contrast, float brightness) {
  // Middle grey stays where it is: contrast 0.5 gives scale 1.5 and lift -0.25, so 0.5 becomes
  // 0.75 - 0.25 = 0.5.
  const float scale = 1 + contrast, lift = 0.5f * (1 - scale) + brightness;
  Apply(look, {{scale, 0, 0, lift}, {0, scale, 0, lift}, {0, 0, scale, lift}});
}

bool ChangesColors(const Material& material) {
  return material.grey != 0 || material.hue != 0 || material.brightness != 0 || material.contrast != 0 || material.saturation != 0;
}

Look MakeLook(const Material& material) {
  Look look;
  const float strength = (1 + material.saturation) * (1 - material.grey);
  if (material.hue != 0) TurnHue(look, material.hue);
  if (strength != 1) SetStrength(look, strength);
  if (material.contrast != 0 || material.brightness != 0) SetContrast(look, material.contrast, material.brightness);
  return look;
}
}  // namespace

std::optional<uint8_t> Looks::Use(const Material& material) {
  if (!ChangesColors(material)) return 0;
  // Built even if the material is the same as last time, because its values may have changed
  // since.
  const Look look = MakeLook(material);
  if (&material == lastMaterial && look == lastLook) return lastNumber;

  // Goes from the newest entry down. Reaching 0 means that none was equal, as entry 0 isn't
  // compared.
  size_t number = used - 1;
  while (number > 0 && !(looks[number] == look)) number--;
  const bool isNew = number == 0;
  if (isNew) {
    if (used == MOST) return {};
    number = used++;
    looks[number] = look;
  }
  lastMaterial = &material;
  lastLook = look;
  lastNumber = uint8_t(number);
  return lastNumber;
}

void Looks::Clear() {
  used = 1;
  // Numbers are handed out from 1 again, so the remembered one must not be given any more.
  lastMaterial = nullptr;
}

// Material.h: how something is drawn, beside its picture and colour. All zero changes nothing.
#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Math.h"

class Material : public Resource {
  FIELDS(Material)
  Color color;           // multiplies
  float grey = 0;        // 1 takes all colour out
  float hue = 0;         // degrees
  float brightness = 0;  // these three from -1 to 1
  float contrast = 0;
  float saturation = 0;
  float additive = 0;    // 1 adds light instead of covering
  Vec2 scroll;           // of the texture, in its own widths and heights a second; for sprites that repeat

  // For text: a heavier or lighter face, an outline, a shadow and a glow. All in parts of the font size; an outline or
  // glow ends at 0.16.
  float weight = 0;
  Color outlineColor = {0, 0, 0, 0};
  float outlineWidth = 0;
  Color shadowColor = {0, 0, 0, 0};
  Vec2 shadowOffset = {0, -0.06f};
  float shadowSoftness = 0;
  Color glowColor = {0, 0, 0, 0};
  float glowWidth = 0;
  // Multiply the text's colour at the top and at the foot of each line.
  Color topColor, bottomColor;
};

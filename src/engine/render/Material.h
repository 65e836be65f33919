// Material.h: how something is drawn, beside its picture and color. With the values below it changes nothing.
#pragma once
#include "engine/core/Math.h"
#include "engine/types/Fields.h"

class Material : public Resource {
  FIELDS(Material)
  Color color;           // is multiplied with the thing's own
  float grey = 0;        // 1 takes all color out
  float hue = 0;         // turns all colors about grey, in degrees
  float brightness = 0;  // this and the next two: from -1 to 1
  float contrast = 0;
  float saturation = 0;
  float additive = 0;  // 1 adds light instead of covering what lies behind
  Vec2 scroll;         // moves the texture, in its own widths and heights a second. For sprites that repeat.

  // ---- For texts. Measures are in parts of the font size; an outline or a glow reaches 0.16 at most.
  float weight = 0;      // makes letters heavier, or lighter below 0
  Color outlineColor = {0, 0, 0, 0};
  float outlineWidth = 0;
  Color shadowColor = {0, 0, 0, 0};
  Vec2 shadowOffset = {0, -0.06f};
  float shadowSoftness = 0;
  Color glowColor = {0, 0, 0, 0};
  float glowWidth = 0;
  Color topColor, bottomColor;  // are multiplied with the text's color at the head and at the foot of each line
};

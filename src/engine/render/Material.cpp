#include "engine/render/Material.h"

FIELDS_OF(Material, color, grey, hue, brightness, contrast, saturation, additive, scroll, weight, outlineColor, outlineWidth,
          shadowColor, shadowOffset, shadowSoftness, glowColor, glowWidth, topColor, bottomColor)

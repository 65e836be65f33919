/*
 * Names the fields of Material, for colors, movement and texts, to FIELDS_OF.
 */
#include "engine/render/Material.h"

#include "engine/scene/Component.h"

FIELDS_OF(Material, color, grey, hue, brightness, contrast, saturation, additive, scroll, weight, outlineColor, outlineWidth,
          shadowColor, shadowOffset, shadowSoftness, glowColor, glowWidth, topColor, bottomColor)

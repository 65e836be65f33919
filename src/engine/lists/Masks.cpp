/*
 * Cuts the padding off a mask's local rectangle, stopping at zero size, and then takes it to world
 * space.
 */
#include "engine/lists/Masks.h"

FIELDS_OF(RectMask, padding, fadeBeside)
FIELDS_OF(Mask, showGraphic, outside)

Rect RectMask::WorldRect() const {
  Rect rect = object->LocalRect();
  rect.x += padding.x;
  rect.y += padding.y;
  rect.width = std::max(0.0f, rect.width - padding.x - padding.z);
  rect.height = std::max(0.0f, rect.height - padding.y - padding.w);
  return object->World().ApplyRect(rect);
}

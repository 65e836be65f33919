// ToolScale.cpp: sets the scale of a tool's canvas from the size of its window.
#include "tools/editor/ToolScale.h"

#include "engine/ui/Canvas.h"

FIELDS_OF(ToolScale, room)

void ToolScale::Fit() {
  Vec2 pixels = Get<Canvas>()->PixelSize();
  Get<CanvasScaler>()->scaleFactor = std::max(1.0f, std::min(pixels.x / room.x, pixels.y / room.y));
}

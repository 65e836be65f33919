// SafeArea.h: the part of the screen that no camera hole or rounded corner covers.
#pragma once
#include "engine/core/Math.h"

struct SafeArea {
  // How far it lies from the screen's edges, in pixels: left, bottom, right, top. On a desktop that is 0; set it to see how
  // a phone looks.
  static inline Vec4 insets;
};

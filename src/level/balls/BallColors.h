// BallColors.h: for headers that pass a ball's style or color on. The list of styles stands in BallStyle.h, so that a new
// style compiles little anew.
#pragma once
#include "engine/types/Fields.h"

enum class BallStyle : int;
NAMES(BallStyle)

constexpr BallStyle NO_BALL{-1};
constexpr int COLOR_COUNT = 7;  // So many styles at the beginning of the list are colors.
constexpr bool IsColor(BallStyle style) { return int(style) >= 0 && int(style) < COLOR_COUNT; }

// BallColors.h: what is told of balls. Their styles are only declared here, so that a new one compiles little anew.
#pragma once
#include "engine/core/Fields.h"

enum class BallStyle : int;
NAMES(BallStyle)

constexpr BallStyle NO_BALL{-1};
constexpr int COLOR_COUNT = 7;  // the first styles
constexpr bool IsColor(BallStyle style) { return int(style) >= 0 && int(style) < COLOR_COUNT; }

// Saturated.h: for sums of coins and the like. A sum that an int can't hold becomes the largest or smallest int.
#pragma once
#include "engine/core/Math.h"

constexpr int Saturated(int64_t sum) { return int(Clamp<int64_t>(sum, INT32_MIN, INT32_MAX)); }

// SharedHelper.h: computes where a value lies in a range, and draws by weights. Each of the other headers with functions in this
// namespace has a subject of its own: AwaitFrames.h, HexColor.h, LabelTexts.h, ScreenShape.h, Swing.h, TextValues.h, and
// services/server/SharedDays.h.
#pragma once
#include <vector>

#include "engine/core/Math.h"

namespace SharedHelper {
// The value between min and max; `percent` runs from 0 to 1, and is kept within both.
float GetValueByLerp(float min, float max, float percent);
inline float GetValueByLerp(Vec2 minMax, float percent) { return GetValueByLerp(minMax.x, minMax.y, percent); }
// Where the value lies between min and max, from 0 to 1.
float GetPercentByInverseLerp(float min, float max, float value);
inline float GetPercentByInverseLerp(Vec2 minMax, float value) { return GetPercentByInverseLerp(minMax.x, minMax.y, value); }
// Would value / target be 0 / 0?
inline bool IsNaN(float value, float target) { return value == 0 && target == 0; }
// The whole part of totalNumber / inputNumber (0 for a division by 0), plus one unless inputNumber is below 0.
int CalculateDivisionWithRemainder(int totalNumber, int inputNumber);
// Draws an index by its weight. If `totalChance` is greater than the sum of all weights, the last index gets the rest.
// Testers can name the result by `cheatRewardId`; below 0 it is drawn.
int UpdateRewardId(const std::vector<int>& lstRandomValue, int totalChance, int cheatRewardId = -1);
}  // namespace SharedHelper

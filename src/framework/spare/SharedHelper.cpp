/*
 * Small calculations without state of their own; only the weighted draw depends on chance, through
 * the game's random numbers.
 */
#include "framework/spare/SharedHelper.h"

#include "engine/core/Random.h"

namespace SharedHelper {

float GetValueByLerp(float min, float max, float percent) { return Lerp(min, max, Clamp01(percent)); }
float GetPercentByInverseLerp(float min, float max, float value) { return min == max ? 0 : Clamp01((value - min) / (max - min)); }

int CalculateDivisionWithRemainder(int totalNumber, int inputNumber) {
  // In 64 bits, because the lowest int divided by -1 doesn't fit in an int.
  const int64_t quotient = inputNumber == 0 ? 0 : int64_t(totalNumber) / inputNumber;
  return int(inputNumber >= 0 ? quotient + 1 : quotient);
}

int UpdateRewardId(const std::vector<int>& lstRandomValue, int totalChance, int cheatRewardId) {
  if (cheatRewardId >= 0) return cheatRewardId;
  int draw = Random::Game().Range(0, totalChance);
  for (size_t i = 0; i < lstRandomValue.size(); i++) {
    // With the weights 2, 3, 5 a draw of 4 fails the first, becomes 2, and picks index 1.
    if (draw < lstRandomValue[i]) return int(i);
    draw -= lstRandomValue[i];
  }
  // Reached if the draw lies beyond all weights; an empty list gives 0.
  return std::max(int(lstRandomValue.size()) - 1, 0);
}

}  // namespace SharedHelper

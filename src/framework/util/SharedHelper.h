// SharedHelper.h: small functions for numbers and texts. The same namespace has functions for days (online/transport/SharedDays.h)
// and for the screen (ScreenShape.h).
#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Math.h"
#include "engine/core/Routine.h"

class Label;

namespace SharedHelper {
// ---- Numbers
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

// ---- Texts
// Read a text that must be a number as a whole. If it isn't, they return false, and the result is 0.
bool IsNumeric(std::string_view content, int& result);
bool IsNumeric(std::string_view content, int64_t& result);
bool IsNumeric(std::string_view content, float& result);
bool IsBoolean(std::string_view content);  // True for "on" and "true".
// Read the first number in a text, or the number that stands from `indexChar` to its end. If there is none, they return
// false, and the result is -1.
bool TakeNumberInString(std::string_view content, int& result);
bool TakeNumberInString(std::string_view content, int indexChar, int& result);
std::string AddSpaceBetweenWords(std::string_view input);  // "ShopMenu" becomes "Shop Menu".
// Writes a text on a label. If the text is too wide, it is cut, and ends with "...". With a `maxLength`, in 16-bit units, only
// texts that are longer are cut, and then also until they fit.
void GetTextEllipsis(Label* text, const std::string& content, int maxLength = -1);
// "#FF8800", or the same without "#". A text that is no colour gives white.
Color GetColorByHex(const std::string& hexColor);
Color GetColorByHex(const std::string& hexColor, float a);

// Calls `onComplete` after so many frames; for 0 at once.
Task<> AwaitFrames(int frames, Action<> onComplete);
inline Task<> AwaitOneFrame(Action<> onComplete) { return AwaitFrames(1, std::move(onComplete)); }
}  // namespace SharedHelper

// SharedHelper.h: small rules that many screens share: the kind of screen, numbers, texts. Those about days
// stand in online/transport/SharedDays.h.
#pragma once
#include <cstdint>
#include <string>

#include "engine/animation/Tween.h"
#include "engine/core/DateTime.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"

class Label;

namespace SharedHelper {
// ---- The screen
Vec2 GetGameResolution();  // in pixels
bool isPortrait();
float ratioLandscape();    // width / height
float ratioPortrait();     // height / width
// By the long side over the short one.
bool isIpad();
bool isPhoneLarge();
bool isPadLarge();
bool isDeviceLarge();

// ---- Numbers
float GetValueByLerp(float min, float max, float percent);  // the percent is kept within 0 to 1
inline float GetValueByLerp(Vec2 minMax, float percent) { return GetValueByLerp(minMax.x, minMax.y, percent); }
float GetPercentByInverseLerp(float min, float max, float value);
inline float GetPercentByInverseLerp(Vec2 minMax, float value) { return GetPercentByInverseLerp(minMax.x, minMax.y, value); }
// Is value / target no number?
inline bool IsNaN(float value, float target) { return value == 0 && target == 0; }
// The whole part of the division, and one more for a divisor of 0 or above.
int CalculateDivisionWithRemainder(int totalNumber, int inputNumber);
// The index of a weighted choice. A total above the sum of the weights favours the last entry. A cheat id of 0 or above is
// the result.
int UpdateRewardId(const std::vector<int>& lstRandomValue, int totalChance, int cheatRewardId = -1);

// ---- Texts
// All of the text must be a number; else false, and 0.
bool IsNumeric(std::string_view content, int& result);
bool IsNumeric(std::string_view content, int64_t& result);
bool IsNumeric(std::string_view content, float& result);
bool IsBoolean(std::string_view content);  // "on" and "true"; anything else is false
// The first digits in a text, or what stands from a place on; else false, and -1.
bool TakeNumberInString(std::string_view content, int& result);
bool TakeNumberInString(std::string_view content, int indexChar, int& result);
std::string AddSpaceBetweenWords(std::string_view input);  // "ShopMenu" to "Shop Menu"
// Shortens with "..." until it fits its label; at once to so many 16-bit units, if given.
void GetTextEllipsis(Label* text, const std::string& content, int maxLength = -1);
// With or without "#". What is no colour is white.
Color GetColorByHex(const std::string& hexColor);
Color GetColorByHex(const std::string& hexColor, float a);

// After so many frames; at once for none.
Task<> AwaitFrames(int frames, Action<> onComplete);
inline Task<> AwaitOneFrame(Action<> onComplete) { return AwaitFrames(1, std::move(onComplete)); }

// A wheel that hangs on its middle swings after a push: out, back over its rest, and to rest. Not again before the push is
// nearly over.
struct Swing {
  float swingDuration = 0.5f;            // of the way out at a normal push, in seconds
  float autoRotateSpeed = 60;            // of a normal push
  float swingAngle = 30;                 // the widest
  float swingReturnTimePerAngle = 0.02f;
  float swingReturnRatio = 0.5f;         // how far back over the rest
};
void StartSwinging(float& seqPlayLimitTime, Object* spinWood, Sequence& lastSpinSeq, const Swing& swing, float deltaSpeed,
                   bool isRightFist);
}  // namespace SharedHelper

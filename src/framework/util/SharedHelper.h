// SharedHelper.h: small functions that many screens share: the kind of screen, numbers, and texts. Those about days are in
// online/transport/SharedDays.h.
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
float ratioLandscape();  // width / height
float ratioPortrait();   // height / width
// The kind of device, judged by how many times longer the long side of the screen is than the short one.
bool isIpad();
bool isPhoneLarge();
bool isPadLarge();
bool isDeviceLarge();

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
// Writes a text on a label. If it is too wide, or longer than `maxLength` 16-bit units, it is cut, and ends with "...". -1:
// any length is allowed.
void GetTextEllipsis(Label* text, const std::string& content, int maxLength = -1);
// "#FF8800", or the same without "#". A text that is no colour gives white.
Color GetColorByHex(const std::string& hexColor);
Color GetColorByHex(const std::string& hexColor, float a);

// Calls `onComplete` after so many frames; for 0 at once.
Task<> AwaitFrames(int frames, Action<> onComplete);
inline Task<> AwaitOneFrame(Action<> onComplete) { return AwaitFrames(1, std::move(onComplete)); }

// Swing: how an object that hangs on its middle swings after a push. It turns out, then back beyond its place of rest, and
// then to rest.
struct Swing {
  float swingDuration = 0.5f;             // seconds of the first turn after a normal push
  float autoRotateSpeed = 60;             // the speed of a normal push
  float swingAngle = 30;                  // the widest angle, in degrees
  float swingReturnTimePerAngle = 0.02f;  // seconds for each degree of the way back
  float swingReturnRatio = 0.5f;          // how far it turns beyond its place of rest, as a part of the first turn
};
// Pushes the object. Does nothing before `seqPlayLimitTime`, which each push sets to the time at which its first turn is
// over.
void StartSwinging(float& seqPlayLimitTime, Object* spinWood, Sequence& lastSpinSeq, const Swing& swing, float deltaSpeed,
                   bool isRightFist);
}  // namespace SharedHelper

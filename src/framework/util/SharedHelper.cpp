/*
 * Maps numbers between ranges, draws weighted rewards, reads and shortens texts, and waits for
 * frames. The functions keep no state of their own; UpdateRewardId takes its draws from
 * Random::Game(). The int version of IsNumeric builds on the 64-bit one, and both versions of
 * TakeNumberInString build on the int version.
 */
#include "framework/util/SharedHelper.h"

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"

namespace SharedHelper {

// ---- Numbers

float GetValueByLerp(float min, float max, float percent) { return Lerp(min, max, Clamp01(percent)); }
// Equal limits would divide by 0. Reversed limits work: from 10 to 0, the value 4 gives -6 / -10 =
// 0.6.
float GetPercentByInverseLerp(float min, float max, float value) { return min == max ? 0 : Clamp01((value - min) / (max - min)); }

int CalculateDivisionWithRemainder(int totalNumber, int inputNumber) {
  // In 64 bits, the smallest int divided by -1 doesn't overflow. Both 7 / 2 and 6 / 2 end as 3 + 1
  // = 4, so this isn't a division that rounds up.
  const int64_t quotient = inputNumber == 0 ? 0 : int64_t(totalNumber) / inputNumber;
  return int(inputNumber >= 0 ? quotient + 1 : quotient);
}

int UpdateRewardId(const std::vector<int>& lstRandomValue, int totalChance, int cheatRewardId) {
  if (cheatRewardId >= 0) return cheatRewardId;
  int draw = Random::Game().Range(0, totalChance);
  // Each weight that the draw passes is taken off it. With weights 10, 30 and 60, a draw of 35
  // becomes 25 after the first, and 25 < 30 gives index 1.
  for (size_t i = 0; i < lstRandomValue.size(); i++) {
    if (draw < lstRandomValue[i]) return int(i);
    draw -= lstRandomValue[i];
  }
  // An empty list gives 0, although it has no such entry.
  return std::max(int(lstRandomValue.size()) - 1, 0);
}

// ---- Texts

bool IsNumeric(std::string_view content, int64_t& result) {
  std::optional<int64_t> number = Text::ToInt(content);
  result = number.value_or(0);
  return number.has_value();
}
bool IsNumeric(std::string_view content, int& result) {
  int64_t number = 0;
  // A number beyond the range of int changes in the cast and so fails the comparison: 5000000000
  // gives false and 0.
  const bool isInt = IsNumeric(content, number) && number == int(number);
  result = isInt ? int(number) : 0;
  return isInt;
}
bool IsNumeric(std::string_view content, float& result) {
  std::optional<double> number = Text::ToFloat(content);
  result = float(number.value_or(0));
  return number.has_value();
}
bool IsBoolean(std::string_view content) { return Text::Same(content, "on") || Text::Same(content, "true"); }

bool TakeNumberInString(std::string_view content, int& result) {
  constexpr std::string_view DIGITS = "0123456789";
  const size_t start = content.find_first_of(DIGITS);
  if (start != content.npos) {
    // If the digits run to the end of the text, end is npos, and substr stops at the end by
    // itself. A sign isn't included, so "-5" gives 5.
    const size_t end = content.find_first_not_of(DIGITS, start);
    if (IsNumeric(content.substr(start, end - start), result)) return true;
  }
  result = -1;
  return false;
}
bool TakeNumberInString(std::string_view content, int indexChar, int& result) {
  // substr accepts an index equal to the size, but throws beyond it.
  const bool isInText = indexChar >= 0 && size_t(indexChar) <= content.size();
  if (isInText && IsNumeric(content.substr(size_t(indexChar)), result)) return true;
  result = -1;
  return false;
}

std::string AddSpaceBetweenWords(std::string_view input) {
  std::string words;
  for (char32_t letter : Text::Characters(input)) {
    // Capitals in a row are all separated: "HPBar" becomes "H P Bar".
    if (!words.empty() && Text::Lower(letter) != letter) words += ' ';
    Text::Append(words, letter);
  }
  return words;
}

void GetTextEllipsis(Label* text, const std::string& content, int maxLength) {
  const int wholeLength = int(Text::Length(content));
  // Measures what the label shows now, so the text must be set before each test.
  const auto isTooWide = [&] { return text->PreferredExtent().x > text->object->Size().x; };
  const auto showCut = [&](int length) { text->SetText(Text::Cut(content, size_t(length)) + "..."); };
  const bool hasLimit = maxLength >= 0;
  const bool isTooLong = hasLimit && maxLength < wholeLength;
  if (!isTooLong) {
    text->SetText(content);
    // With a limit, a text within it stays whole even if it is too wide.
    if (hasLimit || !isTooWide()) return;
  }
  int length = hasLimit ? maxLength : std::max(wholeLength - 1, 0);
  showCut(length);
  // Takes off one unit at a time until the text fits. At length 0 only the dots remain, whether
  // they fit or not.
  while (length > 0 && isTooWide()) {
    length--;
    showCut(length);
  }
}

Color GetColorByHex(const std::string& hexColor) {
  Color color;
  const bool hasHash = hexColor.find('#') != std::string::npos;
  FromText(hasHash ? hexColor : "#" + hexColor, color);
  return color;
}
Color GetColorByHex(const std::string& hexColor, float a) {
  Color color = GetColorByHex(hexColor);
  color.a = a;
  return color;
}

Task<> AwaitFrames(int frames, Action<> onComplete) {
  // The routine holds its own onComplete, as it was passed by value, so the action outlives these
  // waits.
  for (int i = 0; i < frames; i++) co_await NextFrame();
  onComplete();
}

}  // namespace SharedHelper

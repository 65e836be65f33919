/*
 * Reads numbers and switches with the help of the engine's Text functions. The int version of
 * IsNumeric goes through the 64-bit one, and both TakeNumberInString functions end in the int
 * version, so its range check holds for them too.
 */
#include "framework/util/TextValues.h"

#include "engine/core/Text.h"

namespace SharedHelper {

bool IsNumeric(std::string_view content, int64_t& result) {
  std::optional<int64_t> number = Text::ToInt(content);
  result = number.value_or(0);
  return number.has_value();
}
bool IsNumeric(std::string_view content, int& result) {
  int64_t number = 0;
  // The cast and comparison find values that don't fit: 3000000000 becomes another number as an
  // int, so it isn't accepted.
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
    // A minus sign isn't among the digits, so "level-5" gives 5. If the digits reach the end,
    // `end` is npos and substr takes all that is left.
    const size_t end = content.find_first_not_of(DIGITS, start);
    if (IsNumeric(content.substr(start, end - start), result)) return true;
  }
  result = -1;
  return false;
}
bool TakeNumberInString(std::string_view content, int indexChar, int& result) {
  const bool isInText = indexChar >= 0 && size_t(indexChar) <= content.size();
  if (isInText && IsNumeric(content.substr(size_t(indexChar)), result)) return true;
  result = -1;
  return false;
}

}  // namespace SharedHelper

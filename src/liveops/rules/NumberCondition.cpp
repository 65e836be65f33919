// NumberCondition.cpp: takes sign and number out of the text.
#include "liveops/rules/NumberCondition.h"

#include "engine/core/Text.h"

// Splits a condition into sign and limit once, in the constructor, so that IsMetBy only has to
// compare. Without a readable number the limit stays empty, and then no number meets the
// condition.
static bool IsDigit(char c) { return c >= '0' && c <= '9'; }

NumberCondition::NumberCondition(const std::string& text) {
  std::string value;
  if (text.find(',') != std::string::npos) {
    const std::vector<std::string> parts = Text::Split(text, ',');
    const bool isValueFirst = !parts[0].empty() && IsDigit(parts[0][0]);
    value = isValueFirst ? parts[0] : parts[1];
    sign = isValueFirst ? parts[1] : parts[0];
  } else if (text.ends_with('n')) {
    sign = "n";
    value = text.substr(0, text.size() - 1);
  } else {
    // Walks back over the digits at the end: for ">=20" it stops at 2, which gives ">=" and "20".
    size_t valueStart = text.size();
    while (valueStart > 0 && IsDigit(text[valueStart - 1])) valueStart--;
    sign = text.substr(0, valueStart);
    value = text.substr(valueStart);
  }
  limit = Text::ToInt(value);
}

bool NumberCondition::IsMetBy(int number) const {
  if (!limit) return false;
  if (sign == "==") return number == *limit;
  if (sign == ">") return number > *limit;
  if (sign == "<") return number < *limit;
  if (sign == ">=") return number >= *limit;
  if (sign == "<=") return number <= *limit;
  // A limit of 0 is met by 0 alone, which also avoids a division by zero.
  if (sign == "/" || sign == "n") return *limit == 0 ? number == 0 : number % *limit == 0;
  return false;
}

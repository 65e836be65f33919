// Text.Format.cpp: puts values into texts, and gives numbers their form.
#include "engine/core/Text.h"

#include <algorithm>
#include <atomic>
#include <charconv>
#include <cmath>

#include "engine/core/NumberMarks.h"

namespace {
// The marks of the player's language, for numbers that players read.
std::atomic<char32_t> thousandsMark = U',', decimalsMark = U'.';

// The number without its sign, with so many decimals. Halves are rounded up, as people expect: 2.5 becomes 3. The library
// would take the even neighbour, 2.
std::string FixedDecimals(double value, int decimals) {
  constexpr double MOST_EXACT = 1e15;  // beyond it a double has no halves
  value = std::abs(value);
  const double shifted = value * std::pow(10.0, decimals);
  const bool isHalf = shifted < MOST_EXACT && shifted - std::floor(shifted) == 0.5;
  if (isHalf) value = std::nextafter(value, INFINITY);
  char buffer[400];  // enough for the largest double
  char* end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::fixed, decimals).ptr;
  return std::string(buffer, end);
}

// 1234567 to 1,234,567.
std::string WithThousandsMarks(const std::string& digits) {
  std::string text;
  for (size_t i = 0; i < digits.size(); i++) {
    const size_t digitsLeft = digits.size() - i;
    if (i > 0 && digitsLeft % 3 == 0) Text::Append(text, thousandsMark);
    text += digits[i];
  }
  return text;
}

template <class... T>
std::string ToChars(T... numberAndForm) {
  char buffer[64];
  return std::string(buffer, std::to_chars(buffer, buffer + sizeof buffer, numberAndForm...).ptr);
}

// A value that no form was asked for. Numbers get as few digits as it takes to read the same number again.
std::string WithoutForm(const Text::Argument& value) {
  if (value.type == Text::Argument::Words) return std::string(value.words);
  if (value.type == Text::Argument::Whole) return ToChars(value.whole);
  const double size = std::abs(value.fraction);
  const bool isReadable = size == 0 || (size >= 1e-7 && size < 1e15);  // others are written with a power, as in 1e+20
  const auto form = isReadable ? std::chars_format::fixed : std::chars_format::general;
  return value.isFloat ? ToChars(float(value.fraction), form) : ToChars(value.fraction, form);
}

// Forms such as "0.##", "#,##0" and "00". A zero is a digit that is always written, a # one that is written when it is
// needed. A comma asks for the marks that the player's language puts into numbers.
std::string WithPattern(double value, std::string_view pattern) {
  const size_t point = pattern.find('.');
  const std::string_view wholePattern = pattern.substr(0, point);
  const std::string_view decimalsPattern = point == pattern.npos ? "" : pattern.substr(point + 1);
  const auto leastDigits = size_t(std::count(wholePattern.begin(), wholePattern.end(), '0'));
  const auto leastDecimals = size_t(std::count(decimalsPattern.begin(), decimalsPattern.end(), '0'));
  const size_t mostDecimals = leastDecimals + size_t(std::count(decimalsPattern.begin(), decimalsPattern.end(), '#'));
  const bool isForPlayers = wholePattern.find(',') != wholePattern.npos;

  std::string digits = FixedDecimals(value, int(mostDecimals));
  std::string decimals;
  const size_t dot = digits.find('.');
  if (dot != std::string::npos) {
    decimals = digits.substr(dot + 1);
    digits.resize(dot);
  }
  while (decimals.size() > leastDecimals && decimals.back() == '0') decimals.pop_back();
  if (digits == "0" && leastDigits == 0) digits.clear();
  if (digits.size() < leastDigits) digits.insert(0, leastDigits - digits.size(), '0');

  std::string text = isForPlayers ? WithThousandsMarks(digits) : digits;
  if (!decimals.empty()) Text::Append(text, isForPlayers ? char32_t(decimalsMark) : U'.');
  text += decimals;
  const bool isZero = text.find_first_of("123456789") == std::string::npos;  // -0.04 with one decimal is 0, not -0
  return value < 0 && !isZero ? "-" + text : text;
}

std::string WithLeastDigits(int64_t value, size_t leastDigits) {
  std::string digits = std::to_string(std::abs(value));
  if (digits.size() < leastDigits) digits.insert(0, leastDigits - digits.size(), '0');
  return value < 0 ? "-" + digits : digits;
}
}  // namespace

void Text::SetNumberMarks(char32_t thousands, char32_t decimals) {
  thousandsMark = thousands;
  decimalsMark = decimals;
}

std::string Text::Number(const Argument& value, std::string_view form) {
  if (form.empty() || value.type == Argument::Words) return WithoutForm(value);
  // A letter may be followed by a count, as in "N0" and "D2".
  const std::optional<int64_t> givenCount = ToInt(form.substr(1));
  const auto countOr = [&](int64_t usual) { return size_t(std::clamp<int64_t>(givenCount.value_or(usual), 0, 99)); };
  const auto decimals = [&] {
    const size_t count = countOr(2);
    return count == 0 ? "" : "." + std::string(count, '0');
  };
  switch (form[0]) {
    case 'N':
    case 'n': return WithPattern(value.fraction, "#,##0" + decimals());
    case 'F':
    case 'f': return WithPattern(value.fraction, "0" + decimals());
    case 'D':
    case 'd': {
      const bool isWhole = value.type == Argument::Whole;
      return WithLeastDigits(isWhole ? value.whole : std::llround(value.fraction), countOr(1));
    }
    default: return WithPattern(value.fraction, form);
  }
}

// `place` is {0} or {0:form}. It stays as it is if there is no such argument.
static std::string FillPlace(std::string_view place, const Text::Argument* arguments, size_t count) {
  const std::string_view inside = place.substr(1, place.size() - 2);
  const size_t colon = inside.find(':');
  const std::optional<int64_t> index = Text::ToInt(inside.substr(0, colon));
  const bool hasArgument = index && *index >= 0 && size_t(*index) < count;
  if (!hasArgument) return std::string(place);
  return Text::Number(arguments[*index], colon == inside.npos ? std::string_view() : inside.substr(colon + 1));
}

std::string Text::FormatList(std::string_view format, const Argument* arguments, size_t count) {
  std::string text;
  text.reserve(format.size() + 16 * count);
  while (!format.empty()) {
    const size_t brace = std::min(format.find_first_of("{}"), format.size());
    text += format.substr(0, brace);
    format.remove_prefix(brace);

    const bool isDoubled = format.starts_with("{{") || format.starts_with("}}");  // stands for a single one
    const size_t end = format.starts_with('{') && !isDoubled ? format.find('}') : format.npos;
    const bool isPlace = end != format.npos;
    if (isPlace) text += FillPlace(format.substr(0, end + 1), arguments, count);
    else text += format.substr(0, 1);
    format.remove_prefix(isPlace ? end + 1 : std::min<size_t>(isDoubled ? 2 : 1, format.size()));
  }
  return text;
}

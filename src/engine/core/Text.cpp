#include "engine/core/Text.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <atomic>
#include <charconv>
#include <cmath>

#include "engine/core/NumberMarks.h"

namespace {
std::atomic<char32_t> thousandsMark = U',', decimalsMark = U'.';

char LowerByte(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }

// |value| with so many decimals; exact halves are rounded up, where the library would take the even neighbour.
std::string Fixed(double value, int decimals) {
  value = std::abs(value);
  double shifted = value * std::pow(10.0, decimals);
  if (shifted < 1e15 && shifted - std::floor(shifted) == 0.5) value = std::nextafter(value, INFINITY);
  char buffer[400];
  auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::fixed, decimals).ptr;
  return std::string(buffer, end);
}

std::string Grouped(const std::string& digits) {
  std::string text;
  for (size_t i = 0; i < digits.size(); i++) {
    if (i > 0 && (digits.size() - i) % 3 == 0) Text::Append(text, thousandsMark);
    text += digits[i];
  }
  return text;
}

std::string Plain(const Text::Argument& value) {
  if (value.type == Text::Argument::Words) return std::string(value.words);
  char buffer[64];
  auto text = [&](auto... number) { return std::string(buffer, std::to_chars(buffer, buffer + sizeof buffer, number...).ptr); };
  if (value.type == Text::Argument::Whole) return text(value.whole);
  // The fewest digits that give the number back; powers only where the digits would be no help.
  double size = std::abs(value.fraction);
  auto form = size < 1e15 && (size >= 1e-7 || size == 0) ? std::chars_format::fixed : std::chars_format::general;
  return value.isFloat ? text(float(value.fraction), form) : text(value.fraction, form);
}

// "0.##", "#,##0", "00": zeros are digits that always stand, '#' those that stand when needed.
std::string Pattern(double value, std::string_view form) {
  size_t point = form.find('.');
  std::string_view whole = form.substr(0, point), part = point == form.npos ? "" : form.substr(point + 1);
  size_t least = size_t(std::count(whole.begin(), whole.end(), '0'));
  size_t leastDecimals = size_t(std::count(part.begin(), part.end(), '0'));
  size_t mostDecimals = leastDecimals + size_t(std::count(part.begin(), part.end(), '#'));

  std::string digits = Fixed(value, int(mostDecimals)), decimals;
  if (size_t dot = digits.find('.'); dot != std::string::npos) {
    decimals = digits.substr(dot + 1);
    digits.resize(dot);
  }
  while (decimals.size() > leastDecimals && decimals.back() == '0') decimals.pop_back();
  if (digits == "0" && least == 0) digits.clear();
  if (digits.size() < least) digits.insert(0, least - digits.size(), '0');
  bool forReaders = whole.find(',') != whole.npos;
  if (forReaders) digits = Grouped(digits);
  std::string text = digits;
  if (!decimals.empty()) Text::Append(text, forReaders ? char32_t(decimalsMark) : U'.');
  text += decimals;
  bool zero = text.find_first_of("123456789") == std::string::npos;
  return value < 0 && !zero ? "-" + text : text;
}
}  // namespace

namespace Text {

void SetNumberMarks(char32_t thousands, char32_t decimals) {
  thousandsMark = thousands;
  decimalsMark = decimals;
}

std::string Number(const Argument& value, std::string_view form) {
  if (form.empty() || value.type == Argument::Words) return Plain(value);
  double number = value.fraction;
  std::optional<int64_t> count = ToInt(form.substr(1));
  if (count) count = std::clamp<int64_t>(*count, 0, 99);
  switch (form[0]) {
    case 'N':
    case 'n': {
      std::string decimals(size_t(count.value_or(2)), '0');
      return Pattern(number, decimals.empty() ? "#,##0" : "#,##0." + decimals);
    }
    case 'D':
    case 'd': {
      std::string digits = std::to_string(std::abs(value.whole));
      size_t least = size_t(count.value_or(1));
      if (digits.size() < least) digits.insert(0, least - digits.size(), '0');
      return value.whole < 0 ? "-" + digits : digits;
    }
    case 'F':
    case 'f': {
      std::string decimals(size_t(count.value_or(2)), '0');
      return Pattern(number, decimals.empty() ? "0" : "0." + decimals);
    }
    default: return Pattern(number, form);
  }
}

std::string FormatList(std::string_view format, const Argument* arguments, size_t count) {
  std::string text;
  text.reserve(format.size() + 16 * count);
  for (size_t i = 0; i < format.size(); i++) {
    char c = format[i];
    if ((c == '{' || c == '}') && i + 1 < format.size() && format[i + 1] == c) {
      text += c;
      i++;
      continue;
    }
    size_t end = c == '{' ? format.find('}', i) : format.npos;
    if (end == format.npos) {
      text += c;
      continue;
    }
    std::string_view place = format.substr(i + 1, end - i - 1);
    size_t colon = place.find(':');
    std::optional<int64_t> index = ToInt(place.substr(0, colon));
    if (index && *index >= 0 && size_t(*index) < count) {
      text += Number(arguments[*index], colon == place.npos ? std::string_view() : place.substr(colon + 1));
    } else {
      text += format.substr(i, end - i + 1);
    }
    i = end;
  }
  return text;
}

static std::string WithoutCommas(std::string_view text) {
  std::string plain(text);
  std::erase(plain, ',');
  return plain;
}

std::optional<int64_t> ToInt(std::string_view text, bool commas) {
  text = Trim(text);
  if (commas && text.find(',') != text.npos) return ToInt(WithoutCommas(text));
  if (!text.empty() && text[0] == '+') text.remove_prefix(1);
  int64_t value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return value;
}

std::optional<double> ToFloat(std::string_view text, bool commas) {
  text = Trim(text);
  if (commas && text.find(',') != text.npos) return ToFloat(WithoutCommas(text));
  if (!text.empty() && text[0] == '+') text.remove_prefix(1);
  double value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return value;
}

std::vector<std::string> Split(std::string_view text, std::string_view at) {
  std::vector<std::string> parts;
  size_t start = 0;
  while (true) {
    size_t end = at.empty() ? text.npos : text.find(at, start);
    parts.emplace_back(text.substr(start, end == text.npos ? text.npos : end - start));
    if (end == text.npos) return parts;
    start = end + at.size();
  }
}
std::vector<std::string> Split(std::string_view text, char at) { return Split(text, std::string_view(&at, 1)); }

std::string Join(const std::vector<std::string>& parts, std::string_view between) {
  std::string text;
  for (size_t i = 0; i < parts.size(); i++) {
    if (i) text += between;
    text += parts[i];
  }
  return text;
}

// White space of any width, and what has none: fillers, joiners, turns of direction.
static bool IsUnseen(char32_t c) {
  return c < 0x80 ? c == ' ' || (c >= 9 && c <= 13)
                  : IsSpace(c) || u_hasBinaryProperty(UChar32(c), UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
}

std::string_view Trim(std::string_view text) {
  size_t start = 0, end = text.size();
  for (size_t next = 0; next < end && IsUnseen(Next(text, next));) start = next;
  while (end > start) {
    size_t last = end - 1;
    while (last > start && (text[last] & 0xc0) == 0x80) last--;
    if (size_t next = last; !IsUnseen(Next(text, next))) break;
    end = last;
  }
  return text.substr(start, end - start);
}

std::string Replace(std::string text, std::string_view what, std::string_view with) {
  if (what.empty()) return text;
  for (size_t at = text.find(what); at != text.npos; at = text.find(what, at + with.size())) text.replace(at, what.size(), with);
  return text;
}

bool Same(std::string_view a, std::string_view b, bool ignoreCase) {
  if (!ignoreCase) return a == b;
  return a.size() == b.size() &&
         std::equal(a.begin(), a.end(), b.begin(), [](char x, char y) { return LowerByte(x) == LowerByte(y); });
}
bool StartsWith(std::string_view text, std::string_view start, bool ignoreCase) {
  return text.size() >= start.size() && Same(text.substr(0, start.size()), start, ignoreCase);
}
bool EndsWith(std::string_view text, std::string_view end, bool ignoreCase) {
  return text.size() >= end.size() && Same(text.substr(text.size() - end.size()), end, ignoreCase);
}
bool Contains(std::string_view text, std::string_view part, bool ignoreCase) {
  auto same = [&](char a, char b) { return ignoreCase ? LowerByte(a) == LowerByte(b) : a == b; };
  return std::search(text.begin(), text.end(), part.begin(), part.end(), same) != text.end() || part.empty();
}

char32_t Next(std::string_view text, size_t& place) {
  constexpr char32_t BAD = 0xfffd;
  auto byte = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : uint8_t(0); };
  uint8_t first = byte(place++);
  if (first < 0x80) return first;
  int more = first >= 0xf0 && first < 0xf5 ? 3 : first >= 0xe0 && first < 0xf0 ? 2 : first >= 0xc2 && first < 0xe0 ? 1 : 0;
  if (more == 0) return BAD;
  char32_t character = first & (0x3f >> more);
  for (int i = 0; i < more; i++) {
    uint8_t next = byte(place + size_t(i));
    if ((next & 0xc0) != 0x80) return BAD;
    character = (character << 6) | (next & 0x3f);
  }
  constexpr char32_t LEAST[] = {0, 0x80, 0x800, 0x10000};
  if (character < LEAST[more] || character > 0x10ffff || (character >= 0xd800 && character < 0xe000)) return BAD;
  place += size_t(more);
  return character;
}

void Append(std::string& text, char32_t c) {
  if (c < 0x80) {
    text += char(c);
  } else if (c < 0x800) {
    text += {char(0xc0 | (c >> 6)), char(0x80 | (c & 0x3f))};
  } else if (c < 0x10000) {
    text += {char(0xe0 | (c >> 12)), char(0x80 | ((c >> 6) & 0x3f)), char(0x80 | (c & 0x3f))};
  } else {
    text += {char(0xf0 | (c >> 18)), char(0x80 | ((c >> 12) & 0x3f)), char(0x80 | ((c >> 6) & 0x3f)), char(0x80 | (c & 0x3f))};
  }
}

std::vector<char32_t> Characters(std::string_view text) {
  std::vector<char32_t> characters;
  for (size_t place = 0; place < text.size();) characters.push_back(Next(text, place));
  return characters;
}

size_t Length(std::string_view text) {
  size_t units = 0;
  for (size_t place = 0; place < text.size();) units += Next(text, place) >= 0x10000 ? 2 : 1;
  return units;
}

std::string Cut(std::string_view text, size_t units) {
  size_t used = 0, place = 0;
  while (place < text.size()) {
    size_t next = place;
    used += Next(text, next) >= 0x10000 ? 2 : 1;
    if (used > units) break;
    place = next;
  }
  return std::string(text.substr(0, place));
}

char32_t Lower(char32_t c) { return char32_t(u_tolower(UChar32(c))); }
char32_t Upper(char32_t c) { return char32_t(u_toupper(UChar32(c))); }
std::string Lower(std::string_view text) {
  std::string lower;
  for (size_t place = 0; place < text.size();) Append(lower, Lower(Next(text, place)));
  return lower;
}
std::string Upper(std::string_view text) {
  std::string upper;
  for (size_t place = 0; place < text.size();) Append(upper, Upper(Next(text, place)));
  return upper;
}

bool IsLetter(char32_t c) { return u_isalpha(UChar32(c)); }
bool IsDigit(char32_t c) { return u_isdigit(UChar32(c)); }
bool IsSpace(char32_t c) { return u_isUWhiteSpace(UChar32(c)); }
bool IsControl(char32_t c) { return u_iscntrl(UChar32(c)); }
bool IsMark(char32_t c) { return u_charType(UChar32(c)) == U_NON_SPACING_MARK; }
bool IsConnector(char32_t c) { return u_charType(UChar32(c)) == U_CONNECTOR_PUNCTUATION; }
bool IsSymbol(char32_t c) { return U_GET_GC_MASK(UChar32(c)) & (U_GC_SK_MASK | U_GC_SO_MASK); }

}  // namespace Text

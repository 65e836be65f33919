/*
 * Reads, splits, trims, compares, cuts and re-cases UTF-8 texts that are held as plain bytes. What
 * depends on characters goes through Next, which decodes one and moves a byte position past it,
 * and Append, which writes one back as bytes. Next moves by at least one byte even where the text
 * is broken, and the loops here rely on that to end. Comparing and searching work on bytes and can
 * ignore case only for a to z, while Lower and Upper ask ICU about each character.
 */
#include "engine/core/Text.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <cassert>
#include <charconv>
#include <cmath>

// Only for the letters a to z.
static char LowerByte(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }

namespace Text {

// In "1,500" the comma parts thousands. In "1,5" it would be a decimal comma, which isn't read.
static bool HasOnlyCommasOfThousands(std::string_view text) {
  constexpr size_t DIGITS = 3;
  for (size_t comma = text.find(','); comma != text.npos; comma = text.find(',', comma + 1)) {
    const size_t end = std::min(text.find_first_not_of("0123456789", comma + 1), text.size());
    // Exactly three digits have to follow each comma: "1,500" and "1,500.25" pass, "1,50" and
    // "1,5000" don't.
    if (end != comma + 1 + DIGITS) return false;
  }
  return true;
}

// Gives nothing unless the whole trimmed text is one number that fits T: empty text, "12abc" and a
// value out of range all fail.
template <class T>
static std::optional<T> ParseNumber(std::string_view text, bool commas) {
  std::string withoutCommas;
  bool hasDecimalComma = false;
  if (commas) {
    hasDecimalComma = !HasOnlyCommasOfThousands(text);
    withoutCommas = text;
    std::erase(withoutCommas, ',');
    // From here on the view points into withoutCommas, which therefore has to live outside this
    // block.
    text = withoutCommas;
  }
  text = Trim(text);
  // from_chars refuses a plus, but takes "nan" and "inf".
  const bool hasPlus = text.starts_with('+') && !text.starts_with("+-");
  // "+-5" keeps its plus, so that from_chars refuses it. Without the plus it would be read as -5.
  if (hasPlus) text.remove_prefix(1);
  T value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  const bool isWhole = !text.empty() && error == std::errc() && end == text.data() + text.size();
  // Taking out the commas has turned "1,5" into "15", so only the flag from before still tells
  // that it must be refused.
  const bool isNumber = isWhole && !hasDecimalComma && std::isfinite(double(value));
  return isNumber ? std::optional<T>(value) : std::nullopt;
}
std::optional<int64_t> ToInt(std::string_view text, bool commas) { return ParseNumber<int64_t>(text, commas); }
std::optional<double> ToFloat(std::string_view text, bool commas) { return ParseNumber<double>(text, commas); }

// Empty parts are kept: "a,,b" at "," gives "a", "" and "b", and an empty text gives one empty
// part.
std::vector<std::string> Split(std::string_view text, std::string_view at) {
  std::vector<std::string> parts;
  size_t start = 0;
  while (true) {
    // An empty separator would be found at start again and again without moving on, so the whole
    // text becomes the only part.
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
    // Asks for the index, not for an empty text, so that an empty first part still gets its
    // separator.
    if (i) text += between;
    text += parts[i];
  }
  return text;
}

// Blanks of any width, and characters that have no picture: fillers, joiners, marks that change the reading direction.
static bool IsInvisible(char32_t c) {
  if (c < 0x80) return c == ' ' || (c >= '\t' && c <= '\r');  // quick for nearly all texts
  return IsSpace(c) || u_hasBinaryProperty(UChar32(c), UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
}

// Bytes after the first one of a character are 10xxxxxx.
static bool IsInsideCharacter(char byte) { return (byte & 0xc0) == 0x80; }

// The result is a view into the given text, so it is valid only as long as those bytes are.
std::string_view Trim(std::string_view text) {
  size_t start = 0;
  while (start < text.size()) {
    size_t next = start;
    if (!IsInvisible(Next(text, next))) break;
    start = next;
  }
  size_t end = text.size();
  while (end > start) {
    // Next can decode only from the first byte of a character, so this goes back to it, but not
    // past start.
    size_t last = end - 1;
    while (last > start && IsInsideCharacter(text[last])) last--;
    size_t next = last;
    if (!IsInvisible(Next(text, next))) break;
    end = last;
  }
  return text.substr(start, end - start);
}

std::string Replace(std::string text, std::string_view what, std::string_view with) {
  if (what.empty()) return text;
  // The search goes on behind what was put in. So replacing "a" with "aa" ends, and turns "aa"
  // into "aaaa".
  for (size_t at = text.find(what); at != text.npos; at = text.find(what, at + with.size())) {
    text.replace(at, what.size(), with);
  }
  return text;
}

bool Same(std::string_view a, std::string_view b, bool ignoreCase) {
  if (!ignoreCase) return a == b;
  // The sizes must be compared first, since std::equal reads as many bytes of b as a has.
  return a.size() == b.size() &&
         std::equal(a.begin(), a.end(), b.begin(), [](char x, char y) { return LowerByte(x) == LowerByte(y); });
}
bool StartsWith(std::string_view text, std::string_view start, bool ignoreCase) {
  return text.size() >= start.size() && Same(text.substr(0, start.size()), start, ignoreCase);
}
bool EndsWith(std::string_view text, std::string_view end, bool ignoreCase) {
  // The size test also keeps the subtraction from wrapping around below zero.
  return text.size() >= end.size() && Same(text.substr(text.size() - end.size()), end, ignoreCase);
}
bool Contains(std::string_view text, std::string_view part, bool ignoreCase) {
  auto same = [&](char a, char b) { return ignoreCase ? LowerByte(a) == LowerByte(b) : a == b; };
  // In an empty text the search gives the end even for an empty part, which still counts as
  // contained.
  return std::search(text.begin(), text.end(), part.begin(), part.end(), same) != text.end() || part.empty();
}

// The first byte of a character tells how many follow: 0xxxxxxx none, 110xxxxx one, 1110xxxx two, 11110xxx three. -1 for
// bytes with which no character begins.
static int CountFollowing(uint8_t first) {
  if (first < 0x80) return 0;
  // 0xc0 and 0xc1 are left out: they could begin only characters that fit into one byte.
  if (first >= 0xc2 && first < 0xe0) return 1;
  if (first >= 0xe0 && first < 0xf0) return 2;
  if (first >= 0xf0 && first < 0xf5) return 3;
  return -1;
}

// The place must lie inside the text. After a broken sequence it has moved by one byte only, so
// the bytes behind it are tried as characters of their own.
char32_t Next(std::string_view text, size_t& place) {
  constexpr char32_t BROKEN = 0xfffd;
  constexpr char32_t LEAST[] = {0, 0x80, 0x800, 0x10000};  // a smaller one must be written with fewer bytes
  constexpr char32_t LARGEST = 0x10ffff;
  assert(place < text.size());
  const auto first = uint8_t(text[place]);
  place++;
  const int following = CountFollowing(first);
  if (following == 0) return first;
  if (following < 0) return BROKEN;

  // Keeps the value bits of the first byte: five, four or three for one, two or three following
  // bytes. For c3 a9 that is 3, and the loop makes (3 << 6) | 0x29 = 0xe9 of it.
  char32_t character = first & (0x3f >> following);
  for (size_t i = place; i < place + size_t(following); i++) {
    if (i >= text.size() || !IsInsideCharacter(text[i])) return BROKEN;
    character = (character << 6) | (uint8_t(text[i]) & 0x3f);
  }
  const bool isHalfOfPair = character >= 0xd800 && character < 0xe000;  // these exist only in texts of 16-bit units
  if (character < LEAST[following] || character > LARGEST || isHalfOfPair) return BROKEN;
  place += size_t(following);
  return character;
}

void Append(std::string& text, char32_t c) {
  if (c < 0x80) {
    text += char(c);
  } else if (c < 0x800) {
    text += {char(0xc0 | (c >> 6)), char(0x80 | (c & 0x3f))};
  } else if (c < 0x10000) {
    // 0x20ac becomes e2 82 ac: the top 4 bits, then 6, then 6.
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

static size_t UnitsOf(char32_t character) { return character >= 0x10000 ? 2 : 1; }

// Counts 16-bit units as UTF-16 has them, not bytes or characters: "a" followed by U+1F600 has 3.
size_t Length(std::string_view text) {
  size_t units = 0;
  for (size_t place = 0; place < text.size();) units += UnitsOf(Next(text, place));
  return units;
}

// Never splits a character: "a" followed by U+1F600, cut to 2 units, gives just "a".
std::string Cut(std::string_view text, size_t units) {
  size_t used = 0, place = 0;
  while (place < text.size()) {
    size_t next = place;
    used += UnitsOf(Next(text, next));
    if (used > units) break;
    place = next;
  }
  return std::string(text.substr(0, place));
}

// Maps one character to one, so "ß" stays as it is in Upper.
char32_t Lower(char32_t c) { return char32_t(u_tolower(UChar32(c))); }
char32_t Upper(char32_t c) { return char32_t(u_toupper(UChar32(c))); }
std::string Lower(std::string_view text) {
  std::string lower;
  // Built anew, since a character may take another number of bytes in the other case.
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
// The mask has one bit for each category. Signs of mathematics and currency, such as + and $, have
// others and don't count.
bool IsSymbol(char32_t c) { return U_GET_GC_MASK(UChar32(c)) & (U_GC_SK_MASK | U_GC_SO_MASK); }

}  // namespace Text

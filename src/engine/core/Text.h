// Text.h: helpers for texts, which are UTF-8 everywhere. They give the same result on every machine, whatever its language.
//
//   Text::Format("{0} of {1:N0} coins", 5, 12000)     // "5 of 12,000 coins"
//   Text::Split("10,20", ',')                         // {"10", "20"}
//   Text::ToInt("12a")                                // empty, since not all of it is a number
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Text {

// ---- Format

// A value that Format can place: a text or a number. It is made from them by itself.
struct Argument {
  enum eType { Words, Whole, Fraction } type;
  std::string_view words;
  int64_t whole = 0;
  double fraction = 0;
  bool isFloat = false;  // It was a float, which has fewer true digits than a double: 0.1f is written as 0.1.

  Argument(std::string_view text) : type(Words), words(text) {}
  Argument(const std::string& text) : type(Words), words(text) {}
  Argument(const char* text) : type(Words), words(text) {}
  Argument(bool value) : type(Words), words(value ? "True" : "False") {}
  template <class T>
    requires(std::is_integral_v<T> && !std::is_same_v<T, bool>)
  Argument(T value) : type(Whole), whole(int64_t(value)), fraction(double(value)) {}
  template <class T>
    requires std::is_enum_v<T>
  Argument(T value) : Argument(int64_t(value)) {}
  Argument(float value) : type(Fraction), fraction(double(value)), isFloat(true) {}
  Argument(double value) : type(Fraction), fraction(value) {}
};

std::string FormatList(std::string_view format, const Argument* arguments, size_t count);

// "{0}" places the first argument, "{1}" the second one. A colon gives numbers a form:
//
//   {0:N0} 1,234    {0:N2} 1,234.50    {0:D2} 07    {0:00} 07    {0:0.##} 2.5 (at most two decimals)    {0:#,##0} 1,234
//
// A place for which there is no argument stays in the text as it is.
template <class... T>
std::string Format(std::string_view format, const T&... arguments) {
  if constexpr (sizeof...(T) == 0) {
    return FormatList(format, nullptr, 0);
  } else {
    const Argument list[] = {Argument(arguments)...};
    return FormatList(format, list, sizeof...(T));
  }
}
// One number, with the form that stands behind the colon: Number(7, "00").
std::string Number(const Argument& value, std::string_view form = {});

// ---- Numbers from text

// Empty unless the whole text is a number; blanks around it don't matter. With `commas`, "1,234" is one, too.
std::optional<int64_t> ToInt(std::string_view text, bool commas = false);
std::optional<double> ToFloat(std::string_view text, bool commas = false);

// ---- Parts

// Always gives at least one part, which may be empty.
std::vector<std::string> Split(std::string_view text, char at);
std::vector<std::string> Split(std::string_view text, std::string_view at);
std::string Join(const std::vector<std::string>& parts, std::string_view between);
// Without blanks and invisible characters at both ends.
std::string_view Trim(std::string_view text);
std::string Replace(std::string text, std::string_view what, std::string_view with);
// `ignoreCase` only works for the letters a to z.
bool StartsWith(std::string_view text, std::string_view start, bool ignoreCase = false);
bool EndsWith(std::string_view text, std::string_view end, bool ignoreCase = false);
bool Contains(std::string_view text, std::string_view part, bool ignoreCase = false);
bool Same(std::string_view a, std::string_view b, bool ignoreCase = true);

// ---- Characters

// Bytes that aren't UTF-8 become U+FFFD.
std::vector<char32_t> Characters(std::string_view text);
void Append(std::string& text, char32_t character);
// Gives the character that begins at the byte `place`, and moves `place` to the next one. There must be one.
char32_t Next(std::string_view text, size_t& place);

// Servers limit names and messages by units of 16 bits: most characters are one unit, emojis are two.
size_t Length(std::string_view text);
// As many characters from the beginning as fit into so many units.
std::string Cut(std::string_view text, size_t units);

std::string Lower(std::string_view text);
std::string Upper(std::string_view text);
char32_t Lower(char32_t character);
char32_t Upper(char32_t character);
// These know the characters of all scripts.
bool IsLetter(char32_t character);
bool IsDigit(char32_t character);
bool IsSpace(char32_t character);
bool IsControl(char32_t character);    // line breaks and the like, and invisible marks that change the reading direction
bool IsMark(char32_t character);       // accents that are drawn over the letter before them
bool IsConnector(char32_t character);  // "_" and the like
bool IsSymbol(char32_t character);     // pictures, arrows, "°", accents that stand alone; not money or mathematics

}  // namespace Text

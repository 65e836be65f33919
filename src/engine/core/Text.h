// Text.h: helpers for text, which is UTF-8 everywhere. Numbers are written and read alike on every machine.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Text {

// ---- Format

// A value for Format: text or a number.
struct Argument {
  enum eType { Words, Whole, Fraction } type;
  std::string_view words;
  int64_t whole = 0;
  double fraction = 0;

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
  Argument(float value) : type(Fraction), fraction(double(value)), single(true) {}
  Argument(double value) : type(Fraction), fraction(value) {}
  bool single = false;  // a float: written with the digits that a float has
};

std::string FormatList(std::string_view format, const Argument* arguments, size_t count);
// "{0}" places the first argument; "{0:00}", "{0:N0}", "{0:D2}", "{0:0.##}", "{0:#,#}" write numbers in that form.
// A place without an argument stays as it stands.
template <class... T>
std::string Format(std::string_view format, const T&... arguments) {
  if constexpr (sizeof...(T) == 0) {
    return FormatList(format, nullptr, 0);
  } else {
    const Argument list[] = {Argument(arguments)...};
    return FormatList(format, list, sizeof...(T));
  }
}
std::string Number(const Argument& value, std::string_view form = {});

// ---- Numbers from text; none unless all of it is one. Thousands commas are accepted when asked for.
std::optional<int64_t> ToInt(std::string_view text, bool commas = false);
std::optional<double> ToFloat(std::string_view text, bool commas = false);

// ---- Parts
std::vector<std::string> Split(std::string_view text, char at);
std::vector<std::string> Split(std::string_view text, std::string_view at);
std::string Join(const std::vector<std::string>& parts, std::string_view between);
std::string_view Trim(std::string_view text);  // without what can't be seen at both ends
std::string Replace(std::string text, std::string_view what, std::string_view with);
bool StartsWith(std::string_view text, std::string_view start, bool ignoreCase = false);
bool EndsWith(std::string_view text, std::string_view end, bool ignoreCase = false);
bool Contains(std::string_view text, std::string_view part, bool ignoreCase = false);
bool Same(std::string_view a, std::string_view b, bool ignoreCase = true);

// ---- Characters. Limits of names and messages count 16-bit units, as the servers do.
std::vector<char32_t> Characters(std::string_view text);  // bad bytes become U+FFFD
void Append(std::string& text, char32_t character);
// Takes the character at `place` and moves past it.
char32_t Next(std::string_view text, size_t& place);
size_t Length(std::string_view text);
// The first units, without cutting a character in two.
std::string Cut(std::string_view text, size_t units);
std::string Lower(std::string_view text);
std::string Upper(std::string_view text);
char32_t Lower(char32_t character);
char32_t Upper(char32_t character);
// Unicode's classes, of any script.
bool IsLetter(char32_t character);
bool IsDigit(char32_t character);
bool IsSpace(char32_t character);
bool IsControl(char32_t character);    // also invisible ones that change how text runs
bool IsMark(char32_t character);       // accents that stand on the letter before
bool IsConnector(char32_t character);  // "_" and its like
bool IsSymbol(char32_t character);     // pictures, arrows, "°", accents that stand alone; not money or mathematics

}  // namespace Text

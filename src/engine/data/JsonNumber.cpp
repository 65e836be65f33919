/*
 * Turns one word of a JSON text into a number and stores it in a field whose kind and size are
 * known only at run time. StoreJsonNumber picks a helper by the field's kind. Both helpers parse
 * into a local number first and write the field last, so a word that fails leaves the old value.
 */
#include "engine/data/JsonNumber.h"

#include <charconv>

#include "engine/types/AnyInteger.h"

template <class T>
static bool StoreInteger(T& value, std::string_view digits) {
  T number{};
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
  const bool isWhole = error == std::errc() && end == digits.data() + digits.size();
  if (!isWhole) {
    // Other programs may write 5 as 5.0.
    double real = 0;
    if (std::from_chars(digits.data(), digits.data() + digits.size(), real).ec != std::errc()) return false;
    // For an unsigned byte, real must lie between -1 and 256: 255.7 is cut to 255, while 256.0
    // fails. Casting a double that doesn't fit would be undefined.
    const bool fits = real > double(std::numeric_limits<T>::min()) - 1 && real < double(std::numeric_limits<T>::max()) + 1;
    if (!fits) return false;
    number = T(real);
  }
  value = number;
  return true;
}

template <class T>
static bool StoreFloat(T& value, std::string_view digits) {
  T number = 0;
  if (std::from_chars(digits.data(), digits.data() + digits.size(), number).ec != std::errc()) return false;
  value = number;
  return true;
}

bool StoreJsonNumber(std::string_view word, const ValueType& type, void* value) {
  // Numbers take these two words as well.
  if (word == "true") word = "1";
  if (word == "false") word = "0";
  switch (type.kind) {
    case eKind::Bool: {
      double number = 0;
      const bool isNumber = StoreFloat(number, word);
      if (isNumber) *static_cast<bool*>(value) = number != 0;
      return isNumber;
    }
    case eKind::Float:
      if (type.size == sizeof(float)) return StoreFloat(*static_cast<float*>(value), word);
      return StoreFloat(*static_cast<double*>(value), word);
    case eKind::Int:
    case eKind::Unsigned:
    case eKind::Enum: return WithInteger(type, value, [&](auto& number) { return StoreInteger(number, word); });
    default: return false;
  }
}

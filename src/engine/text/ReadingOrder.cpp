#include "engine/text/ReadingOrder.h"

#include <unicode/ubidi.h>

#include <algorithm>
#include <memory>

#include "engine/core/Text.h"

// The rules come from ICU (ubidi), which counts texts in units of 16 bits: characters from 0x10000 on are two of them.
static constexpr char32_t FIRST_WITH_TWO_UNITS = 0x10000;

// Hebrew is the first script that is read from the right, and its letters begin with this byte. So nearly all texts are done by a
// look at their bytes.
static bool MayHoldLettersFromRight(std::string_view text) {
  constexpr uint8_t FIRST_BYTE_OF_HEBREW = 0xd6;
  return std::ranges::any_of(text, [](char byte) { return uint8_t(byte) >= FIRST_BYTE_OF_HEBREW; });
}

static std::u16string ToUnits(std::string_view text) {
  std::u16string units;
  for (char32_t c : Text::Characters(text)) {
    if (c >= FIRST_WITH_TWO_UNITS) units += {char16_t(0xd7c0 + (c >> 10)), char16_t(0xdc00 | (c & 0x3ff))};
    else units += char16_t(c);
  }
  return units;
}

std::vector<uint8_t> ReadingOrder::Turns(std::string_view text) {
  if (!MayHoldLettersFromRight(text)) return {};
  const std::u16string units = ToUnits(text);
  const std::unique_ptr<UBiDi, decltype(&ubidi_close)> order(ubidi_open(), &ubidi_close);
  UErrorCode error = U_ZERO_ERROR;
  ubidi_setPara(order.get(), units.data(), int32_t(units.size()), UBIDI_DEFAULT_LTR, nullptr, &error);
  const UBiDiLevel* turnsOfUnits = ubidi_getLevels(order.get(), &error);
  if (U_FAILURE(error)) return {};
  const bool isAllFromLeft = std::all_of(turnsOfUnits, turnsOfUnits + units.size(), [](UBiDiLevel turns) { return turns == 0; });
  if (isAllFromLeft) return {};

  std::vector<uint8_t> turnsOfBytes;
  turnsOfBytes.reserve(text.size());
  size_t unit = 0;
  for (size_t at = 0; at < text.size();) {
    const char32_t character = Text::Next(text, at);  // moves `at` behind the character
    turnsOfBytes.resize(at, turnsOfUnits[unit]);
    unit += character >= FIRST_WITH_TWO_UNITS ? 2 : 1;
  }
  return turnsOfBytes;
}

std::vector<int> ReadingOrder::FromTheLeft(const std::vector<uint8_t>& turns) {
  std::vector<int> places(turns.size());
  ubidi_reorderVisual(turns.data(), int32_t(turns.size()), places.data());
  return places;
}

std::string ReadingOrder::Apart(const std::string& text) {
  constexpr const char* FIRST_STRONG_ISOLATE = "\u2068";
  constexpr const char* POP_DIRECTIONAL_ISOLATE = "\u2069";
  if (Turns(text).empty()) return text;
  return FIRST_STRONG_ISOLATE + text + POP_DIRECTIONAL_ISOLATE;
}

/*
 * Finds the reading direction of UTF-8 text with ICU. Turns converts the text to UTF-16 for ICU
 * and spreads the resulting levels back over the bytes; FromTheLeft puts such levels into visual
 * order.
 */
#include "engine/core/ReadingOrder.h"

#include <unicode/ubidi.h>

#include <algorithm>
#include <memory>

#include "engine/core/Text.h"

// Nearly all texts have no such letter, and are done here. Hebrew is the first script that has.
static bool MayTurn(std::string_view text) {
  return std::ranges::any_of(text, [](char byte) { return uint8_t(byte) >= 0xd6; });
}

static std::u16string Units(std::string_view text) {
  std::u16string units;
  for (char32_t c : Text::Characters(text)) {
    // Makes a surrogate pair: U+1F600 becomes 0xd83d and 0xde00.
    if (c >= 0x10000) units += {char16_t(0xd7c0 + (c >> 10)), char16_t(0xdc00 | (c & 0x3ff))};
    else units += char16_t(c);
  }
  return units;
}

std::vector<uint8_t> ReadingOrder::Turns(std::string_view text) {
  if (!MayTurn(text)) return {};
  const std::u16string units = Units(text);
  const std::unique_ptr<UBiDi, decltype(&ubidi_close)> order(ubidi_open(), &ubidi_close);
  UErrorCode error = U_ZERO_ERROR;
  ubidi_setPara(order.get(), units.data(), int32_t(units.size()), UBIDI_DEFAULT_LTR, nullptr, &error);
  const UBiDiLevel* levels = ubidi_getLevels(order.get(), &error);
  // Failure is tested first, since there are no levels to read then.
  if (U_FAILURE(error) || std::all_of(levels, levels + units.size(), [](UBiDiLevel level) { return level == 0; })) return {};
  std::vector<uint8_t> turns;
  turns.reserve(text.size());
  for (size_t at = 0; at < text.size();) {
    bool isPair = Text::Next(text, at) >= 0x10000;
    // Next has moved `at` past the character, so just its own bytes get this level.
    turns.resize(at, *levels);
    levels += isPair ? 2 : 1;
  }
  return turns;
}

// Turns of 0, 1, 1 give the places 0, 2, 1.
std::vector<int> ReadingOrder::FromTheLeft(const std::vector<uint8_t>& turns) {
  std::vector<int> places(turns.size());
  ubidi_reorderVisual(turns.data(), int32_t(turns.size()), places.data());
  return places;
}

// The marks are a first strong isolate and its end; text without turns stays unmarked.
std::string ReadingOrder::Apart(const std::string& text) { return Turns(text).empty() ? text : "\u2068" + text + "\u2069"; }

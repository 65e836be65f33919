/*
 * Decides which characters players may type, and hides blocked words in what they wrote.
 * IsForNames and IsForChat judge one character at a time. BlockedWords stores its list in the form
 * that ToCompare gives and looks words up in the same form, so a change to ToCompare affects both
 * sides alike. Mask cuts a text into words and tries each as a whole, then MaskParts tries its
 * pieces.
 */
#include "framework/util/PlayerText.h"

#include <unicode/normalizer2.h>

#include <algorithm>

#include "engine/core/Text.h"

namespace PlayerText {

bool IsForNames(char32_t character) {
  return Text::IsLetter(character) || Text::IsMark(character) || Text::IsDigit(character) || Text::IsConnector(character) ||
         Text::IsSpace(character);
}

static bool CanCarryMark(std::string_view text) {
  const std::vector<char32_t> characters = Text::Characters(text);
  const auto letter = std::find_if_not(characters.rbegin(), characters.rend(), &Text::IsMark);
  // The distance from the end is the number of marks that the last letter already has. With 2
  // marks a third is accepted, with 3 a fourth is refused. Without a letter before the marks there
  // is nothing to carry them.
  return letter != characters.rend() && Text::IsLetter(*letter) && letter - characters.rbegin() < MOST_MARKS;
}

bool IsForChat(std::string_view before, char32_t character) {
  if (Text::IsMark(character)) return CanCarryMark(before);
  // Emoji lie mostly beyond U+FFFF, but rare letters encoded there are refused with them.
  const bool isMostlyPicture = character > 0xFFFF;
  return !Text::IsSymbol(character) && !isMostlyPicture;
}

std::string ToCompare(std::string_view text) {
  std::string folded, composed;
  // Folding alone leaves "İ" beside "i", and lowering alone "ς" beside "σ".
  for (size_t place = 0; place < text.size();)
    Text::Append(folded, char32_t(u_foldCase(UChar32(Text::Lower(Text::Next(text, place))), U_FOLD_CASE_DEFAULT)));
  icu::StringByteSink<std::string> sink(&composed);
  UErrorCode error = U_ZERO_ERROR;
  // Composing makes "e" with a separate accent equal to the single character "é".
  icu::Normalizer2::getNFCInstance(error)->normalizeUTF8(0, folded, sink, nullptr, error);
  return composed;
}

BlockedWords::BlockedWords(std::string_view list) {
  for (const std::string& line : Text::Split(list, '\n')) {
    const std::string_view word = Text::Trim(line);
    if (!word.empty()) words.insert(ToCompare(word));
  }
}

std::string BlockedWords::MaskWord(const std::string& word) const {
  return words.contains(ToCompare(word)) ? std::string(Text::Length(word), '*') : word;
}

// A word that isn't blocked as a whole may consist of several, each with a capital: "FuckYou".
std::string BlockedWords::MaskParts(const std::string& word) const {
  std::string masked, part;
  bool wasSmall = false;
  for (char32_t letter : Text::Characters(word)) {
    bool isSmall = Text::Lower(letter) == letter;
    // Only a capital behind a small letter starts a new part, so "HTMLPage" stays in one piece.
    if (wasSmall && !isSmall) {
      masked += MaskWord(part);
      part.clear();
    }
    Text::Append(part, letter);
    wasSmall = isSmall;
  }
  return masked + MaskWord(part);
}

std::string BlockedWords::Mask(const std::string& text) const {
  std::string masked, word;
  auto endWord = [&] {
    const std::string maskedWord = MaskWord(word);
    const bool isBlocked = maskedWord != word;
    masked += isBlocked ? maskedWord : MaskParts(word);
    word.clear();
  };
  for (char32_t letter : Text::Characters(text)) {
    // A mark without a letter before it is copied like a separator.
    const bool belongsToWord = Text::IsLetter(letter) || (Text::IsMark(letter) && !word.empty());
    if (belongsToWord) {
      Text::Append(word, letter);
    } else {
      endWord();
      Text::Append(masked, letter);
    }
  }
  endWord();
  return masked;
}

}  // namespace PlayerText

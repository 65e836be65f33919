/*
 * Compares the letters of the base fonts, of the excluded fonts and of one language's terms.
 * FindCharacters switches the language to collect the terms and then switches it back. Its three
 * results are set differences, in the order in which the letters were first met.
 */
#include "framework/util/LocalizeFontHelper.h"

#include <unordered_set>

#include "engine/core/Text.h"
#include "engine/data/Terms.h"

namespace {
// Letters in the order in which they first came.
struct LetterSet {
  std::vector<char32_t> order;
  std::unordered_set<char32_t> known;

  void Add(char32_t letter) {
    if (known.insert(letter).second) order.push_back(letter);
  }
  std::string Without(const LetterSet& others) const {
    std::string text;
    for (char32_t letter : order)
      if (!others.known.contains(letter)) Text::Append(text, letter);
    return std::string(Text::Trim(text));
  }
};

LetterSet LettersOf(const std::vector<Res<Font>>& fonts) {
  LetterSet letters;
  for (const Res<Font>& font : fonts)
    for (char32_t letter : font->Characters())
      if (!Text::IsControl(letter)) letters.Add(letter);
  return letters;
}
}  // namespace

void LocalizeFontHelper::FindCharacters() {
  LetterSet excluded = LettersOf(excludeFonts), base = LettersOf(baseFonts), texts;
  std::string before = Terms::Language();
  // If the language can't be set, texts stays empty, and all letters of the base fonts count as
  // not needed.
  if (Terms::SetLanguage(translationLanguageId))
    for (const std::string& term : Terms::All())
      for (char32_t letter : Text::Characters(Terms::Get(term))) texts.Add(letter);
  Terms::SetLanguage(before);

  LetterSet all = base;
  for (char32_t letter : texts.order) all.Add(letter);
  allCharacters = all.Without(excluded);
  charactersNotInTranslationSheet = base.Without(texts);
  LetterSet covered = base;
  for (char32_t letter : excluded.order) covered.Add(letter);
  // With base A B, texts B C D and excluded D, all holds A B C D and covered A B D, which leaves
  // C.
  charactersNotInBaseFonts = all.Without(covered);
}

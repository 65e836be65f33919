/*
 * Splits joined words and shortens texts to fit their label, which is measured anew after each
 * cut.
 */
#include "framework/spare/LabelTexts.h"

#include "engine/core/Text.h"
#include "engine/ui/Label.h"

namespace SharedHelper {

std::string AddSpaceBetweenWords(std::string_view input) {
  std::string words;
  for (char32_t letter : Text::Characters(input)) {
    // A letter that lowering would change is a capital: PlayNow becomes Play Now.
    if (!words.empty() && Text::Lower(letter) != letter) words += ' ';
    Text::Append(words, letter);
  }
  return words;
}

void GetTextEllipsis(Label* text, const std::string& content, int maxLength) {
  const int wholeLength = int(Text::Length(content));
  const auto isTooWide = [&] { return text->PreferredExtent().x > text->object->Size().x; };
  const auto showCut = [&](int length) { text->SetText(Text::Cut(content, size_t(length)) + "..."); };
  const bool hasLimit = maxLength >= 0;
  const bool isTooLong = hasLimit && maxLength < wholeLength;
  if (!isTooLong) {
    text->SetText(content);
    // With a limit, a text within it is shown whole, however wide it is.
    if (hasLimit || !isTooWide()) return;
  }
  int length = hasLimit ? maxLength : std::max(wholeLength - 1, 0);
  showCut(length);
  // At length 0 only the dots remain, even if they are too wide.
  while (length > 0 && isTooWide()) {
    length--;
    showCut(length);
  }
}

}  // namespace SharedHelper

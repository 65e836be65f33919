/*
 * Edits a UTF-8 text with a caret and a selection that spans from `selectionStart` to it. The two
 * are equal when nothing is selected, and both must stay on the edges of characters, so steps go
 * through Before and Behind. Erase and Insert remove a selection through EraseSelection.
 */
#include "engine/ui/EditedText.h"

#include <cassert>

#include "engine/core/Text.h"

void EditedText::Set(std::string to) {
  text = std::move(to);
  caret = selectionStart = text.size();
}

void EditedText::MoveCaret(size_t to, eSelection selection) {
  assert(to <= text.size());
  caret = to;
  if (selection == eSelection::Ends) selectionStart = to;
}

void EditedText::SelectAll() {
  selectionStart = 0;
  caret = text.size();
}

size_t EditedText::Behind(size_t place) const {
  if (place < text.size()) Text::Next(text, place);
  return place;
}

size_t EditedText::Before(size_t place) const {
  // The later bytes of a UTF-8 character have the form 10xxxxxx, so from place 3 in "aé" it passes
  // byte 2 and stops at 1.
  auto isInsideCharacter = [this](size_t at) { return (uint8_t(text[at]) & 0xc0) == 0x80; };
  if (place == 0) return 0;
  place--;
  while (place > 0 && isInsideCharacter(place)) place--;
  return place;
}

void EditedText::EraseSelection() {
  const size_t first = FirstSelected();
  text.erase(first, EndOfSelection() - first);
  caret = selectionStart = first;
}

void EditedText::Erase(eSide side) {
  // At that end of the text both places are equal, and nothing is erased.
  if (!HasSelection()) selectionStart = side == eSide::Behind ? Behind(caret) : Before(caret);
  EraseSelection();
}

void EditedText::Insert(const std::string& typed, const Rules& rules) {
  // Works on a copy whose selection is already gone, so the limit doesn't count the replaced text.
  EditedText changed = *this;
  changed.EraseSelection();
  bool isAnythingAccepted = false;
  for (char32_t character : Text::Characters(typed)) {
    if (Text::IsControl(character)) continue;
    if (rules.validate) {
      const size_t index = Text::Length(changed.text.substr(0, changed.caret));
      character = rules.validate(changed.text, int(index), character);
    }
    if (!character) continue;
    std::string bytes;
    Text::Append(bytes, character);
    // With 4 of 5 units used, a character of two units ends the typing, and what came before it
    // stays.
    const bool isFull = rules.characterLimit > 0 && Text::Length(changed.text) + Text::Length(bytes) > rules.characterLimit;
    if (isFull) break;
    changed.text.insert(changed.caret, bytes);
    changed.MoveCaret(changed.caret + bytes.size());
    isAnythingAccepted = true;
  }
  if (isAnythingAccepted) *this = std::move(changed);
}

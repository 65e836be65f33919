// EditedText.h: a text while it is edited: with a caret, and a part that may be selected. Places in the text are counted in
// bytes of UTF-8, and lie between two characters.
#pragma once
#include <string>
#include <string_view>

class EditedText {
 public:
  const std::string& Value() const { return text; }
  // Replaces all of it. The caret then stands at the end.
  void Set(std::string to);

  size_t Caret() const { return caret; }
  // The other end of the selection; the same as the caret if nothing is selected.
  size_t SelectionStart() const { return selectionStart; }
  bool HasSelection() const { return caret != selectionStart; }
  size_t FirstSelected() const { return caret < selectionStart ? caret : selectionStart; }
  size_t EndOfSelection() const { return caret < selectionStart ? selectionStart : caret; }
  std::string Selected() const { return text.substr(FirstSelected(), EndOfSelection() - FirstSelected()); }

  enum class eSelection { Ends, Grows };
  void MoveCaret(size_t to, eSelection selection = eSelection::Ends);
  void SelectAll();
  // The places before and behind the character at a place.
  size_t Before(size_t place) const;
  size_t Behind(size_t place) const;

  struct Rules {
    size_t characterLimit = 0;  // in 16-bit units, as the server counts; 0: none
    // Gives the character to insert, or 0 to refuse it. `index` is where it goes, counted likewise.
    char32_t (*validate)(const std::string& text, int index, char32_t character) = nullptr;
  };
  // Replaces the selection. If the rules refuse everything, the selected text stays as it is.
  void Insert(const std::string& typed, const Rules& rules);
  // Erases what is selected, or else the character on one side of the caret.
  enum class eSide { Before, Behind };
  void Erase(eSide side);
  void EraseSelection();

 private:
  std::string text;
  size_t caret = 0, selectionStart = 0;
};

// InputField.h: a text that the player types. A tap or Focus gives it the keys, until Return, Escape or a tap elsewhere. A
// long text moves along with the caret, unless its label wraps.
// EditedText knows how keys change a text.
//
// Handlers of its events may destroy the field, or take the keys from it.
#pragma once
#include "engine/input/Pointer.h"
#include "engine/ui/EditedText.h"
#include "engine/ui/Label.h"

class InputField : public Component, public IPointerDown, public IPointerClick, public IPotentialDrag, public IDrag {
  FIELDS(InputField)
  Ref<Label> label;          // shows the text as it is, without tags
  Ref<Graphic> placeholder;  // is seen while there is no text
  int characterLimit = 0;    // in 16-bit units, as the server counts; 0: none
  bool interactable = true;
  bool selectsAll = false;  // At the first tap all of it is selected, so that typing replaces it.
  bool isSecret = false;     // A dot stands for each character, and nobody can copy them.
  // Asked for every typed character: see EditedText::Rules.
  char32_t (*validate)(const std::string& text, int index, char32_t character) = nullptr;

  Event<const std::string&> onChanged;  // also when code sets the text
  Event<const std::string&> onSubmit;   // Return was pressed.
  Event<const std::string&> onEndEdit;  // The keys belong to others again, for whatever reason.

  const std::string& Text() const { return text.Value(); }
  // Without `tell` nobody hears of the change.
  void SetText(const std::string& to, bool tell = true);
  void Focus();
  void Unfocus();
  bool Focused() const { return focusedField.Get() == this; }
  // The field that has the keys now, or none.
  static InputField* Current() { return focusedField; }

  void OnEnable() override { Show(); }
  void OnDisable() override { Unfocus(); }
  void Update() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerClick(PointerEvent&) override {}  // so that it catches touches
  void OnPotentialDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;

 private:
  void ReadKeys();
  void ReadCommands();
  void ReadMoves(bool isShiftHeld);
  void Insert(const std::string& typed);
  void Erase(EditedText::eSide side);
  void MoveCaret(size_t to, EditedText::eSelection selection);
  // The place in the text that lies under a finger.
  size_t PlaceUnder(PointerEvent& event) const;
  // What is seen of a part of the text: the part itself, or dots.
  std::string Shown(const std::string& part) const;

  // ---- What is seen
  void ShowCaret();
  Rect PixelsOfField() const;
  void MakeMarks();
  Image* MakeMark(const char* name, Object* frame, float width, float alpha);
  void Show();
  void KeepCaretInSight(float caretX);
  void ShowMarks(Vec2 caretPlace, Vec2 selectionPlace);

  static inline Ref<InputField> focusedField;
  EditedText text;
  float shift = 0;            // how far the label has moved to the left, in units
  double blinkStart = 0;      // by Clock::RealTime
  Ref<Image> caretMark, selectionMark;
};

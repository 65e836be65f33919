// RecordBox.h: a box for one value of the level: a number, a switch or a choice. The inherited `place` says which value it is.
// The level takes on what the designer types with each letter. Text that is no such value turns red, and leaves the level as it
// was.
#pragma once
#include "tools/editor/RecordView.h"

class Dropdown;
class InputField;
class Toggle;

class RecordBox : public RecordView {
  FIELDS(RecordBox)
  // A box has one of these: for numbers and texts, for booleans, or for enumerations.
  Ref<InputField> input;
  Ref<Toggle> toggle;
  Ref<Dropdown> dropdown;
  Event<> onTyped;  // The designer has typed or chosen another value, and the level has it.

  void Awake() override;

 protected:
  void Show() override;

 private:
  void OnTyped(const std::string& text);
  void OnSwitched(bool on);
  void OnChosen(int option);
  void OnEndEdit();
  bool hasStep = false;  // A step for Undo was kept before the first letter. All that is typed in one go is one step.
};

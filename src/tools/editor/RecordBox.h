// RecordBox.h: one number, switch or choice of the level. `place` says which; a typed value counts at once, and one that does
// not fit leaves the record as it was.
#pragma once
#include "tools/editor/RecordView.h"

class Dropdown;
class InputField;
class Toggle;

class RecordBox : public RecordView {
  FIELDS(RecordBox)
  Ref<InputField> input;   // for numbers
  Ref<Toggle> toggle;      // for what is or is not
  Ref<Dropdown> dropdown;  // for enumerations
  Event<> onTyped;

  void Awake() override;

 protected:
  void Show() override;

 private:
  void OnTyped(const std::string& text);
  void OnSwitched(bool on);
  void OnChosen(int option);
  void OnEndEdit();
  bool isKept = false;  // the record from before the first letter
};

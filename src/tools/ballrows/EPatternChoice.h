// EPatternChoice.h: a box in which the designer chooses a pattern for a path of the level.
#pragma once
#include "tools/editor/RecordView.h"

class Dropdown;

class EPatternChoice : public RecordView {
  FIELDS(EPatternChoice)
  Ref<Dropdown> dropdown;
  void Awake() override;

 protected:
  void Show() override;

 private:
  void OnChosen(int option);
  std::vector<int> ids;  // The patterns' numbers, in the order of the options.
};

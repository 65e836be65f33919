// ShotsLeft.h: "2 shots left", on offers to push the chain back: whoever pays for that should know. Where shots are many or aren't
// counted it hides itself.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Label;

class ShotsLeft : public BaseUIComp {
  FIELDS(ShotsLeft)
  Ref<Label> text;

  void UpdateUI();
};

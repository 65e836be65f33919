// ShotsLeft.h: a text such as "2 shots left". Offers to push the chain back have it, since a player who pays for that should
// know. It is hidden if there are more than ten shots, or no limit.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Label;

class ShotsLeft : public BaseUIComp {
  FIELDS(ShotsLeft)
  Ref<Label> text;

  void UpdateUI();
};

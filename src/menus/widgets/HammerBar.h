// HammerBar.h: shows how many building hammers the player has.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Label;

class HammerBar : public BaseUIComp {
  FIELDS(HammerBar)
  Ref<Label> textHammer;
  void UpdateText();
  void OnEnable() override;
};

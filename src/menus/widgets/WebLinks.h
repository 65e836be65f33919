// WebLinks.h: the row that leads to the makers' terms and privacy page. What has no address yet isn't there.
#pragma once
#include "framework/ui/BaseUIComp.h"

class BaseButton;

class WebLinks : public BaseUIComp {
  FIELDS(WebLinks)
  Ref<BaseButton> TermButton, PolicyButton;
  static bool HasAny();
  void Awake() override;
};

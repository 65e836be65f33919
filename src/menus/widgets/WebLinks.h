// WebLinks.h: a row with two buttons, which open the web pages with the terms of use and the privacy policy. A page without
// an address has no button.
#pragma once
#include "framework/ui/BaseUIComp.h"

class BaseButton;

class WebLinks : public BaseUIComp {
  FIELDS(WebLinks)
  Ref<BaseButton> TermButton, PolicyButton;
  static bool HasAny();  // Has any of the pages an address?
  void Awake() override;
};

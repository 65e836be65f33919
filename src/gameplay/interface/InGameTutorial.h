// InGameTutorial.h: hints over a running level. It is open all the time and shows itself only when it has something to say.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class InGameTutorial : public BaseUIMenu {
  FIELDS(InGameTutorial)
  static constexpr const char* identifier = "InGameTutorial";

  // Keys are for what lies below it.
  void HandleSafeChoice() override;
  void HandleNextChoice() override;
  void HandleOtherKeys() override;
};

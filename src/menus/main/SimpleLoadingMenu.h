// SimpleLoadingMenu.h: a rolling ball over everything, while a server is asked. Nothing can be touched meanwhile.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class SimpleLoadingMenu : public BaseUIMenu {
  FIELDS(SimpleLoadingMenu)
  static constexpr const char* identifier = "SimpleLoading";
  static void Show();
  static void Hide();
};

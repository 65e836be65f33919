// MessagePopup.h: shows a text, which is its parameter, a std::string.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Label;

class MessagePopup : public BaseUIMenu {
  FIELDS(MessagePopup)
  static constexpr const char* identifier = "Popup/MessagePopup";
  Ref<Label> dialogText;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
};

// InfoPopup.h: a short explanation, which closes after some seconds or at the next tap.
//
//   InfoPopup::Show(Terms::Get("PackMakerInfo_Name"));
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Label;

class InfoPopup : public BaseUIMenu {
  FIELDS(InfoPopup)
  static constexpr const char* identifier = "Popup/InfoPopup";
  Ref<Label> ContentText;
  Ref<Object> bgRectTf;
  float horizontalPadding = 120, verticalPadding = 100;  // how much larger the panel is than its text
  float widest = 800;                                    // Longer texts get several lines.
  float autoHideTime = 5;                                // seconds

  static void Show(const std::string& text);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // Called by the back key, and by a tap anywhere.

 private:
  Routine CRHide();
};

// InfoPopup.h: a short explanation, which closes at the next tap, or once everybody has read it.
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
  float shortestTime = 5;                                // seconds until it closes; long texts stay longer

  static void Show(const std::string& text);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // Called by the back key, and by a tap anywhere.

 private:
  Routine CRHide();
};

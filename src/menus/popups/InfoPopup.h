// InfoPopup.h: a text that explains something, for a few seconds or until the next tap.
//
//   InfoPopup::Show(Terms::Get("PackMakerInfo_Name"));
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Label;

class InfoPopup : public BaseUIMenu {
  FIELDS(InfoPopup)
  static constexpr const char* identifier = "Popup/InfoPopup";
  Ref<Label> ContentText;
  Ref<Object> bgRectTf;
  float horizontalPadding = 120, verticalPadding = 100, widest = 800;
  float autoHideTime = 5;

  static void Show(const std::string& text);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // also a tap anywhere

 private:
  Routine CRHide();
};

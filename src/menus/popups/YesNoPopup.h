// YesNoPopup.h: a question of any screen.
//
//   YesNoPopup::Show(Terms::Get("LeaveTeam_Name"), Terms::Get("LeaveTeamContent_Name"), false, Do(this, [=] { Leave(); }));
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Label;

class YesNoPopup : public BaseUIMenu {
  FIELDS(YesNoPopup)
  static constexpr const char* identifier = "Popup/YesNoPopup";
  std::vector<Ref<Label>> listTextTitle;
  Ref<Label> textDes;
  Ref<Object> groupGreenRed, groupRedGreen;  // yes is green, or what can't be undone: red

  // Each callback comes when it has closed. The back key does nothing: the answer may matter.
  static void Show(const std::string& title, const std::string& text, bool isGroupGreenRed, Action<> yesCallback = {},
                   Action<> noCallback = {}, Action<> closeCallback = {});

  void Init(const MenuParams& initParams) override;
  void OnYes() { Close(yesCallback); }
  void OnNo() { Close(noCallback); }
  void OnClose() { Close(closeCallback); }

 private:
  void Close(const Action<>& then);
  Action<> yesCallback, noCallback, closeCallback;
};

// YesNoPopup.h: a question of any screen.
//
//   YesNoPopup::Show({.title = Terms::Get("LeaveTeam_Name"), .text = Terms::Get("LeaveTeamContent_Name"),
//                     .yes = "Leave_Name", .no = "Stay_Name", .isYesGreen = false, .onYes = Do(this, [=] { Leave(); })});
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Label;

// Each callback comes when the popup has closed.
struct YesNoQuestion {
  std::string title, text;
  std::string yes = "Yes_Name", no = "No_Name";  // terms: better what happens
  bool isYesGreen = true;  // red: it can't be undone
  Action<> onYes = {}, onNo = {}, onClose = {};
};

// The back key does nothing: the answer may matter.
class YesNoPopup : public BaseUIMenu {
  FIELDS(YesNoPopup)
  static constexpr const char* identifier = "Popup/YesNoPopup";
  std::vector<Ref<Label>> listTextTitle;
  std::vector<Ref<Label>> yesTexts, noTexts;
  Ref<Label> textDes;
  Ref<Object> groupGreenRed, groupRedGreen;  // yes is green, or what can't be undone: red

  static void Show(const YesNoQuestion& question);
  void Init(const MenuParams& initParams) override;
  void OnYes() { Close(yesCallback); }
  void OnNo() { Close(noCallback); }
  void OnClose() { Close(closeCallback); }

 private:
  void Close(const Action<>& then);
  Action<> yesCallback, noCallback, closeCallback;
};

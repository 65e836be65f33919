// YesNoPopup.h: asks the player a question with two answers. Any screen can use it.
//
//   YesNoPopup::Show({.title = Terms::Get("LeaveTeam_Name"), .text = Terms::Get("LeaveTeamContent_Name"),
//                     .yes = "Leave_Name", .no = "Stay_Name", .isYesGreen = false, .onYes = Do(this, [=] { Leave(); })});
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Label;

struct YesNoQuestion {
  std::string title, text;
  std::string yes = "Yes_Name", no = "No_Name";  // terms; best say what the answer does, as "Leave"
  bool isYesGreen = true;                        // false: "yes" is red, because it can't be undone
  Action<> onYes = {}, onNo = {}, onClose = {};  // One of them runs when the popup has closed.
};

// YesNoPopup: the popup. The back key does nothing, so that nobody answers by mistake.
class YesNoPopup : public BaseUIMenu {
  FIELDS(YesNoPopup)
  static constexpr const char* identifier = "Popup/YesNoPopup";
  std::vector<Ref<Label>> listTextTitle;
  std::vector<Ref<Label>> yesTexts, noTexts;
  Ref<Label> textDes;
  Ref<Object> groupGreenRed, groupRedGreen;  // the buttons, with a green "yes" or with a red one

  static void Show(const YesNoQuestion& question);
  void Init(const MenuParams& initParams) override;
  void OnYes() { Close(yesCallback); }
  void OnNo() { Close(noCallback); }
  void OnClose() { Close(closeCallback); }

 private:
  // The places of the parameters with which the popup is opened.
  enum : size_t { TITLE, TEXT, IS_YES_GREEN, ON_YES, ON_NO, ON_CLOSE, YES, NO };
  void Close(const Action<>& then);
  Action<> yesCallback, noCallback, closeCallback;
};

// SystemDialog.h: a plain dialog with one or two answers. CanvasManager::OpenSystemPopupInfo and OpenSystemPopupConfirm open
// it.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Button;
class Label;

class SystemDialog : public BaseUIMenu {
  FIELDS(SystemDialog)
  static constexpr const char* identifier = "SystemDialog";
  Ref<Label> title, message;
  Ref<Button> yesButton, noButton;

  // The parameters are the title and the message, and then either the text of one button and an Action<>, or the texts of
  // "yes" and "no" and an Action<bool>.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { Answer(false); }
  void OnTapYes() { Answer(true); }
  void OnTapNo() { Answer(false); }

 private:
  void Answer(bool yes);
  Action<> dismissed;     // for one button
  Action<bool> answered;  // for two buttons
};

// SystemDialog.h: the plain question of CanvasManager::OpenSystemPopupInfo and OpenSystemPopupConfirm.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Button;
class Label;

class SystemDialog : public BaseUIMenu {
  FIELDS(SystemDialog)
  static constexpr const char* identifier = "SystemDialog";
  Ref<Label> title, message;
  Ref<Button> yesButton, noButton;

  // Title, message and one text with an Action<>, or two texts with an Action<bool>.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { Answer(false); }
  void OnTapYes() { Answer(true); }
  void OnTapNo() { Answer(false); }

 private:
  void Answer(bool yes);
  Action<> dismissed;
  Action<bool> answered;
};

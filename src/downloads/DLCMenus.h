// DLCMenus.h: asks the player before a large download (DownloadContentPopup), and shows
// how far a download has come (DLCDownloadMenu).
#pragma once
#include "framework/menus/BaseUIMenu.h"

class BaseButton;
class Label;

class DLCDownloadMenu : public BaseUIMenu {
  FIELDS(DLCDownloadMenu)
  static constexpr const char* identifier = "Popup/DLCDownloadMenu";
  Ref<Label> textProgress;

  void Init(const MenuParams& initParams) override;
  void SetProgress(float part);
  // From 0 to 1. If the menu isn't open, this does nothing. The text never goes back: DLCManager begins at 0 again with each
  // page of an atlas.
  static void ShowProgress(float part);

 private:
  float farthest = 0;  // what the text says
};

class DownloadContentPopup : public BaseUIMenu {
  FIELDS(DownloadContentPopup)
  static constexpr const char* identifier = "Popup/DownloadContentPopup";
  struct Question {
    std::string size;  // "12.5 MB"
    Action<> onConfirm = {};
  };
  Ref<BaseButton> btnClose, btnYes, btnNo;
  Ref<Label> textDescription;

  static void Show(const Question& question);
  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnCloseButtonClick(); }
  void OnCloseButtonClick();

 private:
  void OnConfirm();
  Action<> callbackDownLoad;
};

// DeleteDataPopup.h: deletes everything that the game knows of the player, on this device and on the servers. The player
// agrees twice: first to what goes, then by typing a word.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class BaseButton;
class InputField;
class Label;
class Toggle;

class DeleteDataPopup : public BaseUIMenu {
  FIELDS(DeleteDataPopup)
  static constexpr const char* identifier = "Popup/DeleteDataPopup";
  static constexpr const char* INPUT_CONFIRM = "CONFIRM";  // the word that the player types
  // ---- What goes
  Ref<Object> BoardAgree;
  Ref<BaseButton> ButtonCloseAgree;
  Ref<Toggle> ToggleAccount, TogglePurchase;
  Ref<BaseButton> ButtonAgreeOn;
  Ref<Label> textAccount, textPurchase, textElsewhere;
  // ---- The word, and the end
  Ref<Object> BoardConfirm, GroupInput, GroupFinish;
  Ref<Label> textConfirm, textFinish;
  Ref<InputField> InputConfirm;
  Ref<BaseButton> ButtonOkOn, ButtonQuitGame;

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  static bool TellIfServerIsMissed();
  void ShowWhatGoes();
  void ShowConfirmation();
  void Reset();
  void CheckButtonAgree();
  void CheckInputConfirm();
  Task<> DeleteData();
  static void DeleteOnDevice();
  bool isGuest = false;  // The player was a guest when the window said what goes.
};

// DeleteDataPopup.h: deletes everything that the game knows of the player, on this device and on the servers, after the player has agreed twice.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class InputField;
class Label;
class Toggle;

class DeleteDataPopup : public BaseUIMenu {
  FIELDS(DeleteDataPopup)
  static constexpr const char* identifier = "Popup/DeleteDataPopup";
  static constexpr const char* INPUT_CONFIRM = "CONFIRM";  // to be typed
  Ref<Object> BoardAgree;
  Ref<BaseButton> ButtonCloseAgree;
  Ref<Toggle> ToggleAccount, TogglePurchase;
  Ref<BaseButton> ButtonAgreeOn;
  Ref<Object> BoardConfirm, GroupInput, GroupFinish;
  Ref<Label> textAccount, textPurchase, textElsewhere, textFinish, textConfirm;
  Ref<InputField> InputConfirm;
  Ref<BaseButton> ButtonOkOn, ButtonQuitGame;

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  void SayWhatGoes();
  void ShowBoards(bool agree);
  void CheckButtonAgree();
  void CheckInputConfirm();
  Task<> DeleteData();
  bool isGuest = false;  // when the window told the player what goes
};

// DeleteDataPopup.h: deletes all that the game knows of the player, here and on the servers, once he has agreed twice.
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
  Ref<Label> textAccount, textPurchase, textOtherAccount, textFinish, textConfirm;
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
  bool isGuest = false;  // as he has read it
};

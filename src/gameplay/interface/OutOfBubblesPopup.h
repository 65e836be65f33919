// OutOfBubblesPopup.h: sells going on in a level. Whoever opens it says what follows:
//
//   BaseMenu::Show(OutOfBubblesPopup::identifier, {OutOfBubblesPopup::ELocation::LOSE, onBought, onQuit});
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Label;

class OutOfBubblesPopup : public BaseUIMenu {
  FIELDS(OutOfBubblesPopup)
  static constexpr const char* identifier = "Popup/OutOfBubblesPopup";
  static constexpr int COIN_COST = 1500;
  enum class ELocation : int { LOSE, ADD_MOVES };
  Ref<Label> textInfoBonus, textPrice;
  Ref<Object> itemReward, GroupContent, ButtonAds;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnButtonPlayOnClicked();
  void OnButtonAdsClicked();

 private:
  void GoOn();
  bool hasWarning = false;  // something would be lost, and the player has not been told yet
  Action<> buyCallback, quitCallback;
};

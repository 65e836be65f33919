// GameoverPopup.h: the popup after a lost level. It says what was missing. The player can choose powers and try again, or
// leave.
#pragma once
#include "framework/menus/MenuAgain.h"
#include "levelscreens/start/LevelPopup.h"

class BoosterPrePlayRow;
class EventCollectInfoUI;
class Label;

class GameoverPopup : public LevelPopup, public IInitAgain {
  FIELDS(GameoverPopup)
  static constexpr const char* identifier = "Popup/GameoverPopup";
  Ref<Label> titleText, levelContentText;
  Ref<EventCollectInfoUI> collectInfo;  // what the player has lost for events. Hidden if another popup has just said it.
  Ref<BoosterPrePlayRow> powers;
  float height = 0;  // of the popup without the two rows above

  void Init(const MenuParams& initParams) override;
  void InitAgain() override;  // The player comes back from a detour, such as the shop.
  void HandleSafeChoice() override { OnButtonQuitClick(); }

  void OnButtonRetryClick();
  void OnButtonWatchAdsClick();
  void OnButtonQuitClick();

 private:
  static bool CanOfferVideo();
  void FitHeight();
};

// GameoverPopup.h: the level is lost: what was missing, powers for another try, and the way to leave.
#pragma once
#include "framework/ui/MenuAgain.h"
#include "gameplay/interface/LevelPopup.h"

class BoosterPrePlayRow;
class EventCollectInfoUI;
class Label;

class GameoverPopup : public LevelPopup, public IInitAgain {
  FIELDS(GameoverPopup)
  static constexpr const char* identifier = "Popup/GameoverPopup";
  Ref<Label> titleText, levelContentText;
  Ref<EventCollectInfoUI> collectInfo;  // what is lost, unless he has been told before
  Ref<BoosterPrePlayRow> powers;
  float height = 0;  // without powers and what is lost

  void Init(const MenuParams& initParams) override;
  void InitAgain() override { ShowPowers(false); }
  void HandleSafeChoice() override { OnButtonQuitClick(); }

  void OnButtonRetryClick();
  void OnButtonWatchAdsClick();
  void OnButtonQuitClick();

 private:
  void ShowPowers(bool isNewUpdate);
};

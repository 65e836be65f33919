// OutOfMovePopup.h: one more chance in a level that is about to be lost: the chains are pushed back from the hole, or there
// are five more shots.
#pragma once
#include "framework/ui/BaseMenu.h"

class Button;
class EventCollectInfoUI;
class Image;
class Label;
class ShotsLeft;

class OutOfMovePopup : public BaseUIMenu {
  FIELDS(OutOfMovePopup)
  static constexpr int COIN_COST = 900;
  static constexpr int MORE_SHOTS = 5;
  static constexpr const char* identifier = "Popup/OutOfMovePopup";
  Ref<Label> titleText, costText, coinText;
  Ref<Label> nearText;       // how little was missing
  Ref<ShotsLeft> shotsLeft;  // of the revival
  Ref<Button> closeButton, replayButton;
  Ref<Image> beastBack, beastFront;  // whom the chain has nearly fed
  Ref<Object> groupConentOutOfShotObject, groupConentReviveObject;
  Ref<EventCollectInfoUI> eventCollectInfo;  // what is lost without it
  float height = 0;                          // without these
  bool showOutOfShot = false;  // it offers shots, else a revival

  static void Show(bool outOfShots) { BaseMenu::Show(identifier, {outOfShots}); }
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void HandleSafeChoice() override { OnCloseButtonClicked(); }

  void OnReplayButtonClicked();
  void OnReplayByAdsButtonClicked();
  void OnCloseButtonClicked();

 private:
  void ShowBeast();
  void ShowStakes();
  float ShowHowNear();
  Task<> ContinuePlay(int coins);
};

// OutOfMovePopup.h: offers one more chance in a level that is about to be lost. If the player has no shots left, it sells
// five more. If a chain has reached its hole, it sells a revival: the chains roll back.
#pragma once
#include "framework/menus/BaseMenu.h"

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
  Ref<Label> nearText;  // how little was missing
  Ref<ShotsLeft> shotsLeft;  // for a revival
  Ref<Button> closeButton, replayButton;  // `replayButton` buys the chance.
  Ref<Image> beastBack, beastFront;  // a picture of the hole in this level
  Ref<Object> groupConentOutOfShotObject, groupConentReviveObject;  // the content for shots, and for a revival
  Ref<EventCollectInfoUI> eventCollectInfo;  // what the player would lose for events
  float height = 0;  // of the popup without that, and without `nearText`
  bool showOutOfShot = false;  // The popup sells shots. Otherwise it sells a revival.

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
  float ShowHowNear();  // returns how much height it needs
  Task<> ContinuePlay(int coins);  // The player has paid so many coins, or 0 for a video.
};

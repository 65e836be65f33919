// OutOfBubblesPopup.h: sells the player a chance to go on in a level: five more shots, and dynamite with them. The code that
// opens the popup says what follows:
//
//   OutOfBubblesPopup::Show({.onBought = Do(this, [this] { GoOn(); }), .onQuit = Do(this, [this] { Lose(); })});
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "framework/menus/MenuAgain.h"

class EventCollectInfoUI;
class Label;

class OutOfBubblesPopup : public BaseUIMenu, public IInitAgain {
  FIELDS(OutOfBubblesPopup)
  static constexpr const char* identifier = "Popup/OutOfBubblesPopup";
  static constexpr int COIN_COST = 1500;
  enum class ELocation : int {
    LOSE,  // The level is lost otherwise.
    ADD_MOVES,  // The player wants more shots.
  };
  struct Sale {
    ELocation location = ELocation::LOSE;
    Action<> onBought = {}, onQuit = {};  // One of them is called when the popup has closed.
  };
  Ref<Label> textInfoBonus, textPrice;
  Ref<Object> itemReward;  // the dynamite
  Ref<Object> GroupContent, ButtonAds;
  Ref<EventCollectInfoUI> eventCollectInfo;  // what the player would lose for events
  float height = 0;  // of the popup without that

  static void Show(const Sale& sale);
  void Init(const MenuParams& initParams) override;
  void InitAgain() override;
  void HandleSafeChoice() override;
  void OnButtonPlayOnClicked();
  void OnButtonAdsClicked();

 private:
  Task<> GoOn();  // The player has paid.
  Action<> buyCallback, quitCallback;
};

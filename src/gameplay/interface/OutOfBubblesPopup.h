// OutOfBubblesPopup.h: sells going on in a level. Whoever opens it says what follows:
//
//   OutOfBubblesPopup::Show({.onBought = Do(this, [this] { GoOn(); }), .onQuit = Do(this, [this] { Lose(); })});
#pragma once
#include "framework/ui/BaseUIMenu.h"
#include "framework/ui/MenuAgain.h"

class EventCollectInfoUI;
class Label;

class OutOfBubblesPopup : public BaseUIMenu, public IInitAgain {
  FIELDS(OutOfBubblesPopup)
  static constexpr const char* identifier = "Popup/OutOfBubblesPopup";
  static constexpr int COIN_COST = 1500;
  enum class ELocation : int { LOSE, ADD_MOVES };
  struct Sale {
    ELocation location = ELocation::LOSE;
    Action<> onBought = {}, onQuit = {};
  };
  Ref<Label> textInfoBonus, textPrice;
  Ref<Object> itemReward, GroupContent, ButtonAds;
  Ref<EventCollectInfoUI> eventCollectInfo;  // what is lost without it
  float height = 0;                      // without that

  static void Show(const Sale& sale);
  void Init(const MenuParams& initParams) override;
  void InitAgain() override;
  void HandleSafeChoice() override;
  void OnButtonPlayOnClicked();
  void OnButtonAdsClicked();

 private:
  Task<> GoOn();
  Action<> buyCallback, quitCallback;
};

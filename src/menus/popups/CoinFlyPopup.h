// CoinFlyPopup.h: coins on their way to a counter. The player has them already: whoever gave them held them back from the
// counter (CoinsOnTheWay.h) and lets them go with the first one that lands.
//
//   CoinFlyPopup::Show({.StartPos = chest->Position(), .OnFirstCoin = …, .OnComplete = …});
#pragma once
#include "menus/popups/FlyPopup.h"

class Animator;
class CoinBar;

struct CoinFlyAction {
  Vec3 StartPos;
  Ref<CoinBar> TargetCoinBar;  // none: that of the main menu, or else the popup's own
  int ValCoinFly = 8;
  bool IsHalfCurve = false;    // all swing to the right
  Action<> OnFirstCoin = {}, OnComplete = {};
  bool isForceDisableBg = false;
  bool isOwnCoinBar = false;   // the main menu's is covered
};

class CoinFlyPopup : public FlyPopup {
  FIELDS(CoinFlyPopup)
  static constexpr const char* identifier = "Popup/CoinFlyPopup";
  Ref<Animator> coinAnim;  // of its own bar: "Coin Off", "Coin On", "Coin Gone"
  Ref<CoinBar> coinBar;

  static void Show(const CoinFlyAction& coins);
  static void HideAndForceStopAnimFly();
  void Awake() override;
  void OnEnable() override;

 protected:
  void FlyCoins(const CoinFlyAction& coins);

 private:
  Routine CRLeaveOwnBar(FlightRef flight);
  Vec2 ownPlace;
  int flightsToOwnBar = 0;
};

// CoinFlyPopup.h: coins fly to a counter. The player owns them already, but the counter leaves them out until the first one
// lands (CoinsOnTheWay.h).
//
//   CoinFlyPopup::Show({.StartPos = chest->Position(), .OnFirstCoin = …, .OnComplete = …});
#pragma once
#include "menus/rewards/FlyPopup.h"

class Animator;
class CoinBar;

struct CoinFlyAction {
  Vec3 StartPos;  // in the world
  // If it is empty, the coins fly to the counter of the main menu, or to the popup's own where that one isn't seen.
  Ref<CoinBar> TargetCoinBar;
  int ValCoinFly = 8;                          // how many coins are seen
  bool IsHalfCurve = false;                    // All coins swing to the right, instead of to both sides.
  Action<> OnFirstCoin = {}, OnComplete = {};  // run when the first coin lands, and when all is over
  bool isForceDisableBg = false;
  bool isOwnCoinBar = false;  // Takes the popup's own counter, because something covers that of the main menu.
};

class CoinFlyPopup : public FlyPopup {
  FIELDS(CoinFlyPopup)
  static constexpr const char* identifier = "Popup/CoinFlyPopup";
  Ref<CoinBar> coinBar;    // the popup's own counter
  Ref<Animator> coinAnim;  // of that counter; has the states "Coin Off", "Coin On" and "Coin Gone"

  static void Show(const CoinFlyAction& coins);
  static void HideAndForceStopAnimFly();
  void Awake() override;
  void OnEnable() override;

 protected:
  void FlyCoins(const CoinFlyAction& coins);

 private:
  struct Counter {
    Ref<CoinBar> bar;
    Ref<CoinBar> covered = {};  // The popup's own counter takes the place of this one, which lies under the dim background.
  };
  Counter CounterFor(const CoinFlyAction& coins) const;
  void ShowOwnBar(const Ref<CoinBar>& covered);
  Routine CRLeaveOwnBar(FlightRef flight);
  Vec2 ownPlace;            // where the popup's own counter stands in the layout
  int flightsToOwnBar = 0;  // how many flights haven't ended yet
};

// LateTaps.h: beside a button that costs something or leads away, or on a whole popup of that kind. It may appear under a finger
// that is still shooting, or where "Claim" has just stood: for a moment nothing below it reacts, and longer for who taps on, as he
// has not looked yet. So nobody pays without having read.
//
//   <Button name="btnPlayPaid" use="Parts/GreenButton" with="LateTaps" click="OnPlay"/>
//
// Parts/AdsButton, CoinButton and PriceButton have it. Who has to see something, but not to read a price, waits less: most="1.2".
// Where one shoots on while the level is being lost, isForShooters says so: the button is pale, too, until he has rested a second.
#pragma once
#include "engine/scene/Component.h"

class LateTaps : public Component {
  FIELDS(LateTaps)
  bool isForShooters = false;
  float most = 0;  // seconds, however often he taps; none says as usual
  void OnEnable() override { Catch(); }
  void OnDisable() override { React(true); }
  void Update() override;
  void Catch();  // also when something else is sold in the same place

 private:
  void React(bool reacts);
  float passed = 0, end = 0;  // seconds
};

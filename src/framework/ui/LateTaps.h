// LateTaps.h: beside a button that costs something, or on a whole popup that does. It may appear under a finger that is still
// shooting, or where "Claim" has just stood: for a moment nothing below it reacts, so nobody pays without having read.
//
//   <Button name="btnPlayPaid" use="Parts/GreenButton" with="LateTaps" click="OnPlay"/>
//
// Parts/AdsButton, CoinButton and PriceButton have it.
#pragma once
#include "engine/scene/Component.h"

class LateTaps : public Component {
  FIELDS(LateTaps)
  void OnEnable() override { Catch(); }
  void OnDisable() override { React(); }
  void Catch();  // also when something else is sold in the same place

 private:
  void React(bool reacts = true);
};

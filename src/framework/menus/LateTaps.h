// LateTaps.h: keeps the player from tapping on a button before reading it. Put it on a button that costs something or leads
// away, or on a whole popup of such buttons. The button may appear under a finger that is still shooting, or where "Claim"
// has just stood. So for a moment it doesn't react, and for longer if the player taps on meanwhile.
//
//   <Button name="btnPlayPaid" use="Parts/GreenButton" with="LateTaps" click="OnPlay"/>
//
// Parts/AdsButton, CoinButton and PriceButton have it already. Where the player only has to see something, and not to read a
// price, the wait can be shorter: most="1.2". Popups that open while the player still shoots, because the level is being
// lost, set isForShooters: then the button is pale, too, and waits until the player has rested for a second.
#pragma once
#include "engine/scene/Component.h"

class LateTaps : public Component {
  FIELDS(LateTaps)
  bool isForShooters = false;
  float most = 0;  // the longest wait in seconds, however often the player taps; 0: the usual one
  void OnEnable() override { Catch(); }
  void OnDisable() override { React(true); }
  void Update() override;
  // Begins the wait. Call it when the button sells something else from now on.
  void Catch();

 private:
  void React(bool reacts);
  float passed = 0, end = 0;  // how long the wait has lasted, and how long it will last, in seconds
};

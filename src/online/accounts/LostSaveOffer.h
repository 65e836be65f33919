// LostSaveOffer.h: when a damaged file has cost the player the progress on this device, this offers to sign in and get the
// account's copy. The player is asked at home, in each run until the player has signed in or declined.
#pragma once
#include "engine/scene/Component.h"

class LostSaveOffer : public Component {
  FIELDS(LostSaveOffer)
  void Start() override;

 private:
  Routine CROfferCopy();
};

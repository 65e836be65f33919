// OfferHardLevelManager.h: a pack of helpers, offered before a hard level.
#pragma once
#include "liveops/BaseDynamicEvent.h"

class OfferHardLevelManager : public BaseDynamicEvent {
  FIELDS(OfferHardLevelManager)
  bool hasBuyInBoardOfPreplayPopup = false;  // for this level
};

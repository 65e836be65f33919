// WeekendPackMain.h: two ways to the weekend's pack: its button at home, and its tag above the popups of levels.
#pragma once
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/eventbase/HashTags.h"

class WeekendPackMain : public ButtonMainBase {
  FIELDS(WeekendPackMain)
  eDynamicEventType eventType() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};

class HashTagsOfferWeekendPack : public HashTagsBase {
  FIELDS(HashTagsOfferWeekendPack)
  eDynamicEventType eventType() const override;
  void Open() override;
};

// StarterPackMain.h: two ways to the starter pack: its button at home, and its tag above the popups of levels.
#pragma once
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/eventbase/HashTags.h"

class StarterPackMain : public ButtonMainBase {
  FIELDS(StarterPackMain)
  eDynamicEventType eventType() const override;
  bool CanShow() const override;
  void OnButtonClicked() override;
};

class HashTagsOfferStarterPack : public HashTagsBase {
  FIELDS(HashTagsOfferStarterPack)
  eDynamicEventType eventType() const override;
  bool CanShow() const override;
  void Open() override;
};

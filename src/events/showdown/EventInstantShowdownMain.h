// EventInstantShowdownMain.h: the two ways into the lobby of EventInstantShowdownManager: a button on the home, and a tag
// above the popups that open before and after a level.
#pragma once
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/eventbase/HashTags.h"

class Image;

class EventInstantShowdownMain : public ButtonMainBase {
  FIELDS(EventInstantShowdownMain)
  eDynamicEventType eventType() const override;
  Ref<Image> battle;  // While a timed battle runs: the booster that counts in it.
  void OnButtonClicked() override;
  void UpdateUI() override;
  void OnEnable() override;
};

class HashTagsEventInstantShowdown : public HashTagsBase {
  FIELDS(HashTagsEventInstantShowdown)
  eDynamicEventType eventType() const override;
  void UpdateUI() override;
  void Open() override;
  void OnEnable() override;
};

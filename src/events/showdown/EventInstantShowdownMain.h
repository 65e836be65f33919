// EventInstantShowdownMain.h: ways to the duels: their button on the home, and the tag above the popups of a level.
#pragma once
#include "menus/widgets/ButtonMainBase.h"
#include "menus/widgets/HashTags.h"

class Image;

class EventInstantShowdownMain : public ButtonMainBase {
  FIELDS(EventInstantShowdownMain)
  eDynamicEventType eventType() const override;
  Ref<Image> battle;  // a timed battle runs: its booster, and its time on the plate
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

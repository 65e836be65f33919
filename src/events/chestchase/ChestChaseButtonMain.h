// ChestChaseButtonMain.h: the two ways to the chest chase: its button on the home, and a tag above the card of a level. Both
// show the remaining time of the hunt.
#pragma once
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/eventbase/HashTags.h"

class ChestChaseButtonMain : public ButtonMainBase {
  FIELDS(ChestChaseButtonMain)
  eDynamicEventType eventType() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
  void Awake() override;

 private:
  void OnStateChanged();
};

class HashTagsChestChase : public HashTagsBase {
  FIELDS(HashTagsChestChase)
  eDynamicEventType eventType() const override;
  bool SaysFinished() const override { return true; }
  void Open() override;
  void UpdateUI() override;
};

// ChestChaseButtonMain.h: the chase on the home and above the card of a level, with the time of the hunt.
#pragma once
#include "menus/widgets/ButtonMainBase.h"
#include "menus/widgets/HashTags.h"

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

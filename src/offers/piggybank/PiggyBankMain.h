// PiggyBankMain.h: what leads to the piggy bank: its button on the home, into which new coins fly, and its tag above the popups of levels.
#pragma once
#include "menus/widgets/EventMain.h"
#include "menus/widgets/HashTags.h"

class PiggyBankMain : public EventMain {
  FIELDS(PiggyBankMain)
  eDynamicEventType eventType() const override { return eDynamicEventType::PiggyBank; }
  bool CanShow() const override;
  void OnButtonClicked() override;
  int Gained() const override;
  void OnShown() override;
  void Awake() override;

 private:
  int lastAmount = 0;
};

class HashTagsPiggyBank : public HashTagsBase {
  FIELDS(HashTagsPiggyBank)
  eDynamicEventType eventType() const override { return eDynamicEventType::PiggyBank; }
  bool CanShow() const override;
  void Open() override;
};

// PiggyBankMain.h: two ways to the piggy bank's popup: the button at home, into which new coins fly, and the tag above the
// popups of levels.
#pragma once
#include "menus/eventbase/EventMain.h"
#include "menus/eventbase/HashTags.h"

class MainFeatureProgress;

class PiggyBankMain : public EventMain {
  FIELDS(PiggyBankMain)
  Ref<Label> AmountPiggyText;
  Ref<MainFeatureProgress> progress;
  Ref<Object> Icon, IconFull;

  eDynamicEventType eventType() const override;
  bool CanShow() const override;
  void OnButtonClicked() override;
  int Gained() const override;
  void ShowProgress(eGain gain) override;
  void OnShown() override;
  void UpdateUI() override;
  void Awake() override;

 private:
  int lastAmount = 0;  // The coins that the button has shown last.
};

class HashTagsPiggyBank : public HashTagsBase {
  FIELDS(HashTagsPiggyBank)
  Ref<Label> AmountPiggyText;
  Ref<MainFeatureProgress> Progress;
  Ref<Object> Icon, IconFull;
  eDynamicEventType eventType() const override;
  bool CanShow() const override;
  void Open() override;
  void UpdateUI() override;
  void ShowClock() override;
};

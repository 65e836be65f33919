// ChestButtonMain.h: two chests at home. One fills with won levels, the other one with stars. After a level its gain flies
// into them, and a full chest opens by itself when the player comes home.
#pragma once
#include "menus/widgets/EventMain.h"

class MainFeatureProgress;
struct ChestDataSave;

class ChestButtonMain : public EventMain {
  FIELDS(ChestButtonMain)
  bool IsLevelChest = true;  // Otherwise this is the chest for stars.
  Ref<MainFeatureProgress> progress;
  Ref<Label> textProgress;
  Ref<Object> readyRays, readyMark;  // seen if the chest is full

  bool IsFull() const;  // It can be opened.
  float CurrentPercent() const;  // how full it is, from 0 to 1
  void ShowReward();  // gives the player what is in it, shows that, and begins to fill the next chest

  bool CanShow() const override;
  bool IsUrgent() const override { return true; }  // Each level adds something to it.
  int Gained() const override;  // since the player has seen it last
  void OnShown() override;
  void ShowProgress(bool withGained, bool tweened) override;
  void OnButtonClicked() override;
  void Awake() override;

 private:
  const ChestDataSave& Record() const;
  float PercentOf(int value) const;
  void OnSyncDataFromCloud();
  // ---- Its step at home: see Home::SetStep. There is a set of these functions for each of the two chests.
  static ChestButtonMain* FullOne(eButtonMainType type);  // null if that chest isn't full
  template <eButtonMainType TYPE>
  static int PriorityOf();
  template <eButtonMainType TYPE>
  static Routine CROpen();
  template <eButtonMainType TYPE>
  static void Open();

  int lastChestValue = -1;  // levels or stars in it when the player has seen it last
};

// ChestButtonMain.h: the chests that fill on the home: one with won levels, one with stars. What a level has brought flies into
// them; full ones are opened as the player comes home.
#pragma once
#include "menus/widgets/EventMain.h"

class MainFeatureProgress;
struct ChestDataSave;

class ChestButtonMain : public EventMain {
  FIELDS(ChestButtonMain)
  bool IsLevelChest = true;  // else that of stars
  Ref<MainFeatureProgress> progress;
  Ref<Label> textProgress;
  Ref<Object> readyRays, readyMark;  // call the player to a full one

  bool IsFull() const;
  float CurrentPercent() const;
  // Gives what is in it, and begins the next one.
  void ShowReward();

  bool CanShow() const override;
  bool IsUrgent() const override { return true; }  // each level brings something
  int Gained() const override;
  void OnShown() override;
  void ShowProgress(bool withGained, bool tweened) override;
  void OnButtonClicked() override;
  void Awake() override;

 private:
  const ChestDataSave& Record() const;
  float PercentOf(int value) const;
  void OnSyncDataFromCloud();
  static ChestButtonMain* FullOne(eButtonMainType type);
  template <eButtonMainType TYPE>
  static int PriorityOf();
  template <eButtonMainType TYPE>
  static Routine CROpen();
  template <eButtonMainType TYPE>
  static void Open();

  int lastChestValue = -1;  // as the player has seen it
};

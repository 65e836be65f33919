// ChestButtonMain.h: the buttons of the two chests at home (HomeChest.h). After a level its gain flies into them, and a full
// chest opens by itself when the player comes home.
#pragma once
#include "menus/eventbase/EventMain.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/HomeChest.h"

class MainFeatureProgress;

class ChestButtonMain : public EventMain {
  FIELDS(ChestButtonMain)
  bool IsLevelChest = true;  // Otherwise this is the chest for stars.
  Ref<MainFeatureProgress> progress;
  Ref<Label> textProgress;
  Ref<Object> readyRays, readyMark;  // seen if the chest is full

  void ShowReward();  // opens the chest, and shows what was in it

  bool CanShow() const override;
  bool IsUrgent() const override { return true; }  // Each level adds something to it.
  int Gained() const override;  // since the player has seen it last
  void OnShown() override;
  void ShowProgress(eGain gain) override;
  void OnButtonClicked() override;
  void Awake() override;

 private:
  eHomeChest Kind() const { return IsLevelChest ? eHomeChest::Levels : eHomeChest::Stars; }
  HomeChest Chest() const { return HomeChest(Kind()); }
  void OnSyncDataFromCloud();
  // ---- The step in which a full chest opens at home: see HomeStep.h
  template <eButtonMainType type>
  static HomeStep StepOf();
  static ChestButtonMain* FullOne(eButtonMainType type);  // null if that chest isn't full
  static int PriorityOf(eButtonMainType type) { return FullOne(type) ? HomeStep::URGENT + 1 : 0; }
  static Routine CROpen(eButtonMainType type);
  static void Open(eButtonMainType type);

  int lastChestValue = -1;  // levels or stars in it when the player has seen it last
};

// ChestButtonMain.h: the chests that fill on the home: one with won levels, one with stars. What a level has brought flies into
// them; full ones are opened as the player comes home.
#pragma once
#include "menus/widgets/ButtonMainBase.h"

class AreaMenuMain_FlyItemHandler;
class MainFeatureProgress;
struct ChestDataSave;

class ChestButtonMain : public ButtonMainBase, public IButtonMainFlyItem {
  FIELDS(ChestButtonMain)
  bool IsLevelChest = true;  // else that of stars
  Ref<MainFeatureProgress> progress;
  Ref<class Label> textProgress, itemFlyAmountText;

  bool IsFull() const { return CurrentPercent() >= 1; }
  float CurrentPercent() const;
  // Gives what is in it, and begins the next one.
  void ShowReward(bool isShowChest);

  bool CanShow() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
  void UpdateUIFlyItem() override;
  void ForceStopAnimFly() override;
  void OnSyncDataFromCloud();
  void Awake() override;

 private:
  const ChestDataSave& Record() const;
  float PercentOf(int value) const;
  Routine CRUpdate();
  void ShowProgress(bool tweened);
  void SetText(int value);
  static Routine CROpen(eButtonMainType type);
  static Routine CROpenLevelChest() { return CROpen(eButtonMainType::LevelChest); }
  static Routine CROpenStarChest() { return CROpen(eButtonMainType::StarChest); }

  Ref<AreaMenuMain_FlyItemHandler> flyItemHandler;
  int lastChestValue = -1;  // as the player has seen it
  RoutineHandle crUpdate;
};

// UndecidedLoss.h: a lost level whose player is offered to go on. It stands in the save for as long: who ends the game instead of
// answering has lost, and the next start books what the game-over card would have. A game that ends in mid-level costs nothing.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "services/analytics/LevelTrackingInfo.h"

class UndecidedLoss : public ManualSingletonMono<UndecidedLoss>, public ISaveData {
  FIELDS(UndecidedLoss)
  struct SaveData {
    FIELDS(SaveData)
    int level = 0;                          // while the offer is open, or paid for and not a shot since; else 0
    std::vector<eDynamicEventType> events;  // for which the level counts. After a start: those that have not heard of the loss yet
    LevelTrackingInfo played;
    int bombs = 0, coins = 0;  // of older games: what PaidHelp keeps now
  } saveData;

  static void Note();  // the offer opens
  static void Forget();  // the loss was told in the usual way: saves what it has cost
  // It was taken, for so many coins. Until they have helped whoever leaves, or whose game ends, has them back, and has lost.
  static void GoOn(int coins);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void RegisterSaveData() override;
  void Awake() override;

 private:
  void Keep(const SaveData& now);
  void OnWentOn();
  void TakeOverOldRecord();
  void OnAvailableChanged(eDynamicEventType type, bool isAvailable);
};

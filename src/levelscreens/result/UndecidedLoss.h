// UndecidedLoss.h: keeps a record of a lost level while the player is asked whether to pay and go on. If the player closes
// the game instead of answering, the level is lost: the next start of the game finds the record, and does what GameoverPopup
// would have done. (If the game is closed in the middle of a level, the player loses nothing.)
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "services/analytics/LevelTrackingInfo.h"

class UndecidedLoss : public ManualSingletonMono<UndecidedLoss>, public ISaveData {
  FIELDS(UndecidedLoss)
  struct SaveData {
    FIELDS(SaveData)
    // The level's number while the player is asked, and after paying until the next shot. Otherwise 0.
    int level = 0;
    // The events for which the level counts. After a start of the game: those that still have to be told of the loss.
    std::vector<eDynamicEventType> events;
    LevelTrackingInfo played;  // for statistics
    int bombs = 0, coins = 0;  // Only games from before 29 December 2026 have written these. PaidHelp keeps them now.
  } saveData;

  static void Note();  // The player is asked.
  static void Forget();  // The level is lost, and the player was told. Saves the game with what that has cost.
  // The player has paid so many coins to go on, and the next shot makes that final. If the level or the game ends before it,
  // the player gets the coins back, and the level is lost.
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

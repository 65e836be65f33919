// EventArcheryArenaManager.h: the archery arena. The player competes on a board with 49 computed players. Each new level that is
// won at the first try scores, and more the longer the row of such wins is. A lost level ends the row, unless the player pays to
// go on in the level, or watches a video at home afterwards.
#pragma once
#include "liveops/boards/BoardEvent.h"

class EventArcheryArenaManager : public DynamicEvent<EventArcheryArenaManager, BoardEvent> {
  FIELDS(EventArcheryArenaManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventArcheryArenaSave";
  static constexpr int BOTS = 49;
  struct SaveData : BoardSaveData {
    FIELDS(SaveData)
  };
  SaveData saveData;

  EventArcheryArenaManager();

  // ---- The row of wins
  int lastGain = 0;                       // The points of the last won level, until they were shown.
  int CachedStreak = 0;                   // The length of the row that the last loss has ended.
  bool ShouldShowPreserveStreak = false;  // The home offers to save that row.
  void OnStreakPreservedSucceed();
  void OnStreakPreservedFailed();

  // ---- The life of the event
  eLevelLoss LostByLeaving() const override;
  LevelStake GetLevelStake(bool isWon) const override;
  void OnLevelWon(bool isFirstTry) override;
  bool CountsOfflineWins() const override { return true; }  // Offline losses count, too.
  void OnLevelLost() override;
  void TakeOver(const SaveData& last);
  void Awake() override;

 private:
  eChestType ChestOfTier(int tier) const override;
};

// EventArcheryArenaManager.h: the archery arena. Each new level won at its first try scores on a board with 49 others, the more
// the longer the row of such wins is. A lost level ends the row, unless the player pays to go on, or watches a video at home.
#pragma once
#include "liveops/BoardEvent.h"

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
  int lastGain = 0;          // of the newest won level, until it was shown
  int CachedStreak = 0;      // the row that the last loss has ended
  bool ShouldShowPreserveStreak = false;
  void OnStreakPreservedSucceed();
  void OnStreakPreservedFailed();

  // ---- The life of the event
  eLevelLoss LostByLeaving() const override;
  LevelStake GetLevelStake(bool isWon) const override;
  void OnLevelWon(bool isFirstTry) override;
  bool CountsOfflineWins() const override { return true; }  // as offline losses do
  void OnLevelLost() override;
  void TakeOver(const SaveData& last);
  void Awake() override;

 private:
  eChestType ChestOfTier(int tier) const override;
};

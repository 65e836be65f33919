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
    // The longest row of wins that a loss has ended since the player was last asked about one. The home offers to save it.
    int endedStreak = 0;
  };
  SaveData saveData;

  EventArcheryArenaManager();

  // ---- The row of wins
  int lastGain = 0;  // The points of the last won level, until they were shown.
  bool CanSaveStreak() const { return saveData.endedStreak > 0; }
  int StreakIfSaved() const { return saveData.winStreak + saveData.endedStreak; }  // The row of wins, once the ended one is saved.
  void OnStreakPreservedSucceed();  // The ended row is added to the present one.
  void OnStreakPreservedFailed();  // The player lets it go.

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

// EventStreakManager.h: newest levels that are won in a row. What they bring, the calendar says: crowns, with which the next level
// begins with powers (StreakManager.h), or more shots for levels that limit them.
#pragma once
#include "liveops/BaseDynamicEvent.h"

class EventStreakManager : public DynamicEvent<EventStreakManager> {
  FIELDS(EventStreakManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventStreakSave";
  static constexpr const char* KEY_TYPE = "Type";
  static constexpr int maxLevelAddMove = 5, maxLevelElevator = 3;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    eStreakType streakType = eStreakType::None;
    int levelConfig = 0, maxLevelConfig = 0;      // wins in a row for more shots, now and at most
    int levelElevator = 0, maxLevelElevator = 0;
    bool isResetCrown = false;                    // lost without a network: the streak ends as soon as there is one
    int crowns = 0;                               // as this window was left
  };
  SaveData saveData;

  // Of the level being played: does this streak count?
  static inline bool isStreakCrownUI = false, isStreakAddMoveUI = false;

  EventStreakManager() { KeyDict = {{KEY_TYPE, ""}}; }

  // ---- Questions
  eStreakType streakType() const { return saveData.streakType; }
  bool isCrownUnlocked() const { return IsOn(eStreakType::Crown); }
  bool isMoveUnlocked() const { return IsOn(eStreakType::Move); }
  // What so many wins are worth: crowns up to 3, shots up to 5.
  int GetCounterStage(eStreakType kind) const;
  int GetLevelSteak(eStreakType kind, bool isGetMax) const;  // wins in a row, now or at most
  bool canShowPopup() const { return IsUnseen(); }
  bool CanShowInfoPopup() const { return canShowPopup() && (isCrownUnlocked() || isMoveUnlocked()); }

  // ---- Orders
  void SetLevelSreak(eStreakType kind, int value);
  // His newest level begins: with the powers of his crowns, which are at stake in it.
  void GivePowersTo(int levelIndex);

  // ---- The life of the event
  int GetPopupPriority() const override { return DynamicEvent::GetPopupPriority() - !CanShowInfoPopup(); }
  void OnLevelStart() override;
  void OnLevelWon(bool isFirstTry) override;
  void OnLevelLost() override;
  void OnLossFound() override;
  eLevelLoss LostByLeaving() const override;
  LevelStake GetLevelStake(bool isWon) const override;
  void PayOwed(const std::string& window) override;
  void TakeOver(const SaveData& last);
  bool HandleConfig() override;
  void CheckSyncData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override { EndLostStreak(); }
  void Awake() override;

 private:
  bool IsOn(eStreakType kind) const { return streakType() == kind && IsAvailable() && HasDataDLC(); }
  bool CountsNow() const { return isStreakCrownUI || isStreakAddMoveUI; }
  void EndLostStreak();
  void Track() const;
  static Routine CRShowAtHome();
  static int PriorityAtHome();
};

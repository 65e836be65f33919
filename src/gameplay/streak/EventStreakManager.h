// EventStreakManager.h: the event for win streaks. The player who wins new levels in a row gets something for the next one.
// The calendar says what: crowns, with which the level begins with power balls (StreakManager.h), or extra shots
// (AdditionalMovesIngame.h). A lost level ends the streak.
//
// A level that begins without a network neither continues the streak nor ends it. If a level is lost after the network has
// gone, the streak ends as soon as the network is back.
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
    int levelConfig = 0, maxLevelConfig = 0;  // wins in a row for extra shots: now, and the longest streak
    int levelElevator = 0, maxLevelElevator = 0;  // the same for a third kind, which no calendar has
    bool isResetCrown = false;  // The streak is lost, and ends as soon as there is a network.
    int crowns = 0;  // how many the player had when this window of the event ended
  };
  SaveData saveData;

  // Whether the level that is played now counts for crowns, or for extra shots.
  static inline bool isStreakCrownUI = false, isStreakAddMoveUI = false;

  EventStreakManager() { KeyDict = {{KEY_TYPE, ""}}; }

  // ---- Questions
  eStreakType streakType() const { return saveData.streakType; }
  bool isCrownUnlocked() const { return IsOn(eStreakType::Crown); }
  bool isMoveUnlocked() const { return IsOn(eStreakType::Move); }
  int GetCounterStage(eStreakType kind) const;  // what the wins in a row bring: up to 3 crowns, or up to 5 extra shots
  int GetLevelSteak(eStreakType kind, bool isGetMax) const;  // wins in a row: now, or in the longest streak
  bool canShowPopup() const { return IsUnseen(); }
  bool CanShowInfoPopup() const { return canShowPopup() && (isCrownUnlocked() || isMoveUnlocked()); }

  // ---- Orders
  void SetLevelSreak(eStreakType kind, int value);  // wins in a row
  // To be called before a level begins. If that is the player's newest level, it gets the powers for the crowns.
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
  void EndLostStreak();  // if there is a network
  void Track() const;
  static Routine CRShowAtHome();
  static int PriorityAtHome();
};

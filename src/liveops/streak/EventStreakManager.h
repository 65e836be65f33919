// EventStreakManager.h: the event for win streaks. The player who wins new levels in a row gets something for the next one.
// The calendar says what: crowns, with which the level begins with power balls (StreakManager.h), or extra shots
// (AdditionalMovesIngame.h). A lost level ends the streak.
//
// A level that begins without a network neither continues the streak nor ends it. If the network goes later, a win counts all the
// same, and after a loss the streak ends as soon as the network is back.
#pragma once
#include "liveops/BaseDynamicEvent.h"

// Wins in a row: now, and in the longest streak.
struct WinStreak {
  int now = 0, longest = 0;
  void Set(int wins) {
    now = wins;
    longest = std::max(longest, wins);
  }
};

class EventStreakManager : public DynamicEvent<EventStreakManager> {
  FIELDS(EventStreakManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventStreakSave";
  static constexpr const char* KEY_TYPE = "Type";
  static constexpr int maxLevelAddMove = 5, maxLevelElevator = 3;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    eStreakType streakType = eStreakType::None;
    // For extra shots, and for a third kind, which no calendar has. StreakManager keeps the crowns.
    WinStreak shots, elevator;
    bool isResetCrown = false;  // The streak is lost, of whatever kind, and ends as soon as there is a network.
    int crowns = 0;  // how many the player had when this window of the event ended
  };
  SaveData saveData;

  EventStreakManager() { KeyDict = {{KEY_TYPE, ""}}; }

  // ---- Questions
  eStreakType streakType() const { return saveData.streakType; }
  bool isCrownUnlocked() const { return IsOn(eStreakType::Crown); }
  bool isMoveUnlocked() const { return IsOn(eStreakType::Move); }
  int GetCounterStage(eStreakType kind) const;  // what the wins in a row bring: up to 3 crowns, or up to 5 extra shots
  WinStreak GetLevelSteak(eStreakType kind) const;
  bool DoesLevelCountForShots() const { return countedKind == eStreakType::Move; }  // the one that is played now
  bool canShowPopup() const { return IsUnseen(); }
  bool CanShowInfoPopup() const { return canShowPopup() && (isCrownUnlocked() || isMoveUnlocked()); }

  // ---- Orders
  void SetLevelSreak(eStreakType kind, int value);  // The player has won so many levels in a row.
  // To be called before a level begins. If that is the player's newest level, it gets the powers for the crowns.
  void GivePowersTo(int levelIndex);

  // ---- Levels: see EventHooks.h
  void OnLevelStart() override;
  bool CountsWins() const override { return IsAvailable() && CountsNow(); }
  bool CountsOfflineWins() const override { return true; }  // Only the level's start matters.
  bool CountsEachWin() const override { return isCrownUnlocked() || isMoveUnlocked(); }
  void OnLevelWon(bool isFirstTry) override;
  void OnLevelLost() override;
  void OnLossFound() override;  // The game was ended after a loss, before it could call OnLevelLost.
  eLevelLoss LostByLeaving() const override;
  LevelStake GetLevelStake(bool isWon) const override;

  // ---- The life of the event: see BaseDynamicEvent.h
  bool HandleConfig() override;                      // The calendar says which kind of streak runs.
  void PayOwed(const std::string& window) override;  // This window of the event ends.
  void TakeOver(const SaveData& last);               // Another window has begun.
  void CheckSyncData() override;                     // The player's progress has come from the cloud.
  int GetPopupPriority() const override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override { EndLostStreak(); }
  void Awake() override;

 private:
  bool IsOn(eStreakType kind) const { return streakType() == kind && IsAvailable() && HasDataDLC(); }
  bool CountsNow() const { return countedKind != eStreakType::None; }
  static int HighestStage(eStreakType kind);
  // A loss that was noted without a network ends the streak now, if the network is back. OnInternetStatusChanged may come a
  // moment too late for a level that begins or ends, so levels call this before they look at the streak.
  void EndLostStreak();
  void Track() const;
  static Routine CRShowAtHome();
  static int PriorityAtHome();

  eStreakType countedKind = eStreakType::None;  // what the level that is played now counts for; None if it doesn't
};

// DailyBonusChangeManager.h: "Pick a card". A player who has claimed the last day of the daily bonus may pick one of nine
// cards. The cards wait until the player has seen them, and then until midnight.
#pragma once
#include "events/dailybonus/ConfigDailyBonusChange.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class DailyBonusChangeManager : public ManualSingletonMono<DailyBonusChangeManager>, public ISaveData {
  FIELDS(DailyBonusChangeManager)
  struct SaveData {
    FIELDS(SaveData)
    std::string cachedEventId;
    bool isClaimed = false;  // The player has picked a card.
    int lastDay = -1;        // The last day on which the cards are there, as GameData::DayPlayed counts.
  } saveData;
  Res<ConfigDailyBonusChange> config;
  static inline constinit Event<bool> OnIsAvailableChanged;

  bool isAvailable() const;
  bool isClaimed() const { return saveData.isClaimed; }
  bool CanPick() const { return isAvailable() && !isClaimed(); }
  void CheckAvailable();
  void ResetAllSetting();  // Deals new cards.
  // The player has picked a card, or has closed the popup without: the cards are there until midnight.
  void SetSeen();
  // Draws a card, notes that it was picked, and gives what it holds. Empty if the player has picked one before.
  std::optional<ConfigDailyBonusChangeRecord> Pick();

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void RegisterSaveData() override;
  void Awake() override;

 private:
  static Routine CRShowAtHome();
  bool wasAvailable = false;
  int seenOnDay = -1;  // The day on which the player saw the cards last in this run, as DayPlayed counts.
};

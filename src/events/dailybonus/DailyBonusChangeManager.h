// DailyBonusChangeManager.h: who has claimed the last day of the daily bonus picks one of nine cards. They wait until he has left
// them there, and then until midnight.
#pragma once
#include "events/dailybonus/ConfigDailyBonusChange.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class DailyBonusChangeManager : public ManualSingletonMono<DailyBonusChangeManager>, public ISaveData {
  FIELDS(DailyBonusChangeManager)
  struct SaveData {
    FIELDS(SaveData)
    std::string cachedEventId;
    bool isClaimed = false;  // he has picked
    int lastDay = -1;        // on which they are there, of DayPlayed
  } saveData;
  Res<ConfigDailyBonusChange> config;
  static inline constinit Event<bool> OnIsAvailableChanged;

  bool isAvailable() const;
  bool isClaimed() const { return saveData.isClaimed; }
  bool CanPick() const { return isAvailable() && !isClaimed(); }
  void CheckAvailable();
  void ResetAllSetting();  // deals him new ones
  void SetSeen();          // he has picked, or left them there: from now on midnight ends them
  // Draws a card, marks it and gives what it holds. None when he has picked before.
  std::optional<ConfigDailyBonusChangeRecord> Pick();

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void RegisterSaveData() override;
  void Awake() override;

 private:
  static Routine CRShowAtHome();
  bool wasAvailable = false;
  int seenOnDay = -1;  // of DayPlayed, in this run
};

// DailyBonusChangeManager.h: who has claimed the last day of the daily bonus picks one of nine cards, until midnight.
#pragma once
#include "events/dailybonus/ConfigDailyBonusChange.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class DailyBonusChangeManager : public ManualSingletonMono<DailyBonusChangeManager>, public ISaveData {
  FIELDS(DailyBonusChangeManager)
  struct SaveData {
    FIELDS(SaveData)
    std::string cachedEventId;
    bool isClaimed = false;  // since the calendar is over
  } saveData;
  Res<ConfigDailyBonusChange> config;
  static inline constinit Event<bool> OnIsAvailableChanged;

  bool isAvailable() const { return isOpen; }
  bool isClaimed() const { return saveData.isClaimed; }
  bool CanPick() const { return isAvailable() && !isClaimed(); }
  void CheckAvailable();
  void ResetAllSetting();
  // Draws a card, marks the day and gives what the card holds. None when today's was picked.
  std::optional<ConfigDailyBonusChangeRecord> Pick();

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override { CheckAvailable(); }
  void RegisterSaveData() override;
  void Awake() override;

 private:
  static Routine CRShowAtHome();
  bool isOpen = false;
  int shownOnDay = -1;  // of DayPlayed
};

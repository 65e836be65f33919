// StreakManager.h: the crowns: one for each newest level that the player wins in a row. With them the next level begins with powers.
// When they count, EventStreakManager says.
#pragma once
#include "config/BoosterType.h"
#include "engine/core/Map.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/Singleton.h"

class StreakManager : public ManualSingletonMono<StreakManager>, public ISaveData {
  FIELDS(StreakManager)
  static constexpr int MAX_STREAK_TYPE = 3;  // more crowns bring nothing more
  struct StreakDataSave {
    FIELDS(StreakDataSave)
    int streakCount = 0, maxStreakCount = 0;
  };
  StreakDataSave saveData;

  static inline constinit Event<> OnStreakChanged;
  bool IsStreakUnlocked() const;
  int StreakCount() const { return saveData.streakCount; }
  int MaxStreakCount() const { return saveData.maxStreakCount; }
  void SetStreakCount(int value);
  // The powers with which a level begins after so many wins, from 0.
  std::vector<BoosterType> GetListBoosters(int streakIndex) const;

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
};

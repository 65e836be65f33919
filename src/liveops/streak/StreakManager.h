// StreakManager.h: keeps the player's crowns. There is one for each new level won in a row, and the next level begins with
// power balls for them. EventStreakManager decides when crowns are won and lost.
#pragma once
#include "config/BoosterType.h"
#include "engine/core/Map.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/Singleton.h"

class StreakManager : public ManualSingletonMono<StreakManager>, public ISaveData {
  FIELDS(StreakManager)
  static constexpr int MAX_STREAK_TYPE = 3;  // More crowns bring no more powers.
  struct StreakDataSave {
    FIELDS(StreakDataSave)
    int streakCount = 0, maxStreakCount = 0;  // crowns: now, and the most that the player ever had
  };
  StreakDataSave saveData;

  static inline constinit Event<> OnStreakChanged;
  bool IsStreakUnlocked() const;
  int StreakCount() const { return saveData.streakCount; }
  int MaxStreakCount() const { return saveData.maxStreakCount; }
  void SetStreakCount(int value);
  // The powers for so many crowns. The index is 0 for one crown, and below 0 for none.
  std::vector<BoosterType> GetListBoosters(int streakIndex) const;

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
};

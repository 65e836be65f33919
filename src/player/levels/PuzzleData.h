// PuzzleData.h: which level unlocks each booster and power. Levels count from 1 here.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

struct BoosterConfigItem;
enum class BoosterType : int;
NAMES(BoosterType)

struct PuzzleDataSave {
  FIELDS(PuzzleDataSave)
  Map<BoosterType, int> boostersUnlock;
};

class PuzzleData : public SingletonMono<PuzzleData>, public ISaveData {
  FIELDS(PuzzleData)
  std::shared_ptr<PuzzleDataSave> saveData;  // null until the record is loaded. Until then everything counts as unlocked.

  int GetBoosterUnlockLevel(BoosterType boosterType);
  bool IsBoosterUnlocked(BoosterType boosterType);  // by the level that the player has to win next
  void SetBoosterUnlockLevel(BoosterType boosterType, int level);
  // Those of AllPowers() that are unlocked in this level.
  std::vector<BoosterType> GetListUnlockedPowerByLevel(int level);
  std::vector<const BoosterConfigItem*> GetListUnlockedPowerConfigByLevel(int level);
  bool IsPowerUnlocked(int levelView) { return !GetListUnlockedPowerByLevel(levelView).empty(); }

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
};

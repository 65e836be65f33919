// PuzzleData.h: from which level on the player has each booster and power. Levels count from 1 here.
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
  std::shared_ptr<PuzzleDataSave> saveData;  // none until it is loaded; till then everything counts as unlocked

  int GetBoosterUnlockLevel(BoosterType boosterType);
  bool IsBoosterUnlocked(BoosterType boosterType);  // for the player's next level, and so from the day of its gift on
  void SetBoosterUnlockLevel(BoosterType boosterType, int level);
  // Of the three powers that come with levels.
  std::vector<BoosterType> GetListUnlockedPowerByLevel(int level);
  std::vector<const BoosterConfigItem*> GetListUnlockedPowerConfigByLevel(int level);
  bool IsPowerUnlocked(int levelView) { return !GetListUnlockedPowerByLevel(levelView).empty(); }

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
};

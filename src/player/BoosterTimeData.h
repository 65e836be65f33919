// BoosterTimeData.h: boosters that are free for a while.
#pragma once
#include "engine/core/DateTime.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "player/Lasting.h"

enum class BoosterType : int;
NAMES(BoosterType)

class BoosterTimeData : public SingletonMono<BoosterTimeData>, public ISaveData {
  FIELDS(BoosterTimeData)
  struct BoosterTimeDataSave {
    FIELDS(BoosterTimeDataSave)
    Map<BoosterType, int64_t> boosterTime;  // ends, as file times
    Map<BoosterType, int64_t> seconds;      // from the last reward to the end
    Map<BoosterType, Lasting::Former> former;  // before that
  };
  BoosterTimeDataSave saveData;

  // The end of its free time, as UTC; now when there is none.
  DateTime GetTime(BoosterType type) const;
  // Adds to what is left. Nothing for a booster that the player has not unlocked.
  void AddTime(BoosterType type, int seconds);
  // For testers: 90 seconds of one.
  void AddTestBomb();
  void AddTestLaser();
  void AddTestThunder();
  void AddTestRocket();
  void AddTestColors();

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
};

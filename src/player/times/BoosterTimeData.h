// BoosterTimeData.h: rewards can make a booster free for some time. This record says until when each one is.
#pragma once
#include "engine/core/DateTime.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "player/times/Lasting.h"

enum class BoosterType : int;
NAMES(BoosterType)

class BoosterTimeData : public SingletonMono<BoosterTimeData>, public ISaveData {
  FIELDS(BoosterTimeData)
  struct BoosterTimeDataSave {
    FIELDS(BoosterTimeDataSave)
    Map<BoosterType, int64_t> boosterTime;     // the end of the free time, as a file time
    Map<BoosterType, int64_t> seconds;         // the length of that time, for Lasting
    Map<BoosterType, Lasting::Former> former;  // free times before that one
  };
  BoosterTimeDataSave saveData;

  // When the booster's free time ends, as UTC. If it has none, that is now.
  DateTime GetTime(BoosterType type) const;
  // Makes the booster free for so many more seconds. A booster that the player hasn't unlocked yet gets nothing.
  void AddTime(BoosterType type, int seconds);
  // For testers: each makes one booster free for 90 seconds. The names are those of older boosters; see the .cpp file.
  void AddTestBomb();
  void AddTestLaser();
  void AddTestThunder();
  void AddTestRocket();
  void AddTestColors();

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
};

// ExportResourceManager.h: the sheet that designers read the game's economy from: what players got and spent, and why.
#pragma once
#include "framework/core/Singleton.h"
#include "liveops/TrackSourceInfo.h"
#include "startup/config/PrimitiveRewardInfo.h"

class ExportResourceManager : public SingletonMono<ExportResourceManager> {
  FIELDS(ExportResourceManager)
  void RegisterSaveData() {}
  void AddSourceData(const TrackSourceInfo& source, ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType) {}
  void AddSinkData(const std::string& reason, ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType) {}
};

// DataSaveInfo.h: a ranked round that is over or running, as events can keep it until its reward is taken, and after.
#pragma once
#include "liveops/BotPlayerData.h"

struct DataSaveInfo : EventItemInfo {
  FIELDS(DataSaveInfo)
  std::string eventId;
  bool isClaimed = false;
  std::vector<BotPlayerData> botPlayerList;  // the player among them

  bool isHasReward() const { return !isClaimed && !botPlayerList.empty(); }
  const BotPlayerData* curPlayer() const;  // none before he takes part
};

// With what its ranks win; the table may be gone when the round ends.
struct DataSaveInfoWithRewardList : DataSaveInfo {
  FIELDS(DataSaveInfoWithRewardList)
  std::vector<EventItemInfoWithReward> configList;
  bool isHasReward() const { return DataSaveInfo::isHasReward() && !configList.empty(); }
};
struct DataSaveInfoWithBot : DataSaveInfo {
  FIELDS(DataSaveInfoWithBot)
  std::vector<BaseLevelBotRank> levelBotList;
  std::vector<BaseBoxWithRankConfig> boxWithRankList;
  bool isHasReward() const { return DataSaveInfo::isHasReward() && !levelBotList.empty() && !boxWithRankList.empty(); }
};
struct DataSaveInfoWithBotLeague : DataSaveInfo {
  FIELDS(DataSaveInfoWithBotLeague)
  std::vector<BaseBoxWithLeagueConfig> boxWithLeagueList;
  bool isHasReward() const { return DataSaveInfo::isHasReward() && !boxWithLeagueList.empty(); }
};

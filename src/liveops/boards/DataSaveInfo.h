// DataSaveInfo.h: a round of an event with ranks, as the event saves it until the player has claimed its prize. It also
// holds what the ranks win, since the table may be gone by then.
#pragma once
#include "liveops/boards/BotPlayerData.h"

struct DataSaveInfo : EventItemInfo {
  FIELDS(DataSaveInfo)
  std::string eventId;
  bool isClaimed = false;
  std::vector<BotPlayerData> botPlayerList;  // The player and all opponents.

  bool isHasReward() const { return !isClaimed && !botPlayerList.empty(); }
  const BotPlayerData* curPlayer() const;  // The player's entry. None before the player takes part.
};

// What the ranks win, in the form that each kind of event has for it.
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

// DataSaveInfo.cpp: finds the player in a saved round.
#include "liveops/boards/DataSaveInfo.h"

#include "config/rewards/ChestConfig.h"
#include "liveops/EventArtConfigs.h"

// Names the saved fields of each form of round, and finds the player as the first entry whose
// LevelBot is 0.
FIELDS_OF(DataSaveInfo, eventId, isClaimed, botPlayerList)
FIELDS_OF(DataSaveInfoWithRewardList, configList)
FIELDS_OF(DataSaveInfoWithBot, levelBotList, boxWithRankList)
FIELDS_OF(DataSaveInfoWithBotLeague, boxWithLeagueList)

const BotPlayerData* DataSaveInfo::curPlayer() const {
  // The pointer leads into botPlayerList, so it holds only until that list changes.
  for (const BotPlayerData& player : botPlayerList)
    if (player.IsPlayer()) return &player;
  return nullptr;
}

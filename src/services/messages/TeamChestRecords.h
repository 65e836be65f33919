// TeamChestRecords.h: what the server tells of the event in which a team fills a chest together, and of the league in which
// teams race for the fullest chest.
#pragma once
#include "services/messages/ServerRecords.h"

struct ConfigEventTeamUserInfo {
  FIELDS(ConfigEventTeamUserInfo)
  std::string userid;
  int rank = 0, score = 0;
  std::string username;
  int avatarId = 0;
};
struct ConfigEventTeamChestInfo {
  FIELDS(ConfigEventTeamChestInfo)
  std::string level;                    // "Stone" to "Diamond"
  int score = 0, maxScore = 0;          // The chest is full at `maxScore`.
  int64_t endTime = 0, serverTime = 0;  // Unix seconds
};
struct ConfigEventTeamChestData {
  FIELDS(ConfigEventTeamChestData)
  std::vector<ConfigEventTeamUserInfo> topRankings;
  ConfigEventTeamChestInfo chestInfo;
};
struct ConfigEventTeamChestRecord : ServerResponseData {
  FIELDS(ConfigEventTeamChestRecord)
  std::string lbname;
  ConfigEventTeamChestData data;
};
struct ConfigEventTeamChestGiftCode : ServerResponseData {
  FIELDS(ConfigEventTeamChestGiftCode)
  std::vector<std::string> giftIds;
};

// ---- The league

struct ConfigTeamChestLeagueInfo {
  FIELDS(ConfigTeamChestLeagueInfo)
  std::string level;  // "Bronze" to "Legendary"
  int score = 0, maxScore = 0;
  int64_t endTime = 0, endRoundTime = 0;
  int round = 0;
  int64_t serverTime = 0;
};
struct ConfigTeamChestLeagueMyTeamInfo {
  FIELDS(ConfigTeamChestLeagueMyTeamInfo)
  std::string userid;
  int rank = 0, score = 0;
  std::string username;
  int avatarId = 0, frameId = 0;
};
struct ConfigTeamChestLeagueMyTeamData {
  FIELDS(ConfigTeamChestLeagueMyTeamData)
  std::vector<ConfigTeamChestLeagueMyTeamInfo> topRankings;
  ConfigTeamChestLeagueInfo info;
};
struct ConfigTeamChestLeagueMyTeamRecord : ServerResponseData {
  FIELDS(ConfigTeamChestLeagueMyTeamRecord)
  static constexpr const char* lbname = "chestleague_myteam";
  ConfigTeamChestLeagueMyTeamData data;
};
struct ConfigTeamChestLeagueRankingInfo {
  FIELDS(ConfigTeamChestLeagueRankingInfo)
  std::string teamid;
  int rank = 0;
  std::string name;
  int icon = 0, type = 0, score = 0, up = 0;
  bool IsPublicTeam() const { return type == PUBLIC_TEAM; }
  bool IsPrivateTeam() const { return type == PRIVATE_TEAM; }
};
struct ConfigTeamChestLeagueRankingData {
  FIELDS(ConfigTeamChestLeagueRankingData)
  std::vector<ConfigTeamChestLeagueRankingInfo> topRankings;
  ConfigTeamChestLeagueInfo info;
};
struct ConfigTeamChestLeagueRankingRecord : ServerResponseData {
  FIELDS(ConfigTeamChestLeagueRankingRecord)
  static constexpr const char* lbname = "chestleague_ranking";
  ConfigTeamChestLeagueRankingData data;
};

// The rewards of a table for a member or team of this rank, in a chest or league of this level. Each row holds from its rank
// on, up to the next row; ranks before the first row get what that gives.
template <class Row, class Level>
auto TeamPrize(const std::vector<Row>& rows, Level level, int rank) {
  const Row* prize = nullptr;
  for (const Row& each : rows)
    if (each.chestLevel == level && (!prize || each.rank <= rank)) prize = &each;
  return prize ? prize->Rewards() : decltype(prize->Rewards())();
}

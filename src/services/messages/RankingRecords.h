// RankingRecords.h: scores, rankings of players and teams, and the season that they belong to.
#pragma once
#include "engine/core/DateTime.h"
#include "services/messages/ServerRecords.h"

// Points that a level has brought for a running event. `eventType` is the name of an eDynamicEventType.
struct ScoreBodyDataAddInfo {
  FIELDS(ScoreBodyDataAddInfo)
  std::string eventId, eventType;
  int score = 0, mul = 1;
};
struct ScoreBodyData {
  FIELDS(ScoreBodyData)
  int totalStar = 0, levelMax = 0, amountStar = 0;
  std::vector<ScoreBodyDataAddInfo> infos;
};

// ---- Other players' scores in one level

struct LevelScoreInfo {
  FIELDS(LevelScoreInfo)
  std::string userid, username;
  int avatarId = 0, frameId = 0;
  int bestScoreRate = 0;  // in percent of the score for three stars
  int bestScore = 0;
  void CalculateBestScore(int levelStar3Score);
};
struct LevelScoresData {
  FIELDS(LevelScoresData)
  int level = 0;
  std::vector<LevelScoreInfo> bestScores;
};
struct LevelScoresResponse : ServerResponseData {
  FIELDS(LevelScoresResponse)
  LevelScoresData data;
};

// ---- Rankings

struct RankingPlayerInfo {
  FIELDS(RankingPlayerInfo)
  std::string userid;
  int rank = 0;
  std::string username;
  int avatarId = 0, frameId = 0;
  std::string countryCode;
  int totalStar = 0, levelMax = 0;
  std::string teamid, teamName;
  int teamType = 0, teamIcon = 0;
  bool IsPlayerInPublicTeam() const { return teamType == PUBLIC_TEAM; }
  bool IsPlayerInPrivateTeam() const { return teamType == PRIVATE_TEAM; }
};
struct RankingPlayerData : ServerResponseData {
  FIELDS(RankingPlayerData)
  // The player's own place, also if it is on another page. Without a `userid` the player has none.
  RankingPlayerInfo memberRanking;
  std::vector<RankingPlayerInfo> topRankings;
  std::string startDate, endDate;

  DateTime GetStartDate() const;  // the first day of the last month, if the server doesn't tell it
  std::string GetStartDateFormat() const { return GetStartDate().Format("MMMM yyyy"); }
};

struct OnlineHallOfFameInfo {
  FIELDS(OnlineHallOfFameInfo)
  std::string startDate, endDate;
  std::vector<RankingPlayerInfo> tops;
  std::string GetStartDateFormat() const { return ServerMonth(startDate); }
};
struct OnlineHallOfFameData : ServerResponseData {
  FIELDS(OnlineHallOfFameData)
  std::vector<OnlineHallOfFameInfo> data;
};

struct RankingTeamInfo {
  FIELDS(RankingTeamInfo)
  std::string teamid;
  int rank = 0;
  std::string name;
  int icon = 0, type = 0, chestLevel = 0, score = 0;
  bool IsPublicTeam() const { return type == PUBLIC_TEAM; }
  bool IsPrivateTeam() const { return type == PRIVATE_TEAM; }
};
struct RankingTeamData : ServerResponseData {
  FIELDS(RankingTeamData)
  RankingTeamInfo memberRanking;
  std::vector<RankingTeamInfo> topRankings;
  std::string startDate, endDate;
  std::string GetStartDateFormat() const { return ServerMonth(startDate); }
};

// ---- The season

struct OnlineEventInfo {
  FIELDS(OnlineEventInfo)
  std::string status;
  bool enable = false;
  std::string eventName;
  int64_t eventStartTime = 0, eventEndTime = 0, eventLockTime = 0;  // Unix seconds

  bool IsValid() const;  // There is a season, and it isn't over.
  int64_t GetEventLockTime(int64_t delaySeconds) const { return eventLockTime + delaySeconds; }
  int64_t GetEventEndTime(int64_t delaySeconds) const { return eventEndTime + delaySeconds; }
  bool IsSame(const OnlineEventInfo& other) const;
  bool IsStart() const;
};
struct OnlineEventInfos {
  FIELDS(OnlineEventInfos)
  OnlineEventInfo eventInfo;
};
struct OnlineEventData : ServerResponseData {
  FIELDS(OnlineEventData)
  OnlineEventInfos data;
};

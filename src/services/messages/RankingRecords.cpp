/*
 * Ties the score, ranking and season records to their JSON fields, and works out what a reply
 * leaves open. Another player's score is computed from a rate once the caller knows the level's
 * score for three stars. The clock of TimeOnline stands in for a missing start date and decides
 * whether a season is over.
 */
#include "services/messages/RankingRecords.h"

#include "engine/core/Text.h"
#include "services/server/TimeOnline.h"

FIELDS_OF(ScoreBodyDataAddInfo, eventId, eventType, score, mul)
FIELDS_OF(ScoreBodyData, totalStar, levelMax, amountStar, infos)
FIELDS_OF(LevelScoreInfo, userid, username, avatarId, frameId, bestScoreRate, bestScore)
FIELDS_OF(LevelScoresData, level, bestScores)
FIELDS_OF(LevelScoresResponse, data)
FIELDS_OF(RankingPlayerInfo, userid, rank, username, avatarId, frameId, countryCode, totalStar, levelMax, teamid, teamName,
          teamType, teamIcon)
FIELDS_OF(RankingPlayerData, memberRanking, topRankings, startDate, endDate)
FIELDS_OF(OnlineHallOfFameInfo, startDate, endDate, tops)
FIELDS_OF(OnlineHallOfFameData, data)
FIELDS_OF(RankingTeamInfo, teamid, rank, name, icon, type, chestLevel, score)
FIELDS_OF(RankingTeamData, memberRanking, topRankings, startDate, endDate)
FIELDS_OF(OnlineEventInfo, status, enable, eventName, eventStartTime, eventEndTime, eventLockTime)
FIELDS_OF(OnlineEventInfos, eventInfo)
FIELDS_OF(OnlineEventData, data)

// Rounds to the nearest number, and a half to the even one.
void LevelScoreInfo::CalculateBestScore(int levelStar3Score) {
  // A rate of 50 with 5001 points for three stars gives 2500.5, and so 2500.
  bestScore = int(std::nearbyint(float(bestScoreRate) / 100 * float(levelStar3Score)));
}

DateTime RankingPlayerData::GetStartDate() const {
  if (std::optional<DateTime> date = ReadServerDate(startDate)) return *date;
  const DateTime now = TimeOnline::DateUtcNow();
  // In January the month before would be 0, so January 2026 has to give 1 December 2025.
  const bool isJanuary = now.Month() == 1;
  return isJanuary ? DateTime(now.Year() - 1, 12, 1) : DateTime(now.Year(), now.Month() - 1, 1);
}

// The second in which the season ends still belongs to it.
bool OnlineEventInfo::IsValid() const { return !eventName.empty() && eventEndTime >= TimeOnline::Now(); }
bool OnlineEventInfo::IsSame(const OnlineEventInfo& other) const {
  // `status` and `enable` are left out, so a season stays the same one when only these change.
  return eventName == other.eventName && eventStartTime == other.eventStartTime && eventEndTime == other.eventEndTime &&
         eventLockTime == other.eventLockTime;
}
bool OnlineEventInfo::IsStart() const { return Text::Same(status, "started"); }

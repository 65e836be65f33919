/*
 * Ties the records of the team chest and its league to their JSON fields; both league replies
 * share ConfigTeamChestLeagueInfo.
 */
#include "services/messages/TeamChestRecords.h"

// `lbname` is listed for ConfigEventTeamChestRecord alone: the two league records have it as a
// constant of the type, not as a field to read.
FIELDS_OF(ConfigEventTeamUserInfo, userid, rank, score, username, avatarId)
FIELDS_OF(ConfigEventTeamChestInfo, level, score, maxScore, endTime, serverTime)
FIELDS_OF(ConfigEventTeamChestData, topRankings, chestInfo)
FIELDS_OF(ConfigEventTeamChestRecord, lbname, data)
FIELDS_OF(ConfigEventTeamChestGiftCode, giftIds)
FIELDS_OF(ConfigTeamChestLeagueInfo, level, score, maxScore, endTime, endRoundTime, round, serverTime)
FIELDS_OF(ConfigTeamChestLeagueMyTeamInfo, userid, rank, score, username, avatarId, frameId)
FIELDS_OF(ConfigTeamChestLeagueMyTeamData, topRankings, info)
FIELDS_OF(ConfigTeamChestLeagueMyTeamRecord, data)
FIELDS_OF(ConfigTeamChestLeagueRankingInfo, teamid, rank, name, icon, type, score, up)
FIELDS_OF(ConfigTeamChestLeagueRankingData, topRankings, info)
FIELDS_OF(ConfigTeamChestLeagueRankingRecord, data)

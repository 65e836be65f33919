// ServerRecords.h: what every reply of the game's servers has in common. Each family of records has a file of its own:
// AccountRecords, ProfileRecords, RankingRecords, GiftRecords, TeamRecords, LiveOpsRecords.
//
//   if (std::optional<TeamFindData> reply = ReadReply<TeamFindData>(text); reply && reply->IsSuccess()) …
#pragma once
#include "engine/data/Json.h"

enum class eResponseCode : int {
  SUCCESS,
  ERR_SYSTEM_ERROR,
  ERR_INVALID_SESSION,
  ERR_NOT_EXISTS,
  ERR_INVALID_PARAM,
  ERR_INVALID_SEQUENCE,
  ERR_NOT_ENOUGH,
  ERR_FULL_STORAGE,
  ERR_LIMITED,
  ERR_CONTINUE,
  ERR_SERVER_NOT_READY,
  ERR_ALREADY_EXISTS,
  ERR_SERVER_MAINTENANCE,
  ERR_UNAUTHORIZED = 401,
  ERR_INTERNAL_SERVER = 500
};

ENUM(eRewardType, None = -1, Coin, Bomb, Hammer, Clock, Tnt, Horseshoe, Rocketball, Colours, Doublecollect, Live, Shooter, Bronze,
     Silver, Gold, Diamond, Mystery)

struct ServerAttributesInfo {
  FIELDS(ServerAttributesInfo)
  std::string error;
};

// Base of all replies.
struct ServerResponseData {
  FIELDS(ServerResponseData)
  int statusCode = 0;
  std::string message, error;
  ServerAttributesInfo attributes;

  bool Is(eResponseCode code) const { return statusCode == int(code); }
  bool IsSuccess() const { return Is(eResponseCode::SUCCESS); }
  bool IsTeamChestNotActive() const { return Is(eResponseCode::ERR_INVALID_SESSION); }
  bool IsNotExist() const { return Is(eResponseCode::ERR_NOT_EXISTS); }
  bool IsTeamChestUserRankingNotFound() const { return IsNotExist(); }
  bool IsTeamChestLeagueNotExist() const { return IsNotExist(); }
  bool IsInvalidParam() const { return Is(eResponseCode::ERR_INVALID_PARAM); }
  bool IsTeamNotFound() const { return IsInvalidParam(); }
  bool IsTeamChestUserInvalid() const { return IsInvalidParam(); }
  bool IsNotApprove() const { return Is(eResponseCode::ERR_INVALID_SEQUENCE); }
  bool IsTeamChestNotFound() const { return IsNotApprove(); }
  // The player's data on the server is not what this device last agreed on.
  bool IsHashNotMatch() const;
  bool IsServerNotReady() const { return Is(eResponseCode::ERR_SERVER_NOT_READY); }
  bool IsAlreadyExist() const { return Is(eResponseCode::ERR_ALREADY_EXISTS); }
  bool IsAlreadyInTeam() const { return IsAlreadyExist(); }
  bool IsServerMaintain() const { return Is(eResponseCode::ERR_SERVER_MAINTENANCE); }
  bool IsUnauthorized() const { return Is(eResponseCode::ERR_UNAUTHORIZED); }
  bool IsServerError() const { return statusCode >= int(eResponseCode::ERR_INTERNAL_SERVER); }

  // For every reply that is no success: maintenance closes the game's way to its servers until they are back.
  void CheckServerStatus() const;
};

// None when the text is no reply at all, as from a hotel's log-in page. The servers' own replies have a code, whatever else they
// lack: `null` or {} is none.
template <class T>
std::optional<T> ReadReply(const std::string& text) {
  constexpr bool HAS_CODE = std::is_base_of_v<ServerResponseData, T>;
  constexpr int NO_CODE = std::numeric_limits<int>::min();
  try {
    T reply;
    if constexpr (HAS_CODE) reply.statusCode = NO_CODE;
    bool isReply = Json::Read(text, reply);
    if constexpr (HAS_CODE) isReply = isReply && reply.statusCode != NO_CODE;
    if (isReply) return reply;
  } catch (const JsonError&) {
  }
  return std::nullopt;
}

struct DateTime;

// Dates as the servers write them, in UTC; none when the text is empty or broken.
std::optional<DateTime> ReadServerDate(const std::string& text);
// "March 2025".
std::string ServerMonth(const std::string& date);

// ServerRecords.h: what all replies of the game's servers have in common. The records themselves are in the files beside this
// one: AccountRecords, ProfileRecords, RankingRecords, GiftRecords, TeamRecords and others. Their fields are named as in the
// JSON.
//
//   std::optional<TeamFindData> reply = ReadReply<TeamFindData>(text);
//   if (reply && reply->IsSuccess()) Show(reply->data);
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

// Values of the field `type` of a team.
constexpr int PUBLIC_TEAM = 1, PRIVATE_TEAM = 2;

struct ServerAttributesInfo {
  FIELDS(ServerAttributesInfo)
  std::string error;
};

// The base of all replies. One code means different things in replies to different requests, so some questions ask for the
// same code.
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
  // The account's copy on the server is another one than this device last agreed on (see CopyState.h).
  bool IsHashNotMatch() const;
  bool IsServerNotReady() const { return Is(eResponseCode::ERR_SERVER_NOT_READY); }
  bool IsAlreadyExist() const { return Is(eResponseCode::ERR_ALREADY_EXISTS); }
  bool IsAlreadyInTeam() const { return IsAlreadyExist(); }
  bool IsServerMaintain() const { return Is(eResponseCode::ERR_SERVER_MAINTENANCE); }
  bool IsUnauthorized() const { return Is(eResponseCode::ERR_UNAUTHORIZED); }
  bool IsServerError() const { return statusCode >= int(eResponseCode::ERR_INTERNAL_SERVER); }

  // To be called for every reply that is no success. If the servers are under maintenance, nothing more is sent until they
  // are back.
  void CheckServerStatus() const;
};

void LogUnreadable(const char* reason);  // Notes in the log why a reply can't be read.

// Reads a reply. Gives none if the text isn't one, as the login page of a hotel's network. All replies of our own servers
// have a `statusCode`, so without it even valid JSON is none.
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
  } catch (const JsonError& error) {
    LogUnreadable(error.what());
  }
  return std::nullopt;
}

struct DateTime;

// A date as the servers write it, in UTC. None if the text is empty or no date.
std::optional<DateTime> ReadServerDate(const std::string& text);
// The month of such a date, as "March 2025"; "" if it is none.
std::string ServerMonth(const std::string& date);

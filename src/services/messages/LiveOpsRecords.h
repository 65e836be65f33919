// LiveOpsRecords.h: statistics that the game sends to its servers: how a player pays, watches ads and plays.
#pragma once
#include "services/messages/ServerRecords.h"

// Numbering starts at 0, so Default matches the 0 that `mode` in UserLiveOpsLogBodyData starts
// with, and Tester is 1.
enum class eLiveOpsLogMode : int { Default, Tester };

struct UserStatPayment {
  FIELDS(UserStatPayment)
  int recency = 0, frequency = 0, monetary = 0, maxOnePay = 0;
};
struct UserStatSegment {
  FIELDS(UserStatSegment)
  std::string name;
  std::vector<std::string> names;
};
struct UserStatAds {
  FIELDS(UserStatAds)
  int recency = 0, frequency = 0, monetary = 0;
};
struct UserStatCommon {
  FIELDS(UserStatCommon)
  int lastNDay = 0;
};
// The four parts are held by value, so a fresh record is complete at once, with zeros and empty
// texts until someone fills it.
struct UserStatsInfo {
  FIELDS(UserStatsInfo)
  UserStatPayment payment;
  UserStatSegment segment;
  UserStatAds ads;
  UserStatCommon common;
};
struct UserStatBodyData {
  FIELDS(UserStatBodyData)
  std::string userid, gameVer;
  UserStatsInfo data;

  // Declaring the constructor below takes away the implicit default one, so it is asked for here.
  // The same holds for UserLiveOpsLogBodyData.
  UserStatBodyData() = default;
  UserStatBodyData(const std::string& userid, const UserStatsInfo& info);
};

struct UserLiveOpsLogBodyData {
  FIELDS(UserLiveOpsLogBodyData)
  std::string userid, gameVer, logName;
  int mode = 0;
  std::vector<std::string> keys, vals;

  UserLiveOpsLogBodyData() = default;
  UserLiveOpsLogBodyData(const std::string& userid, const std::string& logName, eLiveOpsLogMode mode,
                         const Map<std::string, std::string>& values);
};

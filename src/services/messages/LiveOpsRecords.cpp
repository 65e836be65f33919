/*
 * Names the fields of the player's statistics and of log entries, and builds the two bodies that
 * carry them, each stamped with the app's version from DeviceInfo.
 */
#include "services/messages/LiveOpsRecords.h"

#include "engine/core/DeviceInfo.h"

FIELDS_OF(UserStatPayment, recency, frequency, monetary, maxOnePay)
FIELDS_OF(UserStatSegment, name, names)
FIELDS_OF(UserStatAds, recency, frequency, monetary)
FIELDS_OF(UserStatCommon, lastNDay)
FIELDS_OF(UserStatsInfo, payment, segment, ads, common)
FIELDS_OF(UserStatBodyData, userid, gameVer, data)
FIELDS_OF(UserLiveOpsLogBodyData, userid, gameVer, logName, mode, keys, vals)

UserStatBodyData::UserStatBodyData(const std::string& userid, const UserStatsInfo& info)
    : userid(userid), gameVer(DeviceInfo::AppVersion()), data(info) {}

UserLiveOpsLogBodyData::UserLiveOpsLogBodyData(const std::string& userid, const std::string& logName, eLiveOpsLogMode mode,
                                               const Map<std::string, std::string>& values)
    : userid(userid), gameVer(DeviceInfo::AppVersion()), logName(logName), mode(int(mode)) {
  // Splits the map into two lists that belong together by position: {a: 1, b: 2} becomes keys a, b
  // and vals 1, 2.
  for (const auto& [key, value] : values) {
    keys.push_back(key);
    vals.push_back(value);
  }
}

/*
 * Does the work behind replies that needs the log, the dates or the server status, so that the
 * header needn't include them. Failed replies go through CheckServerStatus, and date texts through
 * ReadServerDate, which ServerMonth uses too.
 */
#include "services/messages/ServerRecords.h"

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "services/server/ServerStatusChecker.h"

ENUM_NAMES(eRewardType)
FIELDS_OF(ServerAttributesInfo, error)
FIELDS_OF(ServerResponseData, statusCode, message, error, attributes)

bool ServerResponseData::IsHashNotMatch() const { return IsNotApprove() && Text::Contains(message, "hash", true); }

void LogUnreadable(const char* reason) { Log::Info(std::string("a reply can't be read: ") + reason); }

// Only the maintenance code leads to a check; other failures pass without effect.
void ServerResponseData::CheckServerStatus() const {
  if (IsServerMaintain()) ServerStatusChecker::OnCheckStatus();
}

std::optional<DateTime> ReadServerDate(const std::string& text) { return DateTime::Parse(text); }

std::string ServerMonth(const std::string& date) {
  std::optional<DateTime> read = ReadServerDate(date);
  return read ? read->Format("MMMM yyyy") : "";
}

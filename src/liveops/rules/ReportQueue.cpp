// ReportQueue.cpp: sends the oldest reports first, several at once.
#include "liveops/rules/ReportQueue.h"

#include "engine/core/DeviceInfo.h"
#include "engine/data/Json.h"
#include "online/api/OnlineManager.h"
#include "services/server/OnlineConfig.h"

struct LogMultiBodyData {
  FIELDS(LogMultiBodyData)
  std::vector<UserLiveOpsLogBodyData> logs;
};
FIELDS_OF(LogMultiBodyData, logs)

static constexpr const char* POST_USER_LOG_MULTI_API = "/tracking/userlogs";

// A report from before the first sign-in has no id. It belongs to the player who signs in next.
static bool IsAbout(const UserLiveOpsLogBodyData& report, const std::string& player) {
  return report.userid.empty() || report.userid == player;
}

bool ReportQueue::HasReportOfPlayer() const {
  return std::ranges::any_of(reports, [](const auto& report) { return IsAbout(report, OnlineManager::I->UserId()); });
}

void ReportQueue::Add(UserLiveOpsLogBodyData report) {
  reports.push_back(std::move(report));
  if (reports.size() > LIMIT_CACHE_TRACKING) {
    const bool isOnItsWay = onTheirWay > 0 && IsAbout(reports.front(), sender);
    if (isOnItsWay) onTheirWay--;
    reports.erase(reports.begin());
  }
  record.SetDataChanged();
  SendWhatWaits();
}

void ReportQueue::SendWhatWaits() {
  if (!IsSending() && HasReportOfPlayer() && DeviceInfo::Online()) sending = Send();
}

Task<> ReportQueue::Send() {
  bool goesOn = true;
  while (goesOn) {
    goesOn = co_await SendOldest();
    if (goesOn) goesOn = co_await WaitForMore();
  }
}

// Several reports often follow one another, and are then sent together. False if none has come for a while.
Task<bool> ReportQueue::WaitForMore() {
  constexpr int MOST_LOOKS = 10;
  constexpr double SECONDS_BETWEEN_LOOKS = 0.5;
  for (int looks = 0; looks < MOST_LOOKS && !HasReportOfPlayer(); looks++) co_await RealSeconds(SECONDS_BETWEEN_LOOKS);
  co_return HasReportOfPlayer();
}

// A report leaves the queue only when the server has it, or can't read it. False if the rest must wait for another attempt.
Task<bool> ReportQueue::SendOldest() {
  constexpr int TIMEOUT = 20;  // Seconds.
  co_await Until(&OnlineManager::CanRequestAPI);  // The player may not be signed in yet.
  const std::string player = OnlineManager::I->UserId();
  const size_t most = toSendAlone > 0 ? 1 : LIMIT_CACHE_SEND_TRACKING;
  LogMultiBodyData body;
  for (const UserLiveOpsLogBodyData& report : reports)
    if (IsAbout(report, player) && body.logs.size() < most) body.logs.push_back(report);
  if (body.logs.empty()) co_return true;  // Another player has signed in meanwhile.

  sender = player;
  onTheirWay = body.logs.size();
  const std::string url = OnlineConfig::GetURL(eOnlineDomainKey::TRACKING_DOMAIN) + POST_USER_LOG_MULTI_API;
  const std::string text = Json::Write(body);
  UWROptions options = UWROptions::Account(TIMEOUT);
  const UWRReply answer = co_await UWRManager::I->Send("POST", url, text, options);
  std::optional<ServerResponseData> reply;
  if (answer && !answer.text.empty()) reply = ReadReply<ServerResponseData>(answer.text);
  const bool isTaken = answer && (answer.text.empty() || (reply && reply->IsSuccess()));
  const bool isUnreadable = reply && reply->IsInvalidParam();
  const size_t sent = std::exchange(onTheirWay, 0);
  if (!isTaken && !isUnreadable) co_return false;

  const bool isOneOfThemDamaged = isUnreadable && sent > 1;
  if (isOneOfThemDamaged) {
    toSendAlone = sent;
    co_return true;
  }
  if (toSendAlone > 0) toSendAlone--;
  Drop(player, sent);
  record.SetDataChanged();
  co_return true;
}

// Removes this player's oldest reports.
void ReportQueue::Drop(const std::string& player, size_t count) {
  size_t dropped = 0;
  std::erase_if(reports, [&](const UserLiveOpsLogBodyData& report) {
    if (!IsAbout(report, player) || dropped == count) return false;
    dropped++;
    return true;
  });
}

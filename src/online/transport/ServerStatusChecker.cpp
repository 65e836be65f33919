/*
 * Asks the status server whether the game's servers are open and keeps the answer in one static
 * status. A check asks once; unless the answer is Active, a routine then repeats the question
 * until it is. Each change goes through SetStatus, which tells the listeners. Pauses depend on the
 * last answer: long ones for maintenance, short but growing ones where the status is unknown.
 */
#include "online/transport/ServerStatusChecker.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Random.h"
#include "online/records/AccountRecords.h"
#include "online/transport/OnlineConfig.h"
#include "online/transport/ServerAccount.h"
#include "online/transport/UWRManager.h"

ENUM_NAMES(eServerStatusType)
FIELDS_OF(ServerStatusChecker)

static constexpr const char* GET_STATE_API = "/info/gamestate?ver={0}&plat={1}&gameName={2}";
static constexpr const char* GET_STATE_TEST_API = "/info/gamestate/test?ver={0}&plat={1}&gameName={2}";
static constexpr const char* ANDROID = "and";

void ServerStatusChecker::OnCheckStatus() {
  if (I) I->CheckServerStatus(false);
}
void ServerStatusChecker::OnCheckUpdate() {
  if (I) I->CheckServerStatus(true);
}

void ServerStatusChecker::SetStatus(eServerStatusType status) {
  // Stored before the event, so a listener that asks IsServerActive or IsServerMaintain already
  // gets the new answer.
  eServerStatusType before = std::exchange(serverStatus, status);
  if (before != status) OnStatusChanged(before, status);
}

void ServerStatusChecker::CheckServerStatus(bool isStayActive) {
  // While the routine is repeating the question, a further check would add nothing.
  if (!DeviceInfo::Online() || crCheckServerStatus.Running()) return;
  // Unknown makes IsServerActive false at once, before the answer is here. With isStayActive the
  // old status holds until then.
  if (!isStayActive) SetStatus(eServerStatusType::Unknown);
  Check();
}

Task<> ServerStatusChecker::Check() {
  co_await GetServerStatus();
  // Looked at again after the wait, as another check may have started the routine meanwhile. If
  // the status is Active, the routine ends at its first test.
  if (!crCheckServerStatus.Running()) crCheckServerStatus = StartRoutine(CRServerStatusCheck());
}

Task<> ServerStatusChecker::GetServerStatus() {
  IsChecking = true;
  std::vector<std::string> values = {DeviceInfo::AppVersion(), ANDROID, OnlineConfig::GetValue(eOnlineDomainKey::GAME_NAME)};
  std::string url = OnlineConfig::GetURL(eOnlineDomainKey::STATUS_DOMAIN) +
                    OnlineConfig::FillPath(ServerAccount::IsBetaTester() ? GET_STATE_TEST_API : GET_STATE_API, values);
  UWRReply answer = co_await UWRManager::I->Send("GET", url);
  auto reply = ReadReply<ServerStatusData>(answer.text);
  if (reply && reply->IsSuccess()) {
    update = reply->data.update;
    SetStatus(reply->IsActive()     ? eServerStatusType::Active
              : reply->IsMaintain() ? eServerStatusType::Maintenance
                                    : eServerStatusType::Unknown);
  } else {
    // A reply that can't be read or reports no success replaces even Maintenance, so the shorter
    // pauses apply from then on.
    SetStatus(eServerStatusType::Unknown);
  }
  IsChecking = false;
}

// Perhaps he has just logged in on the hotel's page.
void ServerStatusChecker::OnApplicationPause(bool paused) { hasReturned |= !paused && !IsServerMaintain(); }

// Everybody's game asks at another moment, so that the servers are not overrun when they open again. Where they have said nothing,
// often only the line was bad, or a hotel's page stood in between: it is asked soon, then ever more rarely.
Routine ServerStatusChecker::CRServerStatusCheck() {
  // Without maintenance the waits are about 4 to 6 seconds, then 8 to 12, then 16 to 24. Once
  // `soon` has outgrown it, the random pause of 60 to 300 seconds is the limit.
  for (float soon = 5; !IsServerActive(); soon *= 2) {
    float pause = Random::Engine().Range(60.0f, 300.0f);
    if (!IsServerMaintain()) pause = std::min(pause, soon * Random::Engine().Range(0.8f, 1.2f));
    // Only a return during this wait may cut it short; an earlier one has had its question.
    hasReturned = false;
    double next = Clock::RealTime() + pause;
    co_await Until([this, next] { return hasReturned || Clock::RealTime() >= next; });
    // The pause may end without a network. Asking then would only fail, so the question waits for
    // the line.
    co_await Until([] { return DeviceInfo::Online(); });
    co_await GetServerStatus();
  }
}

// ServerStatusChecker.cpp: asks the status server, and tells what has changed.
#include "services/server/ServerStatusChecker.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Random.h"
#include "framework/util/TrueWhile.h"
#include "services/messages/AccountRecords.h"
#include "services/server/OnlineConfig.h"
#include "services/server/ServerAccount.h"
#include "services/server/UWRManager.h"

ENUM_NAMES(eServerStatusType)
FIELDS_OF(ServerStatusChecker)

static constexpr const char* GET_STATE_API = "/info/gamestate?ver={0}&plat={1}&gameName={2}";
static constexpr const char* GET_STATE_TEST_API = "/info/gamestate/test?ver={0}&plat={1}&gameName={2}";
static constexpr const char* ANDROID = "and";

void ServerStatusChecker::CheckOnceInAWhile(eMeanwhile meanwhile) {
  constexpr double PAUSE = 30;  // seconds
  if (!I || Clock::SinceStart() < I->nextCheck) return;
  I->nextCheck = Clock::SinceStart() + PAUSE;
  I->CheckServerStatus(meanwhile);
}
void ServerStatusChecker::OnCheckStatus() { CheckOnceInAWhile(eMeanwhile::Unknown); }
void ServerStatusChecker::OnNoAnswer() { CheckOnceInAWhile(eMeanwhile::Open); }
void ServerStatusChecker::OnCheckUpdate() {
  if (I) I->CheckServerStatus(eMeanwhile::Open);
}

void ServerStatusChecker::SetStatus(eServerStatusType status) {
  const eServerStatusType before = serverStatus;
  serverStatus = status;
  if (before != status) OnStatusChanged(before, status);
}

void ServerStatusChecker::CheckServerStatus(eMeanwhile meanwhile) {
  if (!DeviceInfo::Online() || isChecking || crCheckServerStatus.Running()) return;
  if (meanwhile == eMeanwhile::Unknown) SetStatus(eServerStatusType::Unknown);
  Check();
}

Task<> ServerStatusChecker::Check() {
  co_await GetServerStatus();
  if (!crCheckServerStatus.Running()) crCheckServerStatus = StartRoutine(CRServerStatusCheck());
}

Task<> ServerStatusChecker::GetServerStatus() {
  const TrueWhile checking(isChecking);
  std::vector<std::string> values = {DeviceInfo::AppVersion(), ANDROID, OnlineConfig::GetValue(eOnlineDomainKey::GAME_NAME)};
  std::string url = OnlineConfig::GetURL(eOnlineDomainKey::STATUS_DOMAIN) +
                    OnlineConfig::FillPath(ServerAccount::IsBetaTester() ? GET_STATE_TEST_API : GET_STATE_API, values);
  UWRReply answer = co_await UWRManager::I->Send("GET", url);
  auto reply = ReadReply<ServerStatusData>(answer.text);
  if (reply && reply->IsSuccess()) {
    newestUpdate = reply->data.update;
    if (reply->IsActive()) SetStatus(eServerStatusType::Active);
    else if (reply->IsMaintain()) SetStatus(eServerStatusType::Maintenance);
    else SetStatus(eServerStatusType::Unknown);
  } else {
    SetStatus(eServerStatusType::Unknown);
  }
}

// The player may have logged in to a network in another app, as on a hotel's page. Then the servers are asked at once.
void ServerStatusChecker::OnApplicationPause(bool paused) {
  if (!paused && !IsServerMaintain()) hasReturned = true;
}

// During maintenance each player's game asks at another moment, so that the servers are not overrun when they open again. If
// there was no answer at all, often only the line was bad: then it asks soon, and ever more rarely.
Routine ServerStatusChecker::CRServerStatusCheck() {
  constexpr float SHORTEST = 60, LONGEST = 300;  // seconds between two questions
  constexpr float FIRST_WITHOUT_ANSWER = 5;      // seconds; the next pause is twice as long, and so on
  for (float soon = FIRST_WITHOUT_ANSWER; !IsServerActive(); soon *= 2) {
    float pause = Random::Engine().Range(SHORTEST, LONGEST);
    if (!IsServerMaintain()) pause = std::min(pause, soon * Random::Engine().Range(0.8f, 1.2f));
    hasReturned = false;
    const double next = Clock::RealTime() + pause;
    co_await Until([this, next] { return hasReturned || Clock::RealTime() >= next; });
    co_await Until([] { return DeviceInfo::Online(); });
    co_await GetServerStatus();
  }
}

// DynamicLiveOpsManager.cpp: the server's list of live-ops, and the player's habits.
#include "liveops/rules/DynamicLiveOpsManager.h"

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "liveops/calendar/ServerLists.h"
#include "liveops/rules/DefaultLiveOpsManager.h"
#include "liveops/rules/DynamicLiveOpsConfigHandler.h"
#include "online/accounts/AuthenManager.h"
#include "player/GameData.h"
#include "services/server/TimeOnline.h"

// Asks the server which live-ops hold now, and keeps an entry for each registered type that has
// content. RefreshLiveOpsList picks one entry of the list per type, and OnListed or OnMissing
// compares it with the local one and tells the type's handler. When a handler downloads content,
// the result returns through DownloadSuccessed or DownloadFailed. Handlers must be registered by
// CheckRegisterLiveOpsList beforehand, since types without one are passed over. The player's
// habits, reached by SegData(), are saved by this class as well.
FIELDS_OF(DynamicLiveOpsManager, Data)

static constexpr const char* GET_LIVEOPS_LIST_API = "/liveops/list?clientVer={0}&country={1}";

// ---- The start

void DynamicLiveOpsManager::Init(const std::string& configPw) { DynamicLiveOpsConfigHandler::I->encPw = configPw; }

void DynamicLiveOpsManager::CheckRegisterLiveOpsList() {
  RegisterLiveOps(eDynamicLiveOpsType::Default, DefaultLiveOpsManager::I);
  OnLiveOpsUpdated.AddOnce(this, &DynamicLiveOpsManager::OnRulesUpdated);
  GameData::OnDayPlayedChanged.AddOnce(this, &DynamicLiveOpsManager::OnNewDay);
}

void DynamicLiveOpsManager::RefreshLocalData(bool onlineData, bool isOnlineDataUnchanged) {
  for (const auto& [type, handler] : registerLiveOpsDict) handler->RefreshLocalData(onlineData, isOnlineDataUnchanged);
}

// ---- The server's list

Task<> DynamicLiveOpsManager::UpdateDynamicLiveOps() {
  if (hasLiveOpsList) co_return;
  // The turn is taken before both waits, so RestartDynamicLiveOps can end it during either of
  // them, and a late answer is then dropped.
  const LatestCall::Turn turn = askingForList.Begin();
  co_await Until([] { return AuthenManager::IsAuthenedGuest(); });
  const std::string text = co_await ServerLists::Ask(eOnlineDomainKey::LIVEOPS_DOMAIN, GET_LIVEOPS_LIST_API);
  if (turn.IsOver()) co_return;  // The player has signed in anew meanwhile.
  const std::optional<DynamicLiveOpsData> reply = ReadReply<DynamicLiveOpsData>(text);
  if (!reply || !reply->IsSuccess()) {
    if (reply) reply->CheckServerStatus();
    // hasLiveOpsList stays false, so the next call asks again. The local entries are kept.
    for (const auto& [type, handler] : registerLiveOpsDict) handler->OnFailRequest();
    co_return;
  }
  // The clock is set before the list is read, because IsActive compares the entries' dates with
  // the time from TimeOnline.
  if (reply->serverTime > 0) TimeOnline::UpdateServerTime(reply->serverTime);
  hasLiveOpsList = true;
  RefreshLiveOpsList(reply->data);
}

void DynamicLiveOpsManager::RestartDynamicLiveOps() {
  askingForList.End();
  hasLiveOpsList = false;
}

// The active entry of this type that was changed last. None if the server has none.
static const DynamicLiveOpsInfo* NewestOf(eDynamicLiveOpsType type, const std::vector<DynamicLiveOpsInfo>& list) {
  const DynamicLiveOpsInfo* newest = nullptr;
  for (const DynamicLiveOpsInfo& info : list) {
    const bool isOfType = info.GetType() == type && info.IsActive();
    // Of entries with the same time, the first in the list wins: with 50, 80 and 80, it is the
    // second entry.
    if (isOfType && (!newest || info.lastupdate > newest->lastupdate)) newest = &info;
  }
  return newest;
}

void DynamicLiveOpsManager::RefreshLiveOpsList(const std::vector<DynamicLiveOpsInfo>& list) {
  for (const auto& [type, handler] : registerLiveOpsDict) {
    if (const DynamicLiveOpsInfo* info = NewestOf(type, list)) OnListed(type, *handler, *info);
    else OnMissing(type, *handler);
  }
  SetDataChanged();
}

void DynamicLiveOpsManager::OnListed(eDynamicLiveOpsType type, IDynamicLiveOpsData& handler, const DynamicLiveOpsInfo& info) {
  // The content on this device stays in use until the new one has arrived, even if that has another id.
  LocalDynamicLiveOpsInfo* local = FindLocal(type);
  // This must be worked out before the local entry is overwritten below. With local version 5, a
  // listed 4 or 5 needs no download, but a 6 does. An entry that isn't Running, as after an error
  // or an unfinished download, is fetched again.
  const bool isUnchanged = local && local->config.id == info.id && local->config.ver >= info.ver &&
                           local->status == eEventStatus::Running;
  if (!local) local = &Data.infos.emplace_back();
  local->config = info;
  if (isUnchanged) return handler.RefreshLocalData(true, true);
  // The status is set before the handler is called, because the handler may fail at once and set
  // Error, which must remain.
  local->status = eEventStatus::Updating;
  handler.OnUpdateConfig(*local);
}

void DynamicLiveOpsManager::OnMissing(eDynamicLiveOpsType type, IDynamicLiveOpsData& handler) {
  const size_t removed = std::erase_if(Data.infos,
                                       [type](const LocalDynamicLiveOpsInfo& info) { return info.config.GetType() == type; });
  if (removed == 0) return OnEventSegmentDataFailed();  // Without any content, nobody can tell the player's segments.
  handler.OnInactive();
  OnLiveOpsUpdated(type, true);
}

// The pointer leads into Data.infos. Don't keep it while entries are added, removed or loaded.
LocalDynamicLiveOpsInfo* DynamicLiveOpsManager::FindLocal(eDynamicLiveOpsType type) {
  for (LocalDynamicLiveOpsInfo& info : Data.infos)
    if (info.config.GetType() == type) return &info;
  return nullptr;
}

void DynamicLiveOpsManager::DownloadSuccessed(eDynamicLiveOpsType type, const std::string& id) {
  LocalDynamicLiveOpsInfo* local = FindLocal(type);
  // The list may have named other content for this type during the download. The archive doesn't
  // belong to the entry then, and counts as failed.
  if (!local || local->config.id != id) return DownloadFailed(type);
  // Status and name must be set before the handler refreshes, as it ignores an entry without a
  // stored name. For id "a7" in version 3, the name ends in "_a7_3".
  local->status = eEventStatus::Running;
  local->storedDataName = NameOf(type) + "_" + id + "_" + std::to_string(local->config.ver);
  SetDataChanged();
  (*registerLiveOpsDict.Find(type))->RefreshLocalData(true, false);
}

void DynamicLiveOpsManager::DownloadFailed(eDynamicLiveOpsType type) {
  if (IDynamicLiveOpsData* handler = registerLiveOpsDict.Get(type)) handler->OnFailDownload();
}

// ---- The record

void DynamicLiveOpsManager::SetStatData(const ProfileStatDataInfo& stat) {
  // The server's numbers replace the local habits as a whole; nothing is merged.
  SegData() = LiveOpsUserProfile::FromServer(stat);
  SetDataChanged();
}

void DynamicLiveOpsManager::UpdateProfileData() {
  const int64_t now = TimeOnline::Stopwatch();
  // Further calls within the same second don't mark the record as changed again.
  if (SegData().lastCloseGameTime == now) return;
  SegData().lastCloseGameTime = now;
  SetDataChanged();
}

std::string DynamicLiveOpsManager::GetData() { return Json::Write(Data); }
void DynamicLiveOpsManager::SetData(const std::string& data) { Data = Json::ReadNew<DynamicLiveOpsDataSave>(data); }
void DynamicLiveOpsManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("DynamicLiveOpsDataSave", this); }

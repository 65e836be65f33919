// DynamicLiveOpsManager.cpp: the server's list of live-ops, and the player's habits.
#include "liveops/DynamicLiveOpsManager.h"

#include "engine/core/DeviceInfo.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "liveops/DefaultLiveOpsManager.h"
#include "liveops/DynamicLiveOpsConfigHandler.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"
#include "online/transport/OnlineConfig.h"
#include "online/transport/ServerStatusChecker.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"

// Fetches the server's list of live-ops after the sign-in, keeps the newest active entry of each
// registered type in Data.infos, and tells that type's handler whether its content still holds,
// must be fetched or is gone. Handlers must be registered before a list is applied. The outcome of
// a fetch comes back through DownloadSuccessed or DownloadFailed. Only the first makes an entry
// Running, and only a Running entry can count as unchanged when a list comes.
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
  // A failed request leaves this unset, so a later call asks again.
  if (hasLiveOpsList) co_return;
  co_await Until([] { return AuthenManager::IsAuthenedGuest(); });
  std::optional<DynamicLiveOpsData> reply;
  if (ServerStatusChecker::IsServerActive()) {
    std::string url = OnlineConfig::GetURL(eOnlineDomainKey::LIVEOPS_DOMAIN) +
                      OnlineConfig::FillPath(GET_LIVEOPS_LIST_API, {DeviceInfo::AppVersion(), OnlineManager::I->GetCountryCode()});
    UWROptions options = UWROptions::Account();
    UWRReply answer = co_await UWRManager::I->Send("GET", url, "", options);
    if (answer) reply = ReadReply<DynamicLiveOpsData>(answer.text);
  }
  if (!reply || !reply->IsSuccess()) {
    if (reply) reply->CheckServerStatus();
    for (const auto& [type, handler] : registerLiveOpsDict) handler->OnFailRequest();
    co_return;
  }
  if (reply->serverTime > 0) TimeOnline::UpdateServerTime(reply->serverTime);
  hasLiveOpsList = true;
  RefreshLiveOpsList(reply->data);
}

void DynamicLiveOpsManager::RefreshLiveOpsList(const std::vector<DynamicLiveOpsInfo>& list) {
  Map<eDynamicLiveOpsType, const DynamicLiveOpsInfo*> newest;
  for (const DynamicLiveOpsInfo& info : list) {
    if (!registerLiveOpsDict.Contains(info.GetType()) || !info.IsActive()) continue;
    const DynamicLiveOpsInfo*& known = newest[info.GetType()];
    // On a tie the first entry stays: with lastupdate 100, 250 and 250 the second is taken. The
    // pointers lead into `list`, so it must outlive the map.
    if (!known || info.lastupdate > known->lastupdate) known = &info;
  }
  // Goes through the handlers and not the list, so that a type which the server has dropped is
  // noticed too.
  for (const auto& [type, handler] : registerLiveOpsDict) {
    const DynamicLiveOpsInfo* info = newest.Get(type);
    LocalDynamicLiveOpsInfo* local = FindLocal(type);
    if (!info && !local) {
      OnEventSegmentDataFailed();  // Without any content, nobody can tell the player's segments.
      continue;
    }
    if (!info) {
      // The distance from data() is the index to erase. `local` is invalid afterwards, and the
      // handler called next finds no entry through FindLocal.
      Data.infos.erase(Data.infos.begin() + (local - Data.infos.data()));
      handler->OnInactive();
      OnLiveOpsUpdated(type, true);
      continue;
    }
    // The content on this device stays in use until the new one has arrived, even if that has another id.
    const bool isUnchanged = local && local->config.id == info->id && local->config.ver >= info->ver &&
                             local->status == eEventStatus::Running;
    if (!local) local = &Data.infos.emplace_back();
    // isUnchanged has to be worked out before this overwrites the old id and version. With the
    // same id, Running and version 3 here, a 3 from the server is unchanged and a 4 is fetched.
    local->config = *info;
    if (isUnchanged) {
      handler->RefreshLocalData(true, true);
    } else {
      local->status = eEventStatus::Updating;
      handler->OnUpdateConfig(*local);
    }
  }
  SetDataChanged();
}

LocalDynamicLiveOpsInfo* DynamicLiveOpsManager::FindLocal(eDynamicLiveOpsType type) {
  for (LocalDynamicLiveOpsInfo& info : Data.infos)
    if (info.config.GetType() == type) return &info;
  return nullptr;
}

void DynamicLiveOpsManager::DownloadSuccessed(eDynamicLiveOpsType type, const std::string& id) {
  LocalDynamicLiveOpsInfo* local = FindLocal(type);
  // The list may have named another id while this one was loading. The late content doesn't make
  // the entry Running then.
  if (!local || local->config.id != id) return DownloadFailed(type);
  local->status = eEventStatus::Running;
  // For Default with id "a7" and version 3 this gives "Default_a7_3", so each version has a name
  // of its own.
  local->storedDataName = NameOf(type) + "_" + id + "_" + std::to_string(local->config.ver);
  SetDataChanged();
  (*registerLiveOpsDict.Find(type))->RefreshLocalData(true, false);
}

// Leaves the status as it is: an entry still at Updating goes to OnUpdateConfig again with the
// next list that names it, even if its version is the same.
void DynamicLiveOpsManager::DownloadFailed(eDynamicLiveOpsType type) {
  if (IDynamicLiveOpsData* handler = registerLiveOpsDict.Get(type)) handler->OnFailDownload();
}

// ---- The record

void DynamicLiveOpsManager::SetStatData(const ProfileStatDataInfo& stat) {
  // The server has the same values under other names.
  SegData() = {stat.firstPlayTime, stat.firstPayTime,  stat.lastPayTime,       stat.lastMonthUpdate, stat.totalPrice,
               stat.maxPricePay,   stat.monthPayCount, stat.lastMonthPayCount, stat.firstRVTime,     stat.lastRVTime,
               stat.totalRV,       stat.totalRVDay,    stat.maxRVDay,          stat.lastOpenTime,    stat.lastCloseTime};
  // The profile above is replaced as a whole and filled by position, so the order of the values
  // must follow the fields of LiveOpsUserProfile.
  SetDataChanged();
}

void DynamicLiveOpsManager::UpdateProfileData() {
  const int64_t now = TimeOnline::Stopwatch();
  if (SegData().lastCloseGameTime == now) return;
  SegData().lastCloseGameTime = now;
  SetDataChanged();
}

std::string DynamicLiveOpsManager::GetData() { return Json::Write(Data); }
void DynamicLiveOpsManager::SetData(const std::string& data) { Data = Json::ReadNew<DynamicLiveOpsDataSave>(data); }
void DynamicLiveOpsManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("DynamicLiveOpsDataSave", this); }

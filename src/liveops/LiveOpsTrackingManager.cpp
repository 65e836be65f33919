#include "liveops/LiveOpsTrackingManager.h"

#include "config/BoosterType.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "framework/core/SavedRecords.h"
#include "liveops/AdsTrackingData.h"
#include "liveops/LiveOpsAPIsImpl.h"
#include "liveops/eDynamicEventType.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"
#include "online/transport/InternetChecker.h"
#include "online/transport/OnlineConfig.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "services/analytics/AttributionAnalytics.h"
#include "services/analytics/ExportResourceManager.h"
#include "shop/sales/GameIAP.h"

FIELDS_OF(LiveOpsTrackingManager::LiveOpsTrackingDataSave, QueueLogs)
FIELDS_OF(LiveOpsTrackingManager, Data)

struct LogMultiBodyData {
  FIELDS(LogMultiBodyData)
  std::vector<UserLiveOpsLogBodyData> logs;
};
FIELDS_OF(LogMultiBodyData, logs)

static constexpr const char* POST_USER_LOG_MULTI_API = "/tracking/userlogs";
static constexpr size_t LONGEST_LIST = 128;  // characters
static constexpr int WAIT_DELAY_END = 10;    // looks at an empty queue before the sender rests
static constexpr double LOOK_EVERY = 0.5;

void LiveOpsTrackingManager::Awake() {
  DynamicEventManager::OnSetEventInfoData.Add(this, &LiveOpsTrackingManager::OnEventChosen);
  DynamicEventManager::OnSetAllEventInfoData.Add(this, &LiveOpsTrackingManager::OnAllEventsChosen);
  InternetChecker::OnInternetStatusChanged.Add(this, &LiveOpsTrackingManager::SendWhatWaits);
}

void LiveOpsTrackingManager::OnEventChosen(eDynamicEventType type, const DynamicEventManager::EventInfoData& data) {
  for (const DynamicEventTagInfo& tag : data.tagInfo) {
    if (!tag.IsTagABTest()) continue;
    if (!std::count(abTests.begin(), abTests.end(), tag.id)) abTests.push_back(tag.id);
    return;
  }
}

// ---- Reports

// Names between commas, as many as the server takes.
static std::string Joined(const std::vector<std::string>& names) {
  std::string list;
  for (const std::string& name : names) {
    if (list.size() + name.size() > LONGEST_LIST) break;
    list += (list.empty() ? "" : ",") + name;
  }
  return list;
}

static void AddKnown(LiveOpsTrackingManager::Values& values, const std::string& key, const std::string& value) {
  if (!value.empty()) values.Set(key, value);
}

void LiveOpsTrackingManager::OnAllEventsChosen() { PostLog_LoginUser(Joined(std::exchange(abTests, {}))); }

// The player's name and the ids of his device stay out: nobody has asked him yet.
bool LiveOpsTrackingManager::PostLog_LoginUser(const std::string& eventABTestIds) {
  if (std::exchange(isAlreadyTracking_Login, true)) return true;
  if (!OnlineManager::CanRequestAPI()) return false;
  Values values;
  AddKnown(values, "evABTest", eventABTestIds);
  GetLiveOps_TrackingInfo(values, true, true);
  AddKnown(values, "campaignTag", AttributionAnalytics::Campaign());
  AddKnown(values, "os", DeviceInfo::System());
  DateTime closed = GameData::I->LastCloseTime();
  values.Set("lastLogin", std::to_string((closed.Seconds() > 0 ? closed : TimeOnline::DateLocalNow()).Seconds()));
  Store("loginuser", values);
  return true;
}

bool LiveOpsTrackingManager::PostLog_EventUser(const std::string& eventId, const std::string& segment,
                                               const std::vector<std::string>& tags, const std::string& lastEventId) {
  if (eventId.empty()) return true;
  if (!OnlineManager::CanRequestAPI()) return false;
  Values values = {{"eventId", eventId}};
  AddKnown(values, "tags", Joined(tags));
  AddKnown(values, "lastEventId", lastEventId);
  GetLiveOps_TrackingInfo(values, false, false);
  AddKnown(values, "segment", segment);
  Store("eventuser", values);
  return true;
}

bool LiveOpsTrackingManager::PostLog_EventUser_ProgressionUpdate(const std::string& eventId, EVENT_PROGRESSION_TYPE progressionType,
                                                                 const std::string& progression, int activity) {
  if (eventId.empty()) return true;
  if (!OnlineManager::CanRequestAPI()) return false;
  Values values = {{"eventId", eventId}, {"ptype", std::to_string(int(progressionType))}};
  size_t wanted = progressionType == EVENT_PROGRESSION_TYPE::None          ? 0
                  : progressionType <= EVENT_PROGRESSION_TYPE::Leaderboard ? 1
                                                                           : 2;
  std::vector<std::string> parts = Text::Split(progression, ';');
  bool readable = parts.size() == wanted &&
                  std::all_of(parts.begin(), parts.end(), [](const auto& part) { return Text::ToInt(part).has_value(); });
  for (size_t i = 0; readable && i < wanted; i++) values.Set("pv_" + std::to_string(i + 1), std::to_string(*Text::ToInt(parts[i])));
  values.Set("actstat", std::to_string(activity));
  Store("eventuser_progression", values);
  return true;
}

bool LiveOpsTrackingManager::PostLog_Payment(const std::string& pack, float price, bool isFirstPay, const IapBuyLiveOpsInfo& info) {
  if (!OnlineManager::CanRequestAPI()) return false;
  Values values = {{"pack", pack},
                   {"price", ToText(price)},
                   {"firstPay", isFirstPay ? "1" : "0"},
                   {"payType", NameOf(info.type)},
                   {"eventId", info.eventId}};
  if (info.eventType != eDynamicEventType::None) values.Set("refer", NameOf(info.eventType));
  AddKnown(values, "screen", info.location);
  char time[17];
  std::snprintf(time, sizeof time, "%llX", static_cast<unsigned long long>(TimeOnline::Now()));
  values.Set("sessionId", OnlineManager::I->UserId() + "_" + time);
  for (const auto& [key, value] : info.liveOpsTrackingInfo) values.Set(key, value);
  AddKnown(values, "packId", info.packageId);
  AddKnown(values, "transId", info.transactionId);
  Store("paymentuser", values);
  return true;
}

// It waits for the network: the mates must have it.
void LiveOpsTrackingManager::PostLog_TeamGift(const std::string& eventId, const std::string& pack) {
  Values values = {{"eventId", eventId}, {"pack", pack}};
  AddKnown(values, "transId", GameIAP::PaidBy);  // the same payment may be reported again, from another device
  Store("teamgift", values);
}

// What he has got, spent and still holds.
static void AddResources(LiveOpsTrackingManager::Values& values) {
  using Amounts = ExportResourceManager::Amounts;
  using enum ePrimitiveRewardType;
  const Amounts got = ExportResourceManager::I->GetTotalSourceData(), used = ExportResourceManager::I->GetTotalSinkData();
  auto add = [&](const std::string& name, const std::string& place, int Amounts::* amount, int held) {
    values.Set(name + "_got" + place, std::to_string(got.*amount));
    values.Set(name + "_used" + place, std::to_string(used.*amount));
    values.Set(name + place, std::to_string(held));
  };
  auto held = [](ePrimitiveRewardType type) { return GameData::I->GetBoosterAmount(ConvertToBoosterType(type)); };
  auto heldPower = [](BoosterType type) { return GameData::I->GetRandomBoosterSave(type)->amount; };
  add("res", "_0", &Amounts::bomb, held(Bomb));
  add("res", "_1", &Amounts::rainbow, held(Rainbow));
  add("res", "_2", &Amounts::thunder, held(Thunder));
  add("res", "_3", &Amounts::laser, held(Laser));
  add("pwr", "_0", &Amounts::thunderBolt, heldPower(BoosterType::Boomerang));
  add("pwr", "_1", &Amounts::rocket, heldPower(BoosterType::RocketBall));
  add("pwr", "_2", &Amounts::colorBrush, heldPower(BoosterType::ColourBall));
  add("coin", "", &Amounts::coin, GameData::I->Coin());
}

void LiveOpsTrackingManager::GetLiveOps_TrackingInfo(Values& values, bool addResourceLog, bool addSegmentProfile) const {
  auto add = [&](const std::string& key, int value) { values.Set(key, std::to_string(value)); };
  const ProfileFullInfo& profile = OnlineManager::I->ProfileGame();
  AddKnown(values, "countryCode", profile.countryCode);
  add("val_0", profile.totalStar);
  add("val_1", profile.levelMax);
  add("val_2", profile.league);
  LiveOpsAPIsImpl& segments = *LiveOpsAPIsImpl::I;
  AddKnown(values, "segments", Joined(segments.AllocateSegmentList()));
  AddKnown(values, "seg_1", segments.GetCurrentSegmentByType(USER_SEGMENT_TYPE::PAYMENT));
  AddKnown(values, "seg_2", segments.GetCurrentSegmentByType(USER_SEGMENT_TYPE::ACTIVITY));

  if (addResourceLog) {
    GameData& player = *GameData::I;
    AddResources(values);
    add("com_0", player.DayPlayed() + 1);
    add("com_1", player.GetAverageSessionNumDaily());
    add("com_2", player.GetAverageTimeSession());
    using enum AdsTrackingData::eAdsRewardTrackType;
    int place = 0;
    for (auto type : {AdsContinue, AdsDailyChallenge, AdsX2Reward, AdsBooster, AdsPower, AdsLuckySpin, AdsFreeCoin})
      add("ad_" + std::to_string(place++), AdsTrackingData::I->GetAdsRewardViewData(type));
    add("ad_7", AdsTrackingData::I->Data.numShowAdsInter);
    add("ad_8", AdsTrackingData::I->GetAdsRewardViewData(AdsDailyBonus));
  }
  if (!addSegmentProfile) return;
  using namespace GProfileInt32Keys;
  int place = 0;
  for (const char* key : {Pay_TotalDay, Pay_PurchaseTime, Pay_PayLastMonth, Pay_PayPerMonth})
    add("pay_" + std::to_string(place++), segments.GetProfile(key));
  add("act_0", segments.GetProfile(Act_AvgTime));
}

// ---- The queue

void LiveOpsTrackingManager::Store(const std::string& logName, const Values& values) {
  eLiveOpsLogMode mode = AuthenManager::I->GetUserTestType() == eUserTestType::None ? eLiveOpsLogMode::Default
                                                                                    : eLiveOpsLogMode::Tester;
  Data.QueueLogs.emplace_back(OnlineManager::I->UserId(), logName, mode, values);
  if (Data.QueueLogs.size() > LIMIT_CACHE_TRACKING) Data.QueueLogs.erase(Data.QueueLogs.begin());
  SetDataChanged();
  SendWhatWaits();
}

// Those from before the first login belong to whoever that brings.
static bool IsAbout(const UserLiveOpsLogBodyData& log, const std::string& player) {
  return log.userid.empty() || log.userid == player;
}
bool LiveOpsTrackingManager::HasOwn() const {
  return std::ranges::any_of(Data.QueueLogs, [](const auto& log) { return IsAbout(log, OnlineManager::I->UserId()); });
}

// The oldest ones.
void LiveOpsTrackingManager::Remove(const std::string& player, size_t count) {
  size_t removed = 0;
  std::erase_if(Data.QueueLogs, [&](const auto& log) { return IsAbout(log, player) && removed++ < count; });
}

void LiveOpsTrackingManager::SendWhatWaits() {
  if (!isSending && HasOwn() && DeviceInfo::Online()) Send();
}

Task<> LiveOpsTrackingManager::SendBeforeLeaving() {
  constexpr double PATIENCE = 5;  // seconds
  if (!OnlineManager::CanRequestAPI()) co_return;
  SendWhatWaits();
  double end = Clock::SinceStart() + PATIENCE;
  co_await Until([this, end] { return !isSending || !HasOwn() || Clock::SinceStart() > end; });
}

// Goes on until there has been nothing for a while. Reports leave the queue once the server has them.
Task<> LiveOpsTrackingManager::Send() {
  isSending = true;
  std::string url = OnlineConfig::GetURL(eOnlineDomainKey::TRACKING_DOMAIN) + POST_USER_LOG_MULTI_API;
  for (int looks = 0; looks < WAIT_DELAY_END || HasOwn(); looks++) {
    if (!HasOwn()) {
      co_await RealSeconds(LOOK_EVERY);
      continue;
    }
    looks = -1;
    co_await Until(&OnlineManager::CanRequestAPI);  // the login may still be on its way
    std::string player = OnlineManager::I->UserId();
    LogMultiBodyData body;
    for (const UserLiveOpsLogBodyData& log : Data.QueueLogs)
      if (IsAbout(log, player) && body.logs.size() < LIMIT_CACHE_SEND_TRACKING) body.logs.push_back(log);
    if (body.logs.empty()) continue;  // he has become somebody else meanwhile
    std::string text = Json::Write(body);
    UWROptions options = UWROptions::Account(20);
    UWRReply answer = co_await UWRManager::I->Send("POST", url, text, options);
    std::optional<ServerResponseData> reply = answer && !answer.text.empty() ? ReadReply<ServerResponseData>(answer.text)
                                                                             : std::nullopt;
    bool taken = answer && (answer.text.empty() || (reply && reply->IsSuccess()));
    if (taken) Remove(player, body.logs.size());
    else if (reply && reply->IsInvalidParam()) Remove(player, Data.QueueLogs.size());  // the server can't read them
    SetDataChanged();
    if (!taken) break;
  }
  isSending = false;
}

std::string LiveOpsTrackingManager::GetData() { return Json::Write(Data); }
void LiveOpsTrackingManager::SetData(const std::string& data) { Data = Json::ReadNew<LiveOpsTrackingDataSave>(data); }
void LiveOpsTrackingManager::RegisterSaveData() { SavedRecords::RegisterDeviceData("LiveOpsTrackingDataSave", this); }

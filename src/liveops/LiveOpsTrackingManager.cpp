// LiveOpsTrackingManager.cpp: the contents of the reports, and the queue from which they are sent.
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

// Only the queue belongs to the record. The collected A/B tests and the two flags stay outside
// Data, so GetData doesn't write them.
FIELDS_OF(LiveOpsTrackingManager::LiveOpsTrackingDataSave, QueueLogs)
FIELDS_OF(LiveOpsTrackingManager, Data)

struct LogMultiBodyData {
  // The body of one request. Send fills it with copies, so the originals stay in the queue until
  // the answer is there.
  FIELDS(LogMultiBodyData)
  std::vector<UserLiveOpsLogBodyData> logs;
};
FIELDS_OF(LogMultiBodyData, logs)

static constexpr const char* POST_USER_LOG_MULTI_API = "/tracking/userlogs";
static constexpr size_t LONGEST_LIST = 128;  // Characters that the server takes.

// The first handler gathers the A/B tests event by event, and the second puts them into the login
// report. The third takes up the queue again when the network changes.
void LiveOpsTrackingManager::Awake() {
  DynamicEventManager::OnSetEventInfoData.Add(this, &LiveOpsTrackingManager::OnEventChosen);
  DynamicEventManager::OnSetAllEventInfoData.Add(this, &LiveOpsTrackingManager::OnAllEventsChosen);
  InternetChecker::OnInternetStatusChanged.Add(this, &LiveOpsTrackingManager::SendWhatWaits);
}

void LiveOpsTrackingManager::OnEventChosen(eDynamicEventType type, const DynamicEventManager::EventInfoData& data) {
  for (const DynamicEventTagInfo& tag : data.tagInfo) {
    // The return below ends the search at the first A/B tag, so an event adds one id at most. An
    // id that two events share is listed once.
    if (!tag.IsTagABTest()) continue;
    if (!std::count(abTests.begin(), abTests.end(), tag.id)) abTests.push_back(tag.id);
    return;
  }
}

// ---- Reports

// Joins the names by commas, as many as the server takes.
static std::string Joined(const std::vector<std::string>& names) {
  std::string list;
  for (const std::string& name : names) {
    // A name goes in whole or not at all. The first one that doesn't fit ends the list, even if a
    // shorter one follows.
    if (list.size() + name.size() > LONGEST_LIST) break;
    list += (list.empty() ? "" : ",") + name;
  }
  return list;
}

// Leaves the key out when its value is empty, so the report has no entry for what isn't known.
static void AddKnown(LiveOpsTrackingManager::Values& values, const std::string& key, const std::string& value) {
  if (!value.empty()) values.Set(key, value);
}

void LiveOpsTrackingManager::OnAllEventsChosen() {
  // Joined makes its own text, so the ids can be cleared before the report is written. The next
  // round of events then starts with an empty list.
  const std::string names = Joined(abTests);
  abTests.clear();
  PostLog_LoginUser(names);
}

// The report contains neither the player's name nor the ids of the device, since the player hasn't agreed to that yet.
bool LiveOpsTrackingManager::PostLog_LoginUser(const std::string& eventABTestIds) {
  // The flag isn't saved, so it limits the login report to one for each run of the game.
  if (isAlreadyTracking_Login) return true;
  isAlreadyTracking_Login = true;
  if (!OnlineManager::CanRequestAPI()) return false;
  Values values;
  AddKnown(values, "evABTest", eventABTestIds);
  GetLiveOps_TrackingInfo(values, true, true);
  AddKnown(values, "campaignTag", AttributionAnalytics::Campaign());
  AddKnown(values, "os", DeviceInfo::System());
  DateTime closed = GameData::I->LastCloseTime();
  // A closing time of 0 means that none is known, and the present local time takes its place.
  values.Set("lastLogin", std::to_string((closed.Seconds() > 0 ? closed : TimeOnline::DateLocalNow()).Seconds()));
  Store("loginuser", values);
  return true;
}

bool LiveOpsTrackingManager::PostLog_EventUser(const std::string& eventId, const std::string& segment,
                                               const std::vector<std::string>& tags, const std::string& lastEventId) {
  // Without an event there is nothing to report, which counts as done and not as a failure.
  if (eventId.empty()) return true;
  if (!OnlineManager::CanRequestAPI()) return false;
  Values values = {{"eventId", eventId}};
  AddKnown(values, "tags", Joined(tags));
  AddKnown(values, "lastEventId", lastEventId);
  // Both flags are off: this report carries the basic values and segments, but no resources and no
  // payment profile.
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
  // "50" is one part, "3;31" are two. A progress that has other parts, or isn't made of numbers, is left out.
  size_t partCount = 2;
  // This relies on the order of the enum: kinds after None up to Leaderboard have one part, later
  // ones two. A new kind must be placed accordingly.
  if (progressionType == EVENT_PROGRESSION_TYPE::None) partCount = 0;
  else if (progressionType <= EVENT_PROGRESSION_TYPE::Leaderboard) partCount = 1;
  const std::vector<std::string> parts = Text::Split(progression, ';');
  // All parts count or none. For a kind with two parts, "3;31" gives pv_1 = 3 and pv_2 = 31, while
  // "3;x" or "3" gives neither. The report is stored in each case, with its type and activity.
  const bool isReadable = parts.size() == partCount &&
                          std::ranges::all_of(parts, [](const std::string& part) { return Text::ToInt(part).has_value(); });
  for (size_t i = 0; isReadable && i < partCount; i++)
    values.Set("pv_" + std::to_string(i + 1), std::to_string(*Text::ToInt(parts[i])));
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
  // A 64-bit number has up to 16 hex digits, and the end of the text takes one more. A time of 255
  // is written as "FF".
  char time[17];
  std::snprintf(time, sizeof time, "%llX", static_cast<unsigned long long>(TimeOnline::Now()));
  values.Set("sessionId", OnlineManager::I->UserId() + "_" + time);
  for (const auto& [key, value] : info.liveOpsTrackingInfo) values.Set(key, value);
  AddKnown(values, "packId", info.packageId);
  AddKnown(values, "transId", info.transactionId);
  Store("paymentuser", values);
  return true;
}

// Unlike other reports, this one is stored even before the game is ready for reports, since the team must get its gift.
void LiveOpsTrackingManager::PostLog_TeamGift(const std::string& eventId, const std::string& pack) {
  Values values = {{"eventId", eventId}, {"pack", pack}};
  AddKnown(values, "transId", GameIAP::PaidBy());  // Another device may report the same payment again.
  Store("teamgift", values);
}

// What the player has received, spent and still holds.
static void AddResources(LiveOpsTrackingManager::Values& values) {
  using Amounts = ExportResourceManager::Amounts;
  using enum ePrimitiveRewardType;
  const Amounts got = ExportResourceManager::I->GetTotalSourceData(), used = ExportResourceManager::I->GetTotalSinkData();
  // Writes three values for one resource. "res" with "_0" becomes res_got_0, res_used_0 and res_0;
  // "coin" has no place and becomes coin_got, coin_used and coin. The member pointer reads the
  // same field from both totals, so received and spent can't get mixed up.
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

// The basic values are always added, the rest by flag: the login report asks for both groups.
// Callers here check CanRequestAPI first, since the profile and the segments are read without a
// check.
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
    // Sent counting from 1: DayPlayed of 0 is reported as day 1.
    add("com_0", player.DayPlayed() + 1);
    add("com_1", player.GetAverageSessionNumDaily());
    add("com_2", player.GetAverageTimeSession());
    using enum AdsTrackingData::eAdsRewardTrackType;
    // The position in the list makes the key: AdsContinue is ad_0 and AdsFreeCoin is ad_6. A type
    // inserted here would shift those behind it and run into ad_7 and ad_8, which are set by hand
    // below.
    int place = 0;
    for (auto type : {AdsContinue, AdsDailyChallenge, AdsX2Reward, AdsBooster, AdsPower, AdsLuckySpin, AdsFreeCoin})
      add("ad_" + std::to_string(place++), AdsTrackingData::I->GetAdsRewardViewData(type));
    add("ad_7", AdsTrackingData::I->Data.numShowAdsInter);
    add("ad_8", AdsTrackingData::I->GetAdsRewardViewData(AdsDailyBonus));
  }
  if (!addSegmentProfile) return;
  using namespace GProfileInt32Keys;
  // Here too the order makes the keys, from pay_0 to pay_3.
  int place = 0;
  for (const char* key : {Pay_TotalDay, Pay_PurchaseTime, Pay_PayLastMonth, Pay_PayPerMonth})
    add("pay_" + std::to_string(place++), segments.GetProfile(key));
  add("act_0", segments.GetProfile(Act_AvgTime));
}

// ---- The queue

void LiveOpsTrackingManager::Store(const std::string& logName, const Values& values) {
  // The mode is fixed when the report is stored, as is the player's id, so a later change of
  // player doesn't alter reports that wait.
  const bool isTester = AuthenManager::I->GetUserTestType() != eUserTestType::None;
  const eLiveOpsLogMode mode = isTester ? eLiveOpsLogMode::Tester : eLiveOpsLogMode::Default;
  Data.QueueLogs.emplace_back(OnlineManager::I->UserId(), logName, mode, values);
  // When the 201st report comes in, the oldest one goes, whichever player it is about.
  if (Data.QueueLogs.size() > LIMIT_CACHE_TRACKING) Data.QueueLogs.erase(Data.QueueLogs.begin());
  SetDataChanged();
  // While Send is running this starts nothing, as its loop finds the new report by itself.
  SendWhatWaits();
}

// A report from before the first sign-in has no id. It belongs to the player who signs in next.
static bool IsAbout(const UserLiveOpsLogBodyData& log, const std::string& player) {
  return log.userid.empty() || log.userid == player;
}
// Reports of other players don't count, so this can be false although the queue isn't empty.
bool LiveOpsTrackingManager::HasReportOfPlayer() const {
  return std::ranges::any_of(Data.QueueLogs, [](const auto& log) { return IsAbout(log, OnlineManager::I->UserId()); });
}

// Takes away the first `count` reports of this player and keeps the order of the rest. With A1,
// B1, A2, A3 in the queue, player A and a count of 2 leave B1 and A3. It must choose by IsAbout
// from the front, just as Send does, so that both mean the same reports.
void LiveOpsTrackingManager::RemoveOldest(const std::string& player, size_t count) {
  size_t removed = 0;
  // The counter is captured by reference, since the algorithm may copy the predicate.
  std::erase_if(Data.QueueLogs, [&](const UserLiveOpsLogBodyData& log) {
    if (!IsAbout(log, player) || removed == count) return false;
    removed++;
    return true;
  });
}

void LiveOpsTrackingManager::SendWhatWaits() {
  // isSending keeps it to one loop at a time; two would send the same reports twice.
  if (!isSending && HasReportOfPlayer() && DeviceInfo::Online()) Send();
}

Task<> LiveOpsTrackingManager::SendBeforeLeaving() {
  constexpr double LONGEST_WAIT = 5;  // Seconds.
  if (!OnlineManager::CanRequestAPI()) co_return;
  SendWhatWaits();
  const double giveUpTime = Clock::SinceStart() + LONGEST_WAIT;
  // An empty queue ends the wait too, because Send stays busy for about five seconds after its
  // last report. The time limit keeps a slow server from holding up the player.
  co_await Until([this, giveUpTime] { return !isSending || !HasReportOfPlayer() || Clock::SinceStart() > giveUpTime; });
}

// Goes on until the queue has been empty for a while. A report leaves the queue only when the server has it, or can't read
// it.
Task<> LiveOpsTrackingManager::Send() {
  constexpr int MOST_LOOKS_AT_EMPTY_QUEUE = 10;
  constexpr double SECONDS_BETWEEN_LOOKS = 0.5;
  constexpr int TIMEOUT = 20;  // Seconds.
  // Set before the first wait, so that calls made in the meantime don't start a second loop.
  isSending = true;
  const std::string url = OnlineConfig::GetURL(eOnlineDomainKey::TRACKING_DOMAIN) + POST_USER_LOG_MULTI_API;
  int looksAtEmptyQueue = 0;
  // Ten looks, half a second apart, make about five seconds without a report before the loop ends.
  // The second condition catches a report that came during the last pause.
  while (looksAtEmptyQueue < MOST_LOOKS_AT_EMPTY_QUEUE || HasReportOfPlayer()) {
    if (!HasReportOfPlayer()) {
      looksAtEmptyQueue++;
      co_await RealSeconds(SECONDS_BETWEEN_LOOKS);
      continue;
    }
    looksAtEmptyQueue = 0;
    co_await Until(&OnlineManager::CanRequestAPI);  // The player may not be signed in yet.
    // Read after the wait and kept for the whole round. If someone else signs in before the answer
    // comes, the reports removed are still those of the player for whom they were sent.
    const std::string player = OnlineManager::I->UserId();
    LogMultiBodyData body;
    // Picks the oldest 20 at most; further ones go in the next round.
    for (const UserLiveOpsLogBodyData& log : Data.QueueLogs)
      if (IsAbout(log, player) && body.logs.size() < LIMIT_CACHE_SEND_TRACKING) body.logs.push_back(log);
    if (body.logs.empty()) continue;  // Another player has signed in meanwhile.

    const std::string text = Json::Write(body);
    UWROptions options = UWROptions::Account(TIMEOUT);
    UWRReply answer = co_await UWRManager::I->Send("POST", url, text, options);
    std::optional<ServerResponseData> reply;
    if (answer && !answer.text.empty()) reply = ReadReply<ServerResponseData>(answer.text);
    // An answer without text counts as success. One with text must be readable and report success.
    const bool isTaken = answer && (answer.text.empty() || (reply && reply->IsSuccess()));
    const bool isUnreadable = reply && reply->IsInvalidParam();
    // Taken reports go by the number sent, so later ones stay. After an invalid-parameter reply,
    // the size of the whole queue serves as a count that sets no limit, and all reports of this
    // player go.
    if (isTaken) RemoveOldest(player, body.logs.size());
    else if (isUnreadable) RemoveOldest(player, Data.QueueLogs.size());
    SetDataChanged();
    // After a failure there is no new try in this loop. What is left waits for the next call of
    // SendWhatWaits, such as from Store or a change of the network.
    if (!isTaken) break;
  }
  isSending = false;
}

std::string LiveOpsTrackingManager::GetData() { return Json::Write(Data); }
void LiveOpsTrackingManager::SetData(const std::string& data) { Data = Json::ReadNew<LiveOpsTrackingDataSave>(data); }
// Kept as data of the device, since reports of several players can wait in the same queue.
void LiveOpsTrackingManager::RegisterSaveData() { SavedRecords::RegisterDeviceData("LiveOpsTrackingDataSave", this); }

// LiveOpsTrackingManager.cpp: the contents of the reports.
#include "liveops/rules/LiveOpsTrackingManager.h"

#include "config/BoosterType.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "framework/core/SavedRecords.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/AdsTrackingData.h"
#include "liveops/rules/LiveOpsAPIsImpl.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "sales/GameIAP.h"
#include "services/analytics/AttributionAnalytics.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/server/InternetChecker.h"
#include "services/server/OnlineConfig.h"
#include "services/server/TimeOnline.h"

// Each report is a map of texts that a PostLog method fills and hands to Store, which adds the
// user's id and the log mode and puts it in the queue. AddPlayer, AddResources and AddHabits write
// the blocks that several reports share. The PostLog methods that return a bool store nothing
// while OnlineManager::CanRequestAPI says no. The ids of A/B tests gather in abTests while events
// are chosen, and are handed to the login report when all are. The list of waiting reports is
// Data.QueueLogs, which GetData writes and SetData restores.
FIELDS_OF(LiveOpsTrackingManager::LiveOpsTrackingDataSave, QueueLogs)
FIELDS_OF(LiveOpsTrackingManager, Data)

static constexpr size_t LONGEST_LIST = 128;  // Characters that the server takes.

void LiveOpsTrackingManager::Awake() {
  DynamicEventManager::OnSetEventInfoData.Add(this, &LiveOpsTrackingManager::OnEventChosen);
  DynamicEventManager::OnSetAllEventInfoData.Add(this, &LiveOpsTrackingManager::OnAllEventsChosen);
  InternetChecker::OnInternetStatusChanged.Add(this, &LiveOpsTrackingManager::SendWhatWaits);
}

void LiveOpsTrackingManager::OnEventChosen(eDynamicEventType type, const EventInfoData& data) {
  for (const DynamicEventTagInfo& tag : data.tagInfo) {
    // An event counts for its first A/B tag alone: the return below ends the loop even if that id
    // is already in the list. Tags before it that are for something else are skipped.
    if (!tag.IsTagABTest()) continue;
    if (!std::count(abTests.begin(), abTests.end(), tag.id)) abTests.push_back(tag.id);
    return;
  }
}

// Joins the names by commas, as many as the server takes.
static std::string Joined(const std::vector<std::string>& names) {
  std::string list;
  for (const std::string& name : names) {
    // A name goes in whole or not at all, and the first that is too long for the list ends it, so
    // shorter names after it are left out too. If even the very first is too long, the result is
    // empty and AddKnown drops the key.
    if (list.size() + name.size() > LONGEST_LIST) break;
    list += (list.empty() ? "" : ",") + name;
  }
  return list;
}

static void AddKnown(LiveOpsTrackingManager::Values& values, const std::string& key, const std::string& value) {
  // The report then lacks the key instead of holding an empty text.
  if (!value.empty()) values.Set(key, value);
}

// ---- What several reports tell of the player

static void AddPlayer(LiveOpsTrackingManager::Values& values) {
  const ProfileFullInfo& profile = OnlineManager::I->ProfileGame();
  AddKnown(values, "countryCode", profile.countryCode);
  values.Set("val_0", std::to_string(profile.totalStar));
  values.Set("val_1", std::to_string(profile.levelMax));
  values.Set("val_2", std::to_string(profile.league));
  LiveOpsAPIsImpl& segments = *LiveOpsAPIsImpl::I;
  AddKnown(values, "segments", Joined(segments.AllocateSegmentList()));
  AddKnown(values, "seg_1", segments.GetCurrentSegmentByType(USER_SEGMENT_TYPE::PAYMENT));
  AddKnown(values, "seg_2", segments.GetCurrentSegmentByType(USER_SEGMENT_TYPE::ACTIVITY));
}

// What the player has received, spent and still holds, how often the player plays, and which videos the player watches.
static void AddResources(LiveOpsTrackingManager::Values& values) {
  using Amounts = ExportResourceManager::Amounts;
  using enum ePrimitiveRewardType;
  GameData& player = *GameData::I;
  const Amounts got = ExportResourceManager::I->GetTotalSourceData(), used = ExportResourceManager::I->GetTotalSinkData();
  auto add = [&](const std::string& key, int value) { values.Set(key, std::to_string(value)); };
  // Writes three keys for one thing: bombs give res_got_0, res_used_0 and res_0, while coins,
  // which have no place, give coin_got, coin_used and coin.
  auto addThing = [&](const std::string& name, const std::string& place, int gotAmount, int usedAmount, int heldAmount) {
    add(name + "_got" + place, gotAmount);
    add(name + "_used" + place, usedAmount);
    add(name + place, heldAmount);
  };
  auto held = [](ePrimitiveRewardType type) { return GameData::I->GetBoosterAmount(ConvertToBoosterType(type)); };
  auto heldPower = [](BoosterType type) { return GameData::I->GetRandomBoosterSave(type)->amount; };
  addThing("res", "_0", got.bomb, used.bomb, held(Bomb));
  addThing("res", "_1", got.rainbow, used.rainbow, held(Rainbow));
  addThing("res", "_2", got.thunder, used.thunder, held(Thunder));
  addThing("res", "_3", got.laser, used.laser, held(Laser));
  // The totals and BoosterType name these three differently, so the pairing here is what ties
  // thunderBolt to Boomerang, rocket to RocketBall and colorBrush to ColourBall.
  addThing("pwr", "_0", got.thunderBolt, used.thunderBolt, heldPower(BoosterType::Boomerang));
  addThing("pwr", "_1", got.rocket, used.rocket, heldPower(BoosterType::RocketBall));
  addThing("pwr", "_2", got.colorBrush, used.colorBrush, heldPower(BoosterType::ColourBall));
  addThing("coin", "", got.coin, used.coin, player.Coin());

  add("com_0", player.DayPlayed() + 1);
  add("com_1", player.GetAverageSessionNumDaily());
  add("com_2", player.GetAverageTimeSession());

  using enum AdsTrackingData::eAdsRewardTrackType;
  // The order of the list makes the keys: AdsContinue is ad_0 and AdsFreeCoin ad_6. A type added
  // in the middle would move the later ones to other keys, and one added at the end would clash
  // with ad_7 below.
  int place = 0;
  for (auto type : {AdsContinue, AdsDailyChallenge, AdsX2Reward, AdsBooster, AdsPower, AdsLuckySpin, AdsFreeCoin})
    add("ad_" + std::to_string(place++), AdsTrackingData::I->GetAdsRewardViewData(type));
  add("ad_7", AdsTrackingData::I->Data.numShowAdsInter);
  add("ad_8", AdsTrackingData::I->GetAdsRewardViewData(AdsDailyBonus));
}

static void AddHabits(LiveOpsTrackingManager::Values& values) {
  using namespace GProfileInt32Keys;
  const LiveOpsAPIsImpl& segments = *LiveOpsAPIsImpl::I;
  auto add = [&](const char* key, const char* habit) { values.Set(key, std::to_string(segments.GetProfile(habit))); };
  add("pay_0", Pay_TotalDay);
  add("pay_1", Pay_PurchaseTime);
  add("pay_2", Pay_PayLastMonth);
  add("pay_3", Pay_PayPerMonth);
  add("act_0", Act_AvgTime);
}

void LiveOpsTrackingManager::GetLiveOps_TrackingInfo(Values& values, bool addResourceLog, bool addSegmentProfile) const {
  AddPlayer(values);
  if (addResourceLog) AddResources(values);
  if (addSegmentProfile) AddHabits(values);
}

// ---- Reports

void LiveOpsTrackingManager::OnAllEventsChosen() {
  // The names are joined before the list is emptied for the next round. If the login report has
  // been dealt with already, PostLog_LoginUser returns at once and does nothing with them.
  const std::string names = Joined(abTests);
  abTests.clear();
  PostLog_LoginUser(names);
}

// The report contains neither the player's name nor the ids of the device, since the player hasn't agreed to that yet.
bool LiveOpsTrackingManager::PostLog_LoginUser(const std::string& eventABTestIds) {
  // The flag isn't part of the saved data, so it holds for one run of the game.
  if (isAlreadyTracking_Login) return true;
  isAlreadyTracking_Login = true;
  if (!OnlineManager::CanRequestAPI()) return false;
  Values values;
  AddKnown(values, "evABTest", eventABTestIds);
  AddPlayer(values);
  AddResources(values);
  AddHabits(values);
  AddKnown(values, "campaignTag", AttributionAnalytics::Campaign());
  AddKnown(values, "os", DeviceInfo::System());
  DateTime closed = GameData::I->LastCloseTime();
  // A close time of 0 means there is none to report, and the present local time is sent in its
  // place.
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
  AddPlayer(values);
  // The segment that the caller names goes under "segment". It doesn't touch "segments", under
  // which AddPlayer puts the player's whole list.
  AddKnown(values, "segment", segment);
  Store("eventuser", values);
  return true;
}

// How many numbers PercentText gives for an event of this kind.
static size_t PartCount(EVENT_PROGRESSION_TYPE type) {
  switch (type) {
    case EVENT_PROGRESSION_TYPE::None: return 0;
    case EVENT_PROGRESSION_TYPE::Milestone:
    case EVENT_PROGRESSION_TYPE::Leaderboard: return 1;
    case EVENT_PROGRESSION_TYPE::Round:
    case EVENT_PROGRESSION_TYPE::Round1VS1:
    case EVENT_PROGRESSION_TYPE::Combo: return 2;
  }
  return 0;
}

bool LiveOpsTrackingManager::PostLog_EventUser_ProgressionUpdate(const std::string& eventId, EVENT_PROGRESSION_TYPE progressionType,
                                                                 const std::string& progression, int activity) {
  if (eventId.empty()) return true;
  if (!OnlineManager::CanRequestAPI()) return false;
  Values values = {{"eventId", eventId}, {"ptype", std::to_string(int(progressionType))}};
  // "50" is one part, "3;31" are two. A progress that has other parts, or isn't made of numbers, is left out.
  const std::vector<std::string> parts = Text::Split(progression, ';');
  // With Round, "3;31" gives pv_1 = 3 and pv_2 = 31. With Milestone the same text has one part too
  // many, so no pv_ key is set, but ptype and actstat are still sent.
  const bool isReadable = parts.size() == PartCount(progressionType) &&
                          std::ranges::all_of(parts, [](const std::string& part) { return Text::ToInt(part).has_value(); });
  for (size_t i = 0; isReadable && i < parts.size(); i++)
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
  // A number of 64 bits takes up to 16 hexadecimal digits, and the last place is for the closing
  // zero.
  char time[17];
  std::snprintf(time, sizeof time, "%llX", static_cast<unsigned long long>(TimeOnline::Now()));
  values.Set("sessionId", OnlineManager::I->UserId() + "_" + time);
  // The caller's own entries come after the fields above and before packId and transId, so the
  // order matters if one of them uses the same key.
  for (const auto& [key, value] : info.liveOpsTrackingInfo) values.Set(key, value);
  AddKnown(values, "packId", info.packageId);
  AddKnown(values, "transId", info.transactionId);
  Store("paymentuser", values);
  return true;
}

// Unlike other reports, this one is stored even before the game is ready for reports, since the team must get its gift.
void LiveOpsTrackingManager::PostLog_TeamGift(const std::string& eventId, const std::string& pack, const std::string& team) {
  Values values = {{"eventId", eventId}, {"pack", pack}};
  AddKnown(values, "team", team);
  AddKnown(values, "transId", GameIAP::PaidBy());  // Another device may report the same payment again.
  Store("teamgift", values);
}

// ---- Sending

void LiveOpsTrackingManager::Store(const std::string& logName, const Values& values) {
  // The user's id and the mode are fixed when the report is stored, not when it is sent. So a
  // report that waits still belongs to the player it tells of, even if another has signed in by
  // then.
  const bool isTester = AuthenManager::I->GetUserTestType() != eUserTestType::None;
  const eLiveOpsLogMode mode = isTester ? eLiveOpsLogMode::Tester : eLiveOpsLogMode::Default;
  queue.Add(UserLiveOpsLogBodyData(OnlineManager::I->UserId(), logName, mode, values));
}

Task<> LiveOpsTrackingManager::SendBeforeLeaving() {
  constexpr double LONGEST_WAIT = 5;  // Seconds.
  if (!OnlineManager::CanRequestAPI()) co_return;
  // This must come before the wait, which ends at once if the queue isn't sending.
  queue.SendWhatWaits();
  const double giveUpTime = Clock::SinceStart() + LONGEST_WAIT;
  // Whichever comes first ends the wait: the queue is idle, no report of this player is left, or
  // the time is up. Begun at 100 seconds, the wait is given up once the clock has passed 105.
  co_await Until(
      [this, giveUpTime] { return !queue.IsSending() || !queue.HasReportOfPlayer() || Clock::SinceStart() > giveUpTime; });
}

std::string LiveOpsTrackingManager::GetData() { return Json::Write(Data); }
// The queue was given Data.QueueLogs when this object was built, so what is read is assigned into
// the same Data rather than kept in another object.
void LiveOpsTrackingManager::SetData(const std::string& data) { Data = Json::ReadNew<LiveOpsTrackingDataSave>(data); }
void LiveOpsTrackingManager::RegisterSaveData() { SavedRecords::RegisterDeviceData("LiveOpsTrackingDataSave", this); }

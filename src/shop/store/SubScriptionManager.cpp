// SubScriptionManager.cpp: follows what the store says of the subscription, gives the daily gift, and counts what was paid.
#include "shop/store/SubScriptionManager.h"

#include <cmath>

#include "config/BoosterType.h"
#include "config/SubScriptionConfig.h"
#include "config/ePrimitiveRewardType.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "online/records/ProfileRecords.h"
#include "player/FreeAgain.h"
#include "player/GameDataProfile.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/store/IAPManager.h"
#include "startup/GameManager.h"

FIELDS_OF(SubScriptionManager::SubSaveInfo, Id, Name, StartDate, EndDate)
FIELDS_OF(SubScriptionManager::SaveGameData, CounterDay, MultipDailyReward, StatusEventSubScription, IsViewSubScription,
          IsSignUpBonus, currentInfo, ExpireDate, HasCancelFreeTrial, IdNewSub, totalPaidBefore, SubSaveInfos, LastProductInfo)
FIELDS_OF(SubScriptionManager, mData, indexCheatDay)
METHODS_OF(SubScriptionManager, IsHaveSubScription, GetCounterDay, GetTotalPurchaseTime)

bool SubScriptionManager::IsHaveSubScription() const { return GameManager::IsPremium || mData.StatusEventSubScription; }

// Unlike IsHaveSubScription, this leaves GameManager::IsPremium out. After the end, any entry in
// the history counts as paid, unless a cancelled trial was noted.
bool SubScriptionManager::HasUserPaidForSubscription() const {
  return mData.StatusEventSubScription || (!mData.HasCancelFreeTrial && !mData.SubSaveInfos.empty());
}

// The factor belongs to the older rules: 2 while the subscription runs, 1 after its end. The newer
// rules ignore what is saved.
int SubScriptionManager::GetMultipDailyReward() const {
  return GameRemoteConfig::I->isNewRewardsVip() ? 1 : mData.MultipDailyReward;
}

void SubScriptionManager::SetCurrentInfo(const PackageInfo& pack) {
  // The record gets a copy of its own, so later changes in the catalogue don't reach it.
  Change(mData.currentInfo, std::make_shared<PackageInfo>(pack));
}

// ---- Bought

void SubScriptionManager::OnPaid(const PackageInfo& pack) {
  SetCurrentInfo(pack);
  SaveSubInfo(pack.PackageName);
  GameDataProfile::I->AddVipItems();
}

// Adds a subscription that begins now. If the end of the one before isn't known, it ends now.
void SubScriptionManager::SaveSubInfo(const std::string& packName) {
  const std::string now = DateTime::UtcNow().Format();
  std::vector<SubSaveInfo>& history = mData.SubSaveInfos;
  // EndDate stays "" until SetExpireDate fills it in, and "" can't be parsed.
  const bool isLastOpen = !history.empty() && !DateTime::Parse(history.back().EndDate);
  if (isLastOpen) history.back().EndDate = now;
  // The first entry gets Id 0, which GetTotalChargeNum treats differently from later ones.
  history.push_back({mData.IdNewSub, packName, now, ""});
  mData.IdNewSub++;
  SetDataChanged();
}

// ---- What the store says

void SubScriptionManager::OnStoreReport() {
  // Only a change between running and not running goes on to SetStatusHaveSubScription. A report
  // that merely repeats the state therefore leaves the daily counter, the banner and the VIP items
  // alone. When nothing runs, LastProductInfo keeps the last thing the store told.
  std::optional<SubProductInfo> product = IAPManager::I->Subscription();
  bool hasBegun = product && !mData.StatusEventSubScription;
  bool hasEnded = !product && mData.StatusEventSubScription;
  if (product) UpdateLastProductInfo(*product);
  if (hasBegun || hasEnded) SetStatusHaveSubScription(product.has_value());
}

void SubScriptionManager::SetStatusHaveSubScription(bool status) {
  constexpr int MEMBERS_FACTOR = 2;
  mData.StatusEventSubScription = status;
  mData.IsSignUpBonus = !status;
  if (status) {
    mData.MultipDailyReward = MEMBERS_FACTOR;
    mData.HasCancelFreeTrial = false;
    GameDataProfile::I->AddVipItems();
  } else {
    mData.MultipDailyReward = 1;
    mData.CounterDay = -1;
    GameDataProfile::I->DropVipItems();
  }
  SetDataChanged();
  if (status) AdsManager::I->HideBanner();
  else AdsManager::I->ShowBanner();
  // Sent last, so that listeners find the new status, items and banner already in place.
  EventOnUpdateUISubScription();
}

void SubScriptionManager::UpdateLastProductInfo(SubProductInfo product) {
  // This refers into the record itself, so everything compared with it must be worked out before
  // Change overwrites it below.
  const SubProductInfo& last = mData.LastProductInfo;
  const bool isNewCharge = last.expireDate != product.expireDate;  // Each charge moves the end.
  // The count is the game's own and replaces whatever the report carries. With 3 charges seen, a
  // new end makes it 4, while the same end reported again leaves it at 3.
  product.number = last.number;
  if (isNewCharge) product.number++;
  // Only a player whose history has a single entry can be noted as having cancelled a trial.
  const bool isFirstSubscription = mData.SubSaveInfos.size() == 1;
  if (product.isCancelled && isFirstSubscription && mData.SubSaveInfos[0].GetDayPassed() < DAY_FREE_TRIAL)
    mData.HasCancelFreeTrial = true;
  Change(mData.LastProductInfo, product);
  // With the same end, news such as a cancellation is already stored above, but nothing is tracked
  // or charged a second time.
  if (!isNewCharge) return;
  const std::optional<DateTime> end = DateTime::Parse(product.expireDate);
  // An end that can't be parsed leaves the former ExpireDate and its watch as they are.
  if (end) SetExpireDate(*end);
  SubProductInfo logged = product;
  logged.receipt.clear();  // With the receipt, anybody who reads the log could claim the purchase.
  Log::Info("subscription: " + Json::Write(logged));
  GameTracking::TrackSubscription(CurrentInfo(), product.number, product.transactionId);
  OnCharged();
}

void SubScriptionManager::SetExpireDate(DateTime date) {
  mData.ExpireDate = date.ToFileTime();
  // The newest entry grows with each renewal: its end moves on while its start stays, and
  // GetTotalChargeNum derives the number of charges from that span.
  if (!mData.SubSaveInfos.empty()) mData.SubSaveInfos.back().EndDate = date.Format();
  SetDataChanged();
  // The watch reads ExpireDate once, when it starts, so a new date needs a new watch. Stopping the
  // old one keeps a single watch running.
  expiryWatch.Stop();
  expiryWatch = StartRoutine(CRWatchExpiry());
}

// When the paid period is over, the store tells whether it was renewed.
Routine SubScriptionManager::CRWatchExpiry() {
  // A negative ExpireDate means that there is no end to wait for.
  if (mData.ExpireDate < 0) co_return;
  DateTime end = DateTime::FromFileTime(mData.ExpireDate);
  while (DateTime::UtcNow() <= end) co_await Seconds(1);
  // An end that has already passed, as after a long break, skips the loop and gets here at once.
  // If the report brings a later end, SetExpireDate starts the next watch; otherwise this one was
  // the last until the data is loaded again.
  co_await Seconds(1);
  OnStoreReport();
}

// ---- The daily gift. The server's settings say which rules hold: the newer ones, or the older ones with a table of days.

// Each device has a membership of its own, but the player gets only one gift a day on all of them together.
bool SubScriptionManager::HasDailyGift() const {
  // The newer gift is written in the code, so only the older rules need rows. GetRewardDailyConfig
  // relies on this check: without rows its clamp would have an upper bound of -1, below the lower
  // one.
  const bool hasTable = !SubScriptionConfig::I->Data.empty();
  const bool isGiftKnown = GameRemoteConfig::I->isNewRewardsVip() || hasTable;
  return IsHaveSubScription() && FreeAgain::CLUB_GIFT.IsOpen() && isGiftKnown;
}

static BoosterType DrawIfRandom(BoosterType type) {
  if (type != BoosterType::Random) return type;
  return Random::Game().Pick(std::array{BoosterType::Clock, BoosterType::ColorBomb, BoosterType::Hammer});
}

// Boosters may be drawn at random, so two calls can give different gifts. Whoever shows the gift
// and gives it must use the result of one call.
std::vector<PrimitiveRewardInfo> SubScriptionManager::GetRewardDailyConfig() const {
  if (GameRemoteConfig::I->isNewRewardsVip()) {
    using enum ePrimitiveRewardType;
    constexpr int BOOSTER_SECONDS = 600, COINS = 100;
    const ePrimitiveRewardType booster = Random::Game().Pick(std::array{Horseshoe, RocketBall});
    return {PrimitiveRewardInfo(booster, BOOSTER_SECONDS, ePrimitiveRewardAddType::Time), PrimitiveRewardInfo(Coin, COINS)};
  }
  const std::vector<SubScriptionConfigItem>& days = SubScriptionConfig::I->Data;
  // A cheat day of 0 or more takes the place of the player's own counter.
  const int wantedDay = indexCheatDay >= 0 ? indexCheatDay : mData.CounterDay;
  // With 7 rows, a counter of 9 gives row 6, and the -1 that the end of a subscription leaves
  // gives row 0.
  const int day = std::clamp(wantedDay, 0, int(days.size()) - 1);  // After the last day, its gift comes again each day.
  const SubScriptionConfigItem& row = days.at(size_t(day));
  return {PrimitiveRewardInfo(ConvertToPrimitiveType(DrawIfRandom(row.Booster_Type)), row.Booster_Amount)};
}

// Doesn't ask HasDailyGift itself; the caller must. The gift is fixed before the counter moves on:
// at CounterDay 2 it is row 2, and 3 is saved for the next time.
GivenRewards SubScriptionManager::TakeDailyGift() {
  std::vector<PrimitiveRewardInfo> gift = GetRewardDailyConfig();
  FreeAgain::CLUB_GIFT.Take();
  Change(mData.CounterDay, mData.CounterDay + 1);
  GivenRewards given = GivenRewards::Give(gift, eTLocationType::sub, eTEarnLocation::login_rewards);
  // Saving comes after the gift is taken, counted and given, so that one save holds all three.
  SaveGameManager::I->SaveAsync();
  return given;
}

// ---- What was paid

static constexpr double DAY = 86400;  // seconds

// How many days each charge pays for.
static int PeriodOf(const std::string& packName) {
  // A name with neither word counts as weekly.
  if (Text::Contains(packName, "Month")) return 30;
  if (Text::Contains(packName, "Year")) return 365;
  return 7;
}

// The first charge is due at the start, and another one whenever a period is over.
int SubScriptionManager::SubSaveInfo::GetTotalChargeNum() const {
  // Without a known end, the count runs to the start of today (UTC). An entry begun this afternoon
  // then has a negative length.
  const DateTime end = DateTime::Parse(EndDate).value_or(DateTime::UtcNow().Date());
  const DateTime start = DateTime::Parse(StartDate).value_or(end);
  const double days = end.SecondsSince(start) / DAY;
  // Such a negative length makes the very first entry count no charge, while later ones still
  // count one.
  if (Id == 0 && days < 0) return 0;
  // A period that has begun counts in full: 8 days of a weekly pack are ceil(8 / 7) = 2 charges,
  // exactly 14 days are 2 as well, and 0 days are 1.
  return std::max(int(std::ceil(days / PeriodOf(Name))), 1);
}

// Whole days only: 2.9 days give 2. An open entry runs to this very moment here, not to the start
// of the day as in GetTotalChargeNum.
int SubScriptionManager::SubSaveInfo::GetDayPassed() const {
  const std::optional<DateTime> start = DateTime::Parse(StartDate);
  if (!start) return 0;
  const DateTime end = DateTime::Parse(EndDate).value_or(DateTime::UtcNow());
  return int(end.SecondsSince(*start) / DAY);
}

// Counts only the entries in the history. Charges that a backup has folded into totalPaidBefore
// are known as money alone and are missing here.
int SubScriptionManager::GetTotalPurchaseTime() const {
  int charges = 0;
  for (const SubSaveInfo& info : mData.SubSaveInfos) charges += info.GetTotalChargeNum();
  return charges;
}

// Reckons each charge at the pack's present price in the reference currency, not at what was paid
// then. A pack that the store no longer sells adds 0.
static float ValueOf(const SubScriptionManager::SubSaveInfo& info) {
  const PackageInfo* pack = IAPManager::GetPack(info.Name);
  return pack ? float(IAPManager::GetPriceConvert(*pack)) * float(info.GetTotalChargeNum()) : 0;
}

float SubScriptionManager::GetTotalSubscriptionValue() const {
  float value = mData.totalPaidBefore;
  for (const SubSaveInfo& info : mData.SubSaveInfos) value += ValueOf(info);
  return value;
}

ProfileSubscriptionInfo SubScriptionManager::GetSubInfoForBackUp() const {
  ProfileSubscriptionInfo info;
  info.totalPaidBefore = mData.totalPaidBefore;
  if (mData.SubSaveInfos.empty()) return info;
  const SubSaveInfo& last = mData.SubSaveInfos.back();
  // A backup has room for one entry, so the older ones are folded into the sum. With 10 from
  // before and entries worth 5 and 8, it holds 10 + 5 = 15 and the last entry, which adds its 8
  // again after a restore.
  info.totalPaidBefore = GetTotalSubscriptionValue() - ValueOf(last);
  info.name = last.Name;
  if (std::optional<DateTime> start = DateTime::Parse(last.StartDate)) info.startTime = start->Seconds();
  if (std::optional<DateTime> end = DateTime::Parse(last.EndDate)) info.endTime = end->Seconds();
  return info;
}

// Replaces the history and the sum, but not the status, the expiry or the last report, which still
// come from the store on this device.
void SubScriptionManager::OverrideSubInfoBackUp(const ProfileSubscriptionInfo& info) {
  mData.totalPaidBefore = info.totalPaidBefore;
  mData.SubSaveInfos.clear();
  mData.IdNewSub = 0;
  // Without a name there was no entry to bring back, and only the sum is taken over.
  if (!info.name.empty()) {
    const auto textOf = [](int64_t seconds) { return DateTime::FromSeconds(double(seconds)).Format(); };
    const std::string start = info.startTime > 0 ? textOf(info.startTime) : DateTime::UtcNow().Format();
    // An unknown end stays "", so the entry counts as open and SaveSubInfo closes it at the next
    // purchase.
    const std::string end = info.endTime > 0 ? textOf(info.endTime) : "";
    mData.SubSaveInfos.push_back({mData.IdNewSub, info.name, start, end});
    mData.IdNewSub++;
  }
  SetDataChanged();
}

// ---- The record

std::string SubScriptionManager::GetData() { return Json::Write(mData); }
// Replaces the whole record at once. A watch started for the former data goes on until
// OnAllDataLoaded replaces it.
void SubScriptionManager::SetData(const std::string& data) { mData = Json::ReadNew<SaveGameData>(data); }

void SubScriptionManager::OnAllDataLoaded() {
  expiryWatch.Stop();
  expiryWatch = StartRoutine(CRWatchExpiry());
}

// The key must stay as it is, or records already saved under it won't be found.
void SubScriptionManager::RegisterSaveData() { SavedRecords::RegisterDeviceData("subscription_data", this); }

#include "online/records/ProfileRecords.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "online/transport/TimeOnline.h"
#include "startup/config/GlobalTexts.h"
#include "startup/records/GameDataSave.h"

FIELDS_OF(CountryInfo, countryCode)
FIELDS_OF(CountryInfo2, status, country, countryCode)
FIELDS_OF(ProfileInfo, userid, username, avatarId, frameId, countryCode, totalStar, levelMax, league)
FIELDS_OF(ProfileData, userData, serverTime)
FIELDS_OF(ResponsePostUserData, notifyMark)
FIELDS_OF(ResponsePostUser, data)
FIELDS_OF(PaidGoods, transactionId, amounts, account)
FIELDS_OF(ProfileFullInfo, userid, username, avatarId, frameId, avatarUrl, countryCode, totalStar, levelMax, totalBestScore, league,
          levels, bestScores, resInt, attInt, piggyInt, paidGoods, Optional(purse), Optional(spentCoins))
FIELDS_OF(SpentCoins, device, purse, coins)
FIELDS_OF(ProfileBodyData, username, avatarId, frameId, countryCode, totalStar, levelMax, league, gameVer, resInt, deviceId)
FIELDS_OF(ProfileSubscriptionInfo, totalPaidBefore, name, startTime, endTime)
FIELDS_OF(ProfileStatDataInfo, firstPlayTime, firstPayTime, lastPayTime, lastMonthUpdate, totalPrice, maxPricePay, monthPayCount,
          lastMonthPayCount, firstRVTime, lastRVTime, totalRV, totalRVDay, maxRVDay, lastOpenTime, lastCloseTime, subPayInfo)
FIELDS_OF(ProfileFullInfos, userData, userStats, dataHash)
FIELDS_OF(ProfileFullData, data)
FIELDS_OF(ProfileFullBodyData, data, stats, accessToken)
FIELDS_OF(ProfileBackupResponseInfo, userid, dataHash)
FIELDS_OF(ProfileBackupResponseData, data)
FIELDS_OF(ResolveRestoreBodyData, accessToken, opt, userid, dataHash)

bool CountryInfo2::IsSuccess() const { return Text::Same(status, "success"); }

void ProfileFullInfo::SetCountryCode(const std::string& code) {
  countryCode = code;
  TimeOnline::UpdateTimeZone(code);
}
void ProfileFullInfo::SetDefaultCountry() { SetCountryCode(GlobalTexts::GetDefaultCountry()); }

// ---- Which progress goes on

static bool Has(const ProfileFullInfo& profile, const PaidGoods& paid) {
  return std::ranges::count(profile.paidGoods, paid.transactionId, &PaidGoods::transactionId) > 0;
}

static int& Coins(std::vector<int>& amounts) {
  if (amounts.empty()) amounts.resize(1);
  return amounts[0];
}

int& ProfileFullInfo::Spent(const std::string& device, const std::string& from) {
  for (SpentCoins& spent : spentCoins)
    if (spent.device == device && spent.purse == from) return spent.coins;
  return spentCoins.emplace_back(SpentCoins{device, from}).coins;
}

int ProfileFullInfo::WonCoins() const {
  int64_t won = resInt.empty() ? 0 : resInt[0];
  for (const PaidGoods& paid : paidGoods) won -= paid.amounts.empty() ? 0 : paid.amounts[0];
  return int(std::max<int64_t>(won, 0));
}

bool ProfileFullInfo::Pay(const std::string& from, int coins) {
  auto paid = std::ranges::find(paidGoods, from, &PaidGoods::transactionId);
  bool isPayment = paid != paidGoods.end();
  if (!isPayment && from != purse) return false;
  int part = std::min(coins, isPayment ? Coins(paid->amounts) : WonCoins()), &all = Coins(resInt);
  if (isPayment) Coins(paid->amounts) -= part;
  all = std::max(all - part, 0);
  return true;
}

void ProfileFullInfo::SpendForGood(const std::string& device, int coins) {
  auto spend = [&](const std::string& from, int most) {
    int part = std::min(most, coins);
    if (part < 1) return;
    Pay(from, part);
    int& spent = Spent(device, from);
    spent = Saturated(int64_t(spent) + part);
    coins -= part;
  };
  spend(purse, WonCoins());
  for (PaidGoods& paid : paidGoods) spend(paid.transactionId, Coins(paid.amounts));
}

bool ProfileFullInfo::GoOnAfter(const ProfileFullInfo& other, const std::string& account) {
  bool hasNews = false;
  std::vector<SpentCoins> all = spentCoins;
  all.insert(all.end(), other.spentCoins.begin(), other.spentCoins.end());
  for (const PaidGoods& paid : other.paidGoods) {
    if (Has(*this, paid) || (!paid.account.empty() && paid.account != account)) continue;
    paidGoods.push_back(paid);
    if (resInt.size() < paid.amounts.size()) resInt.resize(paid.amounts.size());
    for (size_t i = 0; i < paid.amounts.size(); i++) resInt[i] = Saturated(int64_t(resInt[i]) + paid.amounts[i]);
    // It comes as the other one knows it.
    auto isOfIt = [&](const SpentCoins& spent) { return spent.purse == paid.transactionId; };
    std::erase_if(spentCoins, isOfIt);
    std::ranges::copy_if(other.spentCoins, std::back_inserter(spentCoins), isOfIt);
    hasNews = true;
  }
  for (const SpentCoins& spent : all) {
    int& known = Spent(spent.device, spent.purse);
    if (spent.coins > known && Pay(spent.purse, spent.coins - known)) hasNews = true;
    known = std::max(known, spent.coins);
  }
  return hasNews;
}

// A device that begins anew gets only what is left of payments; else each new one could collect again what was used up.
bool ProfileFullInfo::GoOnAfterCopy(ProfileFullInfo copy, const std::string& account) {
  if (copy.purse != purse) {
    std::vector<int> left = copy.resInt;
    for (PaidGoods& paid : copy.paidGoods) {
      left.resize(std::max(left.size(), paid.amounts.size()));
      for (size_t i = 0; i < paid.amounts.size(); i++) {
        paid.amounts[i] = std::min(paid.amounts[i], left[i]);
        left[i] -= paid.amounts[i];
      }
    }
  }
  return GoOnAfter(copy, account);
}

// A copy that was sent counts as arrived, until a look at the server's tells better.
void ProfileFullInfo::OnPaidGoodsIn(const ProfileFullInfo& copy, const std::string& account) {
  for (PaidGoods& paid : paidGoods) {
    bool isIn = Has(copy, paid);
    if (isIn && paid.account.empty()) paid.account = account;
    if (!isIn && paid.account == account) paid.account.clear();
  }
}

ProfileBodyData::ProfileBodyData(const ProfileFullInfo& profile)
    : username(profile.username),
      avatarId(profile.avatarId),
      frameId(profile.frameId),
      countryCode(profile.countryCode),
      totalStar(profile.totalStar),
      levelMax(profile.levelMax),
      league(profile.league),
      gameVer(DeviceInfo::AppVersion()),
      resInt(profile.resInt),
      deviceId(GlobalTexts::GetUDID()) {}

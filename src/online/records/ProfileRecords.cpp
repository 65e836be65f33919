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
FIELDS_OF(ProfileFullInfo, userid, username, avatarId, frameId, avatarUrl, countryCode, totalStar, levelMax, totalBestScore, league, levels,
          bestScores, resInt, attInt, piggyInt, paidGoods)
FIELDS_OF(SpentCoins::Copy, account, isShared, coins, sent, isSentShared, coinsSinceSent)
FIELDS_OF(SpentCoins, copies)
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

static bool Has(const ProfileFullInfo& profile, const PaidGoods& paid) {
  return std::ranges::count(profile.paidGoods, paid.transactionId, &PaidGoods::transactionId) > 0;
}

bool ProfileFullInfo::TakePaidGoods(const ProfileFullInfo& other, const std::string& account) {
  size_t known = paidGoods.size();
  for (const PaidGoods& paid : other.paidGoods) {
    if (Has(*this, paid) || (!paid.account.empty() && paid.account != account)) continue;
    paidGoods.push_back(paid);
    if (resInt.size() < paid.amounts.size()) resInt.resize(paid.amounts.size());
    for (size_t i = 0; i < paid.amounts.size(); i++) resInt[i] = Saturated(int64_t(resInt[i]) + paid.amounts[i]);
  }
  return paidGoods.size() > known;
}

void ProfileFullInfo::OnPaidGoodsIn(const ProfileFullInfo& copy, const std::string& account) {
  for (PaidGoods& paid : paidGoods)
    if (paid.account.empty() && Has(copy, paid)) paid.account = account;
}

// ---- Coins spent since a copy was written

SpentCoins::Copy& SpentCoins::Of(const std::string& account) {
  auto found = std::ranges::find(copies, account, &Copy::account);
  return found != copies.end() ? *found : copies.emplace_back(Copy{.account = account});
}

int SpentCoins::In(const std::string& account) const {
  auto found = std::ranges::find(copies, account, &Copy::account);
  return found != copies.end() ? found->coins : 0;
}

void SpentCoins::Spend(int amount) {
  for (Copy& copy : copies) {
    if (copy.isShared) copy.coins = Saturated(int64_t(copy.coins) + amount);
    if (copy.isSentShared) copy.coinsSinceSent = Saturated(int64_t(copy.coinsSinceSent) + amount);
  }
}

void SpentCoins::OnSent(const std::string& account, const std::string& mark) {
  Copy& copy = Of(account);
  copy.sent = mark;
  copy.isSentShared = true;
  copy.coinsSinceSent = 0;
}

void SpentCoins::OnArrived(const std::string& account, const std::string& mark) {
  Copy& copy = Of(account);
  if (copy.sent != mark) return;
  copy = {.account = account, .isShared = copy.isSentShared, .coins = copy.coinsSinceSent};
}

void SpentCoins::OnTakenOver(const std::string& account) {
  for (Copy& copy : copies) copy.isShared = copy.isSentShared = false;
  Copy& copy = Of(account);
  copy = {.account = account, .isShared = true, .coins = copy.coins};
}

ProfileBodyData::ProfileBodyData(const ProfileFullInfo& profile)
    : username(profile.username), avatarId(profile.avatarId), frameId(profile.frameId), countryCode(profile.countryCode),
      totalStar(profile.totalStar), levelMax(profile.levelMax), league(profile.league), gameVer(DeviceInfo::AppVersion()),
      resInt(profile.resInt), deviceId(GlobalTexts::GetUDID()) {}

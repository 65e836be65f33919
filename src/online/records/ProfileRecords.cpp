/*
 * Lists the fields of the profile records and keeps the rules for country and payments. Payments
 * are matched by transaction id alone. `account` in each one names the account whose copy holds
 * it: OnPaidGoodsIn sets or clears it, and Missing reads it to decide what one progress may take
 * over from another.
 */
#include "online/records/ProfileRecords.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "online/transport/TimeOnline.h"
#include "startup/config/GlobalTexts.h"

FIELDS_OF(CountryInfo, countryCode)
FIELDS_OF(CountryInfo2, status, country, countryCode)
FIELDS_OF(ProfileInfo, userid, username, avatarId, frameId, countryCode, totalStar, levelMax, league)
FIELDS_OF(ProfileData, userData, serverTime)
FIELDS_OF(ResponsePostUserData, notifyMark)
FIELDS_OF(ResponsePostUser, data)
FIELDS_OF(PaidGoods, transactionId, Optional(amounts), Optional(account), Optional(order))
FIELDS_OF(ProfileFullInfo, userid, username, avatarId, frameId, avatarUrl, countryCode, totalStar, levelMax, totalBestScore, league,
          levels, bestScores, resInt, attInt, piggyInt, paidGoods, Optional(progress))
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

// Changes country and time zone together; writing `countryCode` directly would leave the zone as
// it was.
void ProfileFullInfo::SetCountryCode(const std::string& code) {
  countryCode = code;
  TimeOnline::UpdateTimeZone(code);
}
void ProfileFullInfo::SetDefaultCountry() {
  countryCode = GlobalTexts::GetDefaultCountry();
  TimeOnline::UpdateTimeZone("");  // a language is spoken in many
}

// ---- Payments

static bool Has(const ProfileFullInfo& profile, const PaidGoods& paid) {
  return std::ranges::count(profile.paidGoods, paid.transactionId, &PaidGoods::transactionId) > 0;
}

// An example for account "A": the other progress has t1 without account, t2 of "A" and t3 of "B",
// and this one has t1. Only t2 is returned, as t1 is here already and t3 belongs elsewhere.
std::vector<PaidGoods> ProfileFullInfo::Missing(const ProfileFullInfo& other, const std::string& account) const {
  std::vector<PaidGoods> missing = other.paidGoods;
  std::erase_if(missing,
                [&](const PaidGoods& paid) { return Has(*this, paid) || (!paid.account.empty() && paid.account != account); });
  return missing;
}

// A copy that was sent counts as arrived, until a look at the server's tells better.
void ProfileFullInfo::OnPaidGoodsIn(const ProfileFullInfo& copy, const std::string& account) {
  // With account "A" and a copy that holds t1 and t2: t1 without account becomes "A", t2 of "B"
  // stays with "B", and t3 of "A" is cleared, since the copy lacks it. Once cleared, Missing
  // offers it to any account again.
  for (PaidGoods& paid : paidGoods) {
    bool isIn = Has(copy, paid);
    if (isIn && paid.account.empty()) paid.account = account;
    if (!isIn && paid.account == account) paid.account.clear();
  }
}

// The version and the device's id come from the running game, not from the profile.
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

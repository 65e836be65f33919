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
FIELDS_OF(PaidGoods, transactionId, amounts)
FIELDS_OF(ProfileFullInfo, userid, username, avatarId, frameId, avatarUrl, countryCode, totalStar, levelMax, totalBestScore, league, levels,
          bestScores, resInt, attInt, piggyInt, paidGoods)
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

bool ProfileFullInfo::TakePaidGoods(const ProfileFullInfo& other) {
  size_t known = paidGoods.size();
  for (const PaidGoods& paid : other.paidGoods) {
    if (std::ranges::count(paidGoods, paid.transactionId, &PaidGoods::transactionId) > 0) continue;
    paidGoods.push_back(paid);
    if (resInt.size() < paid.amounts.size()) resInt.resize(paid.amounts.size());
    for (size_t i = 0; i < paid.amounts.size(); i++) resInt[i] = Saturated(int64_t(resInt[i]) + paid.amounts[i]);
  }
  return paidGoods.size() > known;
}

ProfileBodyData::ProfileBodyData(const ProfileFullInfo& profile)
    : username(profile.username), avatarId(profile.avatarId), frameId(profile.frameId), countryCode(profile.countryCode),
      totalStar(profile.totalStar), levelMax(profile.levelMax), league(profile.league), gameVer(DeviceInfo::AppVersion()),
      resInt(profile.resInt), deviceId(GlobalTexts::GetUDID()) {}

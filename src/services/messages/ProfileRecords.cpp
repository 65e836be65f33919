// ProfileRecords.cpp: fields of the profile records, and the rules for payments and for counting uploads.
#include "services/messages/ProfileRecords.h"

#include <algorithm>
#include <climits>

#include "config/players/PlayerDevice.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "services/server/TimeOnline.h"

FIELDS_OF(CountryInfo, countryCode)
FIELDS_OF(CountryInfo2, status, country, countryCode)
FIELDS_OF(ProfileInfo, userid, username, avatarId, frameId, countryCode, totalStar, levelMax, league)
FIELDS_OF(ProfileData, userData, serverTime)
FIELDS_OF(ResponsePostUserData, notifyMark, username)
FIELDS_OF(ResponsePostUser, data)
FIELDS_OF(PaidGoods, transactionId, Optional(amounts), Optional(account), Optional(order))
FIELDS_OF(DeviceCounts::Device, name, count)
FIELDS_OF(DeviceCounts, devices)
FIELDS_OF(ProfileFullInfo, userid, username, avatarId, frameId, avatarUrl, countryCode, totalStar, levelMax, totalBestScore, league,
          levels, bestScores, Optional(levelEdition), Optional(levelPack), resInt, attInt, piggyInt, paidGoods, paidBefore,
          Optional(progress), writes)
FIELDS_OF(ProfileBodyData, username, avatarId, frameId, countryCode, totalStar, levelMax, league, gameVer, resInt)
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

// Assigning `countryCode` directly would leave TimeOnline with the time zone of the country
// before.
void ProfileFullInfo::SetCountryCode(const std::string& code) {
  countryCode = code;
  TimeOnline::UpdateTimeZone(code);
}
void ProfileFullInfo::SetDefaultCountry() {
  countryCode = PlayerDevice::GetDefaultCountry();
  TimeOnline::UpdateTimeZone("");  // The language tells no time zone, since it is spoken in many.
}

// ---- Which copy is newer

int DeviceCounts::Of(const std::string& device) const {
  // A device that isn't listed counts as 0, so callers needn't tell "unknown" from "none yet".
  auto found = std::ranges::find(devices, device, &Device::name);
  return found == devices.end() ? 0 : found->count;
}

// Taking the maximum instead of a sum makes it harmless to merge the same counts twice, or in
// another order. {A:3, B:1} raised by {A:2, C:4} becomes {A:3, B:1, C:4}.
void DeviceCounts::Raise(const DeviceCounts& other) {
  for (const Device& each : other.devices) {
    auto own = std::ranges::find(devices, each.name, &Device::name);
    if (own == devices.end()) devices.push_back(each);
    else own->count = std::max(own->count, each.count);
  }
}

void DeviceCounts::CountOne(const std::string& device) {
  // At INT_MAX the count stays where it is: the minimum gives INT_MAX - 1, and adding one gives
  // INT_MAX again.
  const int next = std::min(Of(device), INT_MAX - 1) + 1;  // The count comes from outside, and must not overflow.
  DeviceCounts counted;
  counted.devices.push_back({device, next});
  // Going through Raise also adds a device that has no entry yet; it starts at 1.
  Raise(counted);
}

// This is no ordering: {A:2} and {B:1} lack each other, which means that both copies have uploads
// unknown to the other. Equal counts lack nothing.
bool DeviceCounts::Lacks(const DeviceCounts& other) const {
  return std::ranges::any_of(other.devices, [this](const Device& each) { return each.count > Of(each.name); });
}

// ---- Payments

// The app store names payments like "1a2b3c4d-1767312000-57-91823": by the device, the time in Unix seconds, how much that
// device has bought so far, and a random number (see AppStore::End).
struct PaymentNumber {
  std::string device;
  int64_t time = 0;
  int number = 0;
};

// None for payments with other names, which stay in the list for ever.
static std::optional<PaymentNumber> NumberOf(const PaidGoods& paid) {
  // The example above gives the device "1a2b3c4d", the time 1767312000 and the number 57. The
  // random part only has to be there; it isn't read.
  const std::vector<std::string> parts = Text::Split(paid.transactionId, '-');
  if (parts.size() != 4) return std::nullopt;
  const std::optional<int64_t> time = Text::ToInt(parts[1]), number = Text::ToInt(parts[2]);
  if (!time || !number) return std::nullopt;
  // The clamp comes before the cast, since a number from outside may not fit an int.
  return PaymentNumber{parts[0], *time, int(std::clamp<int64_t>(*number, 0, INT_MAX))};
}

// A payment is held if its id is in the list, or if its number is covered by what ShortenPayments
// has removed. With {A:57} in `paidBefore`, number 40 of device A counts as held, though the list
// no longer names it.
bool ProfileFullInfo::HasPayment(const PaidGoods& paid) const {
  if (std::ranges::count(paidGoods, paid.transactionId, &PaidGoods::transactionId) > 0) return true;
  const std::optional<PaymentNumber> number = paidBefore.devices.empty() ? std::nullopt : NumberOf(paid);
  return number && number->number <= paidBefore.Of(number->device);
}

// Picks the oldest readable payments, as many as the list is too long, and replaces them by one
// number for each device. With 310 payments, the 10 oldest decide these numbers. Payments with
// unreadable names can't be replaced so, and may keep the list above the limit.
void ProfileFullInfo::ShortenPayments() {
  constexpr size_t MOST = 300;
  if (paidGoods.size() <= MOST) return;
  std::vector<PaymentNumber> numbers;
  for (const PaidGoods& paid : paidGoods)
    if (const std::optional<PaymentNumber> number = NumberOf(paid)) numbers.push_back(*number);
  std::ranges::sort(numbers, {}, &PaymentNumber::time);
  // The smaller size is taken so that the list is only ever cut; a larger one would add blank
  // payments.
  numbers.resize(std::min(numbers.size(), paidGoods.size() - MOST));
  DeviceCounts gone;
  for (const PaymentNumber& each : numbers) gone.Raise({{{each.device, each.number}}});
  // This must come before the removal, whose condition reads `paidBefore`. From here on HasPayment
  // finds the removed payments by their number.
  paidBefore.Raise(gone);
  // Goes by the number, not by the payments picked above, so more than the excess may go: whatever
  // `paidBefore` covers needs no entry of its own.
  std::erase_if(paidGoods, [&](const PaidGoods& paid) {
    const std::optional<PaymentNumber> number = NumberOf(paid);
    return number && number->number <= paidBefore.Of(number->device);
  });
}

// Changes neither progress; the result is copies, in the order of the other's list.
std::vector<PaidGoods> ProfileFullInfo::Missing(const ProfileFullInfo& other, const std::string& account) const {
  std::vector<PaidGoods> missing;
  for (const PaidGoods& paid : other.paidGoods) {
    // A payment without an account is in no copy yet, so it may go to whichever progress lacks it.
    const bool isOfOtherAccount = !paid.account.empty() && paid.account != account;
    if (!isOfOtherAccount && !HasPayment(paid)) missing.push_back(paid);
  }
  return missing;
}

// Keeps `account` in step with the copy, which Missing relies on. A payment in the copy gets this
// account only if it had none, so the first account keeps it. One that names this account but
// isn't in the copy becomes free again.
void ProfileFullInfo::NotePaymentsIn(const ProfileFullInfo& copy, const std::string& account) {
  for (PaidGoods& paid : paidGoods) {
    const bool isIn = copy.HasPayment(paid);
    if (isIn && paid.account.empty()) paid.account = account;
    if (!isIn && paid.account == account) paid.account.clear();
  }
}

// The version is that of the running app; the rest is taken from the profile as it is now.
ProfileBodyData::ProfileBodyData(const ProfileFullInfo& profile)
    : username(profile.username),
      avatarId(profile.avatarId),
      frameId(profile.frameId),
      countryCode(profile.countryCode),
      totalStar(profile.totalStar),
      levelMax(profile.levelMax),
      league(profile.league),
      gameVer(DeviceInfo::AppVersion()),
      resInt(profile.resInt) {}

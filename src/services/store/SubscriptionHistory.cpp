// SubscriptionHistory.cpp: counts the charges of subscriptions.
#include "services/store/SubscriptionHistory.h"

#include <cmath>

#include "engine/core/Text.h"
#include "services/messages/ProfileRecords.h"
#include "services/store/IAPManager.h"

FIELDS_OF(SubSaveInfo, Id, Name, StartDate, EndDate)

// ---- One subscription

// How many days each charge pays for.
static int PeriodOf(const std::string& packName) {
  // The first match decides, and a name with neither word counts as weekly: "SubScription Month
  // Deal" gives 30, "SubScription Week Deal" falls through to 7.
  if (Text::Contains(packName, "Month")) return 30;
  if (Text::Contains(packName, "Year")) return 365;
  return 7;
}

// The first charge is due at the start, and another one whenever a period is over.
int SubSaveInfo::GetTotalChargeNum() const {
  // Without a readable end the count runs to the start of today, not to this moment, so a
  // subscription that began today gives a negative number of days.
  const DateTime end = DateTime::Parse(EndDate).value_or(DateTime::UtcNow().Date());
  // An unreadable start falls back to the end, which makes the span zero and yields one charge.
  const DateTime start = DateTime::Parse(StartDate).value_or(end);
  const double days = end.SecondsSince(start) / DateTime::SECONDS_PER_DAY;
  // Only the subscription with Id 0 can count as no charge; for the others the minimum of one
  // below holds.
  if (Id == 0 && days < 0) return 0;
  // A period that has begun counts in full: for a month pack 30 days give 1 charge, 31 days give
  // 2.
  return std::max(int(std::ceil(days / PeriodOf(Name))), 1);
}

int SubSaveInfo::GetDayPassed() const {
  const std::optional<DateTime> start = DateTime::Parse(StartDate);
  if (!start) return 0;
  const DateTime end = DateTime::Parse(EndDate).value_or(DateTime::UtcNow());
  // The cast drops the part of a day, so 6.9 days count as 6.
  return int(end.SecondsSince(*start) / DateTime::SECONDS_PER_DAY);
}

float SubSaveInfo::Value() const {
  const PackageInfo* pack = IAPManager::GetPack(Name);
  // A pack that can't be found by its name adds nothing to the sum.
  return pack ? float(IAPManager::GetPriceConvert(*pack)) * float(GetTotalChargeNum()) : 0;
}

// ---- All of them

void SubscriptionHistory::SaveSubInfo(const std::string& packName) {
  const std::string now = DateTime::UtcNow().Format();
  // This must come before the push_back below, while back() is still the previous subscription. An
  // end that is already known stays as it is.
  const bool isLastOpen = !SubSaveInfos.empty() && !DateTime::Parse(SubSaveInfos.back().EndDate);
  if (isLastOpen) SubSaveInfos.back().EndDate = now;
  SubSaveInfos.push_back({.Id = IdNewSub, .Name = packName, .StartDate = now, .EndDate = ""});
  IdNewSub++;
}

void SubscriptionHistory::SetEnd(DateTime end) {
  if (!SubSaveInfos.empty()) SubSaveInfos.back().EndDate = end.Format();
}

int SubscriptionHistory::ChargeCount() const {
  int charges = 0;
  for (const SubSaveInfo& info : SubSaveInfos) charges += info.GetTotalChargeNum();
  return charges;
}

float SubscriptionHistory::TotalValue() const {
  float value = totalPaidBefore;
  for (const SubSaveInfo& info : SubSaveInfos) value += info.Value();
  return value;
}

ProfileSubscriptionInfo SubscriptionHistory::ForCopy() const {
  ProfileSubscriptionInfo info;
  info.totalPaidBefore = totalPaidBefore;
  if (SubSaveInfos.empty()) return info;
  const SubSaveInfo& last = SubSaveInfos.back();
  // The newest one travels by name and times, so its value is taken out here; otherwise TotalValue
  // would count it twice after TakeOver. With 20 from before and listed values of 5 and 10, the
  // sum is 35 and 25 is stored.
  info.totalPaidBefore = TotalValue() - last.Value();
  info.name = last.Name;
  const auto secondsOf = [](const std::string& date) {
    const std::optional<DateTime> time = DateTime::Parse(date);
    // 0 stands for a missing date, and TakeOver reads it that way.
    return time ? time->Seconds() : 0;
  };
  info.startTime = secondsOf(last.StartDate);
  info.endTime = secondsOf(last.EndDate);
  return info;
}

// Replaces the whole history: the list is emptied and IdNewSub starts again at 0, so the
// subscription from the copy gets Id 0. A missing start becomes now, while a missing end stays
// open.
void SubscriptionHistory::TakeOver(const ProfileSubscriptionInfo& fromCopy) {
  *this = {.totalPaidBefore = fromCopy.totalPaidBefore};
  if (fromCopy.name.empty()) return;
  const auto textOf = [](int64_t seconds) { return DateTime::FromSeconds(double(seconds)).Format(); };
  const std::string start = fromCopy.startTime > 0 ? textOf(fromCopy.startTime) : DateTime::UtcNow().Format();
  const std::string end = fromCopy.endTime > 0 ? textOf(fromCopy.endTime) : "";
  SubSaveInfos.push_back({.Id = IdNewSub, .Name = fromCopy.name, .StartDate = start, .EndDate = end});
  IdNewSub++;
}

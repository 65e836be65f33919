// DailyVideoOffer.cpp: when offers begin and end, and what they cost.
#include "services/store/DailyVideoOffer.h"

#include <cassert>
#include <cmath>

#include "config/remote/GameRemoteConfig.h"
#include "player/GameData.h"
#include "player/times/FreeAgain.h"
#include "services/server/TimeOnline.h"

static constexpr double SECONDS_PER_HOUR = 3600;

// ---- The next offer

// The time some hours after `start`, but not later than the next midnight.
static DateTime HoursLaterSameDay(DateTime start, double hours) {
  const DateTime end = start.AddSeconds(hours * SECONDS_PER_HOUR);
  const bool isSameDay = end.DayNumber() == start.DayNumber();
  return isSameDay ? end : end.Date();
}

// When the offer after the one that began at `start` comes: some days later if the player has bought something lately, else
// some hours later.
static DateTime NextOffer(DateTime start, DateTime purchase) {
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  const double daysBetween = std::floor(std::abs(start.SecondsSince(purchase)) / DateTime::SECONDS_PER_DAY);
  const bool hasBoughtLately = daysBetween < config.DayToChangeOfferTimeFrequency;
  if (hasBoughtLately) return start.AddSeconds(double(config.GetOfferTimeFrequency(true)) * DateTime::SECONDS_PER_DAY).Date();
  return HoursLaterSameDay(start, config.GetOfferTimeFrequency(false));
}

// For a player who has never bought anything: one offer a day at first, and more of them later.
static DateTime NextOfferWithoutPurchase(DateTime start, DateTime firstOffer) {
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  const double daysSinceFirst = std::floor(start.SecondsSince(firstOffer) / DateTime::SECONDS_PER_DAY);
  const bool isNewPlayer = daysSinceFirst < config.DayToChangeOfferTimeFrequency;
  return isNewPlayer ? start.Date().AddDays(1) : HoursLaterSameDay(start, config.GetOfferTimeFrequency(false));
}

static std::optional<DateTime> LastPurchase() { return DateTime::Parse(GameData::I->Data.LastTimePurchase); }

static void SetNextOffer(DateTime next) { FreeAgain::DAILY_OFFER.Take(next.Seconds() - TimeOnline::Now()); }

// ---- The present one

bool DailyVideoOffer::BeginIfDue() {
  // Games from before 26 December 2026 kept the time of the next offer in this record.
  const std::optional<DateTime> start = DateTime::Parse(StartTimeShowDailyOfferAds);
  const std::optional<DateTime> next = DateTime::Parse(NextTimeShowDailyOfferAds);
  if (start && next) FreeAgain::DAILY_OFFER.Remember(start->Seconds(), next->Seconds() - start->Seconds());
  const bool isDue = FreeAgain::DAILY_OFFER.IsOpen();
  if (isDue) Begin();
  return isDue;
}

void DailyVideoOffer::Begin() {
  const DateTime now = TimeOnline::DateUtcNow();
  StartTimeShowDailyOfferAds = now.Format();
  ProgressAdsDailyOffer = 0;
  const std::optional<DateTime> purchase = LastPurchase();
  if (purchase) return SetNextOffer(NextOffer(now, *purchase));
  if (!DateTime::Parse(TimeCheckNotBuyIAP)) TimeCheckNotBuyIAP = now.Format();
  SetNextOffer(NextOfferWithoutPurchase(now, *DateTime::Parse(TimeCheckNotBuyIAP)));
}

void DailyVideoOffer::OnPurchase() {
  const std::optional<DateTime> purchase = LastPurchase();
  if (!purchase) return;
  const DateTime start = DateTime::Parse(StartTimeShowDailyOfferAds).value_or(TimeOnline::DateUtcNow());
  SetNextOffer(NextOffer(start, *purchase));
}

// An offer lasts for its time, and then until the next one takes its place.
DateTime DailyVideoOffer::End() const {
  assert(HasBegun());
  const DateTime start = DateTime::Parse(StartTimeShowDailyOfferAds).value_or(TimeOnline::DateUtcNow());
  const DateTime end = start.AddSeconds(GameRemoteConfig::I->DailyOfferTime() * SECONDS_PER_HOUR);
  const DateTime next = DateTime(FreeAgain::DAILY_OFFER.NextTime() * DateTime::SECOND);
  return std::max(end, next);
}

int DailyVideoOffer::Bonus() const {
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  return NumGetDailyOfferAds >= config.NumToGetRewardBonus ? config.AmountRewardBonus : 1;
}
int DailyVideoOffer::Price() const { return GameRemoteConfig::I->GetOfferPrice(Bonus()); }

void DailyVideoOffer::CountVideo() {
  ProgressAdsDailyOffer++;
  if (!IsEarned()) return;
  NumGetDailyOfferAds++;
  // The price may depend on the number of earned offers, and be higher now. This offer has to stay earned.
  ProgressAdsDailyOffer = Price();
}

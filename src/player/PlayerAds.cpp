// PlayerAds.cpp: counts watched videos, and begins the time without interstitials.
#include "player/PlayerAds.h"

#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "player/PlayerDays.h"
#include "services/server/TimeOnline.h"

void PlayerAds::BeginCoinAdsDay() {
  record.CoinAdsTime = PlayerDays::Today();
  record.NumCoinAds = 0;
}

void PlayerAds::CountCoinAd() {
  record.DayNotWatchFreeCoin = 0;
  Store(record.NumCoinAds, record.NumCoinAds + 1);
}

void PlayerAds::SetNumLevelNotShowAdsInter(int value, bool forceUpdate) {
  // A forced call sets the flag too, so an unforced one after it changes nothing.
  if (wasNumLevelSet && !forceUpdate) return;
  wasNumLevelSet = true;
  Store(record.numLevelNotShowAdsInter, value);
}

bool PlayerAds::CanShowRemoveAdsByAdsPopup() const {
  const ::RemoveAdsByAdsConfig& config = *record.RemoveAdsByAdsConfig;
  Log::Info("remove_ads_by_ads: " + Json::Write(config));
  return levels.MaxLevelPlayed >= config.level_start && config.enable;
}

// With a price of 3, this holds from the third video on.
bool PlayerAds::CanRemoveAdsByAds() const { return record.PaidFeeRemoveAdsInter >= record.RemoveAdsByAdsConfig->price; }

void PlayerAds::BeginRemoveAdsByAds() {
  // The new end replaces the old one and doesn't add to time that is still running. The count then
  // starts again from 0: with a price of 3 and 5 videos watched, the 2 extra ones aren't carried
  // over.
  SetFreeAdsTime(TimeOnline::Now() + record.RemoveAdsByAdsConfig->remove_time);
  SetPaidFeeRemoveAdsInter(0);
}

// DailyVideoOffer.h: a reward that costs several videos. A new offer comes after some hours, or after some days for players
// who have bought something lately; FreeAgain::DAILY_OFFER knows when. It is a part of EvaluateUserManager's record.
#pragma once
#include "engine/core/DateTime.h"

struct DailyVideoOffer {
  // Times are texts in UTC; "" means that there is none.
  std::string StartTimeShowDailyOfferAds;  // When the present offer began.
  std::string NextTimeShowDailyOfferAds;   // Only in records of games from before 26 December 2026.
  std::string TimeCheckNotBuyIAP;          // When the first offer began for a player who has never bought anything.
  int ProgressAdsDailyOffer = 0;           // Videos watched for the present offer.
  int NumGetDailyOfferAds = 0;             // Offers earned so far.

  bool BeginIfDue();  // True if a new one begins.
  void Begin();
  bool HasBegun() const { return !StartTimeShowDailyOfferAds.empty(); }
  DateTime End() const;  // only if HasBegun()
  void OnPurchase();     // changes when the next offer comes

  int Bonus() const;  // The reward is multiplied by this.
  int Price() const;  // in videos
  bool IsEarned() const { return ProgressAdsDailyOffer >= Price(); }
  void CountVideo();
};

// DailyBonusHelper.h: the daily bonus: who gets it, and what each day of its calendar gives. GameData counts the days, and
// knows which were claimed.
//
//   DailyBonusGift gift = DailyBonusHelper::Claim();      // Today's gift. It is given already: only show it.
//   DailyBonusGift missed = DailyBonusHelper::Missed();   // The gift that a video is for. Then Recover(missed) gives it.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"

struct DailyBonusGift {
  int day = -1;                                // Of the calendar, from 0; -1: there is no gift.
  std::vector<PrimitiveRewardInfo> rewards;    // The day's own.
  std::vector<PrimitiveRewardInfo> milestone;  // What the number of claimed days has brought besides.
};

namespace DailyBonusHelper {
bool IsAvailable();
bool ShouldActiveDailyBonus();
void ActiveDailyBonus();
bool CanShowDailyBonusPopup();  // Does today's gift wait?

// When today's gift is claimed, the player can make up for the day before if that was missed, and then for the one before
// it. Returns that day, or -1 if there is none.
int MissedDay();
// Is the last day of the calendar claimed? At midnight the calendar begins anew.
bool IsOver();
bool CanClaim();
DailyBonusGift Claim();
DailyBonusGift Missed();
// Gives a missed day's gift. Also right if midnight has passed since Missed() was called.
void Recover(const DailyBonusGift& missed);
// The rewards as this player gets them: subscribers get several times as much.
std::vector<PrimitiveRewardInfo> AmountsOf(const std::vector<PrimitiveRewardInfo>& rewards);

// The daily bonus gives exactly what it shows. Boosters that the player hasn't unlocked yet are kept for later. Only free
// minutes with a locked booster become coins, since they would be over before the player can use them.
std::vector<PrimitiveRewardInfo> AsShown(const std::vector<PrimitiveRewardInfo>& rewards);
void GiveAsShown(const std::vector<PrimitiveRewardInfo>& rewards);
}  // namespace DailyBonusHelper

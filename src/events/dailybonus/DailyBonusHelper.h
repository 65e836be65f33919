// DailyBonusHelper.h: the daily bonus: who has it, and what a day gives. Its days are counted by GameData.
//
//   DailyBonusGift gift = DailyBonusHelper::Claim();          // today's; marked and given. Then only show it
//   DailyBonusGift missed = DailyBonusHelper::Missed();       // what the video is for; then Recover(missed), also after midnight
#pragma once
#include "config/PrimitiveRewardInfo.h"

struct DailyBonusGift {
  int day = -1;                                 // from 0; -1: there was none
  std::vector<PrimitiveRewardInfo> rewards;     // of the day
  std::vector<PrimitiveRewardInfo> milestone;   // for so many claimed days
};

namespace DailyBonusHelper {
bool IsAvailable();
bool ShouldActiveDailyBonus();
void ActiveDailyBonus();
// Does today's wait?
bool CanShowDailyBonusPopup();

// Only the day before the last claimed one can be made up for; then the one before that. -1 when there is none.
int MissedDay();
// Is the last day claimed? So it stays until the calendar begins anew, at midnight.
bool IsOver();
bool CanClaim();
DailyBonusGift Claim();
DailyBonusGift Missed();
void Recover(const DailyBonusGift& missed);
// As the player gets them: subscribers get more.
std::vector<PrimitiveRewardInfo> AmountsOf(const std::vector<PrimitiveRewardInfo>& rewards);

// What he reads here is what he gets: a locked booster waits in his stock. Only free minutes with one would be over before he can
// use it: they are shown as coins.
std::vector<PrimitiveRewardInfo> AsShown(const std::vector<PrimitiveRewardInfo>& rewards);
void GiveAsShown(const std::vector<PrimitiveRewardInfo>& rewards);
}  // namespace DailyBonusHelper

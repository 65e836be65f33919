// DailyBonusHelper.cpp: the gifts of the daily bonus, and giving them.
#include "events/dailybonus/DailyBonusHelper.h"

#include "config/DailyBonusConfig.h"
#include "config/GameConfig.h"
#include "config/remote/RemoteGates.h"
#include "config/rewards/AddRewards.h"
#include "events/dailybonus/DailyBonusChangeManager.h"
#include "framework/core/SaveGameManager.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "services/store/SubScriptionManager.h"

// Decides which day's gift is open, works out what it brings, and pays it. Claim and Recover both
// end in Give, which pays and then saves; Missed only looks. The state lies in GameData, so the
// order matters: a gift is worked out before its day is marked as claimed, and the day is marked
// before the save.
bool DailyBonusHelper::IsAvailable() {
  const GameData& player = *GameData::I;
  return player.MaxLevelPlayed() >= RemoteGates::Now().Unlock_Level_DailyBonus - 1 && player.DayPlayed() > 0;
}

bool DailyBonusHelper::ShouldActiveDailyBonus() { return IsAvailable() && GameData::I->Data.IsFirstDaily; }

void DailyBonusHelper::ActiveDailyBonus() { GameData::I->StartDailyBonus(); }

bool DailyBonusHelper::CanShowDailyBonusPopup() {
  return !GameData::I->isMaxDailyBonus() && GameData::I->Data.IsDailyBonusReady && IsAvailable() && CanClaim();
}

// ---- Days

// Can this day's gift still be claimed? A day that gives nothing, because of a slip in the configuration, stays open until
// that is mended.
static bool IsOpen(int day) {
  const std::vector<DailyBonusConfigItem>& days = GameConfig::I->dailyBonusConfig->Data;
  // MissedDay asks for the day before, which is -1 at index 0. That is rejected before the cast
  // would make it a huge number.
  const bool isKnown = day >= 0 && size_t(day) < days.size();
  if (!isKnown || !PrimitiveRewardInfo::GiveAnything(days[size_t(day)].rewardItems)) return false;
  return !GameData::I->GetStatusReward(day);
}

bool DailyBonusHelper::CanClaim() { return IsOpen(GameData::I->DailyBonusIndex()); }

// Today's gift goes first. With the index at 4, this is -1 while day 4 is open, then 3 if that day
// is open, or else -1.
int DailyBonusHelper::MissedDay() {
  if (CanClaim()) return -1;
  const int dayBefore = GameData::I->DailyBonusIndex() - 1;
  return IsOpen(dayBefore) ? dayBefore : -1;
}

std::vector<PrimitiveRewardInfo> DailyBonusHelper::AmountsOf(const std::vector<PrimitiveRewardInfo>& rewards) {
  // Multiplies first, so that minutes which become coins are converted from the multiplied amount.
  return AsShown(Times(rewards, SubScriptionManager::I->GetMultipDailyReward()));
}

std::vector<PrimitiveRewardInfo> DailyBonusHelper::AsShown(const std::vector<PrimitiveRewardInfo>& rewards) {
  std::vector<PrimitiveRewardInfo> shown;
  for (const PrimitiveRewardInfo& reward : rewards)
    AddRewards(shown, {IsAddTime(reward.AddType) ? PrimitiveRewardInfo::ConvertToCoin(reward) : reward});
  return shown;
}

// Pays the amounts as passed, without the subscriber's multiplier. Callers who want that use
// AmountsOf first; the picked card comes without it.
void DailyBonusHelper::GiveAsShown(const std::vector<PrimitiveRewardInfo>& rewards) {
  constexpr auto FROM = eTLocationType::progression;
  constexpr auto REASON = eTEarnLocation::dailybonus_rewards;
  for (const PrimitiveRewardInfo& reward : rewards) {
    if (IsBoosterType(reward.Type)) reward.Claim(FROM, REASON);
    else PrimitiveRewardInfo::ClaimAll({reward}, FROM, REASON);
  }
}

bool DailyBonusHelper::IsOver() {
  const GameData& player = *GameData::I;
  // The cast comes before the subtraction, so an empty calendar gives -1 and doesn't wrap around.
  int last = int(GameConfig::I->dailyBonusConfig->Data.size()) - 1;
  if (last < 0) return false;  // The configuration can't be read.
  return player.isMaxDailyBonus() || (player.DailyBonusMaxIndex() == last && player.GetStatusReward(last));
}

// What this day brings if it is claimed now.
static DailyBonusGift GiftOf(int day) {
  const std::vector<DailyBonusConfigItem>& days = GameConfig::I->dailyBonusConfig->Data;
  // at() throws for an unknown day. Callers get theirs past IsOpen, which checks the range.
  DailyBonusGift gift{.day = day, .rewards = DailyBonusHelper::AmountsOf(days.at(size_t(day)).rewardItems)};
  const size_t claimedBefore = size_t(GameData::I->GetReceivedDailyBonusNumber());
  // The milestone goes by the number of claims, not by the day. With 6 days claimed, this is the
  // seventh claim, and its milestone stands in days[6], even if the gift is that of day 9.
  const bool hasMilestone = claimedBefore < days.size() && days[claimedBefore].rewardSpecial;
  if (hasMilestone) gift.milestone = DailyBonusHelper::AmountsOf({*days[claimedBefore].rewardSpecial});
  return gift;
}

static void Give(const DailyBonusGift& gift) {
  // Days count from 0 here, but from 1 in the tracking.
  GameTracking::TrackingDailyReward(gift.day + 1);
  DailyBonusHelper::GiveAsShown(gift.rewards);
  DailyBonusHelper::GiveAsShown(gift.milestone);
  SaveGameManager::I->SaveInPlaceAsync();
}

DailyBonusGift DailyBonusHelper::Claim() {
  if (!CanClaim()) return {};
  // Must come before the day is marked, or this claim would be counted already and the next
  // number's milestone would be looked up.
  DailyBonusGift gift = GiftOf(GameData::I->DailyBonusIndex());
  GameData::I->SetDailyBonusClaimed();
  GameData::I->SetStatusReward(gift.day);
  // IsOver reads the mark set just above, so it can't be asked earlier. The new cards are dealt
  // before Give, whose save follows.
  if (IsOver()) DailyBonusChangeManager::I->ResetAllSetting();
  Give(gift);
  return gift;
}

DailyBonusGift DailyBonusHelper::Missed() {
  int day = MissedDay();
  return day < 0 ? DailyBonusGift() : GiftOf(day);
}

void DailyBonusHelper::Recover(const DailyBonusGift& missed) {
  if (missed.day < 0) return;
  // If the calendar has begun anew at midnight, the day of this number is still to come there, and isn't marked.
  const bool isOfThisCalendar = missed.day < GameData::I->DailyBonusMaxIndex();
  // With a missed day 5 and the highest index 6, day 5 is marked. If the calendar is back at 0,
  // nothing is marked, but the gift is still given.
  if (isOfThisCalendar) GameData::I->SetStatusReward(missed.day);
  Give(missed);
}

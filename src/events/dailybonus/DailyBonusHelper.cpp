#include "events/dailybonus/DailyBonusHelper.h"

#include "events/dailybonus/DailyBonusChangeManager.h"
#include "framework/core/SaveGameManager.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/store/SubScriptionManager.h"
#include "startup/config/AddRewards.h"
#include "startup/config/DailyBonusConfig.h"
#include "startup/config/GameConfig.h"
#include "startup/records/GameData.h"
#include "startup/remote/RemoteGates.h"

bool DailyBonusHelper::IsAvailable() {
  const GameData& player = *GameData::I;
  return player.MaxLevelPlayed() >= RemoteGates::Now().Unlock_Level_DailyBonus - 1 && player.DayPlayed() > 0;
}

bool DailyBonusHelper::ShouldActiveDailyBonus() { return IsAvailable() && GameData::I->Data.IsFirstDaily; }

void DailyBonusHelper::ActiveDailyBonus() { GameData::I->StartDailyBonus(); }

bool DailyBonusHelper::CanShowDailyBonusPopup() {
  return !GameData::I->isMaxDailyBonus() && GameData::I->Data.IsDailyBonusReady && IsAvailable();
}

// ---- Days

bool DailyBonusHelper::CanClaim() { return !GameData::I->GetStatusReward(GameData::I->DailyBonusIndex()); }

int DailyBonusHelper::MissedDay() {
  int before = GameData::I->DailyBonusIndex() - 1;
  return before < 0 || CanClaim() || GameData::I->GetStatusReward(before) ? -1 : before;
}

std::vector<PrimitiveRewardInfo> DailyBonusHelper::AmountsOf(const std::vector<PrimitiveRewardInfo>& rewards) {
  return Times(rewards, SubScriptionManager::I->GetMultipDailyReward());
}

bool DailyBonusHelper::IsOver() {
  const GameData& player = *GameData::I;
  int last = int(GameConfig::I->dailyBonusConfig->Data.size()) - 1;
  if (last < 0) return false;  // its configuration can't be read
  return player.isMaxDailyBonus() || (player.DailyBonusMaxIndex() == last && player.GetStatusReward(last));
}

static DailyBonusGift Give(int day) {
  GameData& player = *GameData::I;
  const std::vector<DailyBonusConfigItem>& days = GameConfig::I->dailyBonusConfig->Data;
  DailyBonusGift gift{.day = day, .rewards = DailyBonusHelper::AmountsOf(days.at(size_t(day)).rewardItems)};
  player.SetStatusReward(day);
  GameTracking::TrackingDailyReward(day + 1);
  DailyBonusChangeManager::I->CheckAvailable();
  size_t claimed = size_t(player.GetReceivedDailyBonusNumber());
  if (claimed <= days.size() && days[claimed - 1].rewardSpecial)
    gift.milestone = DailyBonusHelper::AmountsOf({*days[claimed - 1].rewardSpecial});
  for (auto* rewards : {&gift.rewards, &gift.milestone})
    PrimitiveRewardInfo::ClaimAll(*rewards, eTLocationType::progression, eTEarnLocation::dailybonus_rewards);
  SaveGameManager::I->SaveInPlaceAsync();
  return gift;
}

DailyBonusGift DailyBonusHelper::Claim() {
  if (!CanClaim()) return {};
  GameData::I->SetDailyBonusClaimed();
  return Give(GameData::I->DailyBonusIndex());
}

DailyBonusGift DailyBonusHelper::Recover() {
  int day = MissedDay();
  return day < 0 ? DailyBonusGift() : Give(day);
}

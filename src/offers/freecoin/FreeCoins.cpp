// FreeCoins.cpp: counts videos and days, and gives the coins.
#include "offers/freecoin/FreeCoins.h"

#include "config/eButtonMainType.h"
#include "config/remote/RemoteGates.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Random.h"
#include "engine/files/Preferences.h"
#include "framework/core/PlayerPreference.h"
#include "menus/home/Home.h"
#include "player/GameData.h"
#include "sales/GameAds.h"
#include "services/analytics/TrackingEnums.h"
#include "services/store/EvaluateUserManager.h"
#include "startup/GameManager.h"

int FreeCoins::Watched() { return GameData::I->Data.NumCoinAds; }

bool FreeCoins::IsAvailable() {
  constexpr float MOST_MONEY_PAID = 20;  // In the reference currency.
  constexpr int MOST_DAYS_WITHOUT_VIDEO = 4;
  const bool isUnlocked = GameData::I->MaxLevelPlayed() >= RemoteGates::Now().Unlock_Level_FreeCoins - 1;
  // Where packs cost videos, each video counts as paid money. Whoever likes videos would lose this offer within days.
  const bool hasPaidLittle = GameManager::IsChina || EvaluateUserManager::I->TotalIAPValue() < MOST_MONEY_PAID;
  const bool likesVideos = GameData::I->Data.DayNotWatchFreeCoin < MOST_DAYS_WITHOUT_VIDEO;
  return isUnlocked && hasPaidLittle && likesVideos && Watched() < MAX_NUM_ADS;
}

FreeCoins::Video FreeCoins::Next() { return {.number = Watched() + 1, .day = GameData::I->DayPlayed()}; }

static PrimitiveRewardInfo DrawChest() {
  using enum ePrimitiveRewardType;
  constexpr int CHEST_COINS = 200;
  constexpr int LAST_WITH_COINS = 70, DRAWS = 101;  // From 0 on.
  if (Random::Game().Range(0, DRAWS) <= LAST_WITH_COINS) return PrimitiveRewardInfo(Coin, CHEST_COINS);
  return PrimitiveRewardInfo(Random::Game().Pick(std::vector{Bomb, Hammer, TNT, Clock}));
}

FreeCoins::Gift FreeCoins::Give(Video watched) {
  GameData& player = *GameData::I;
  if (watched.number > MAX_NUM_ADS) return {};
  if (watched.day == player.DayPlayed()) player.CountCoinAd();
  else player.SetDayNotWatchFreeCoin(0);
  Gift gift{.coins = std::make_shared<CoinsOnTheWay>()};
  gift.coins->Add(COINS);
  player.CoinEarn(COINS, eTLocationType::progression, eTEarnLocation::freecoin);
  const bool isLast = watched.number == MAX_NUM_ADS;
  if (isLast) gift.chest = GivenRewards::Give({DrawChest()}, eTLocationType::progression, eTEarnLocation::freecoin);
  Home::UpdateButton(eButtonMainType::FreeCoin);
  return gift;
}

static const PlayerPreference KEY_COUNTED_DAY("FreeCoinDay");

// Days on which there was no video to watch don't count.
void FreeCoins::CountDay() {
  constexpr int NEVER = -1, BEFORE_FIRST_DAY = -1;
  const int today = GameData::I->DayPlayed();
  const int countedDay = Preferences::GetInt(KEY_COUNTED_DAY, NEVER);
  // Games from before 31 December 2026 have counted other days, too. Their count begins anew.
  if (countedDay == NEVER) GameData::I->SetDayNotWatchFreeCoin(BEFORE_FIRST_DAY);
  const bool canWatch = DeviceInfo::Online() && IsAvailable() && GameAds::CanShowReward();
  if (countedDay == today || !canWatch) return;
  Preferences::SetInt(KEY_COUNTED_DAY, today);
  GameData::I->SetDayNotWatchFreeCoin(GameData::I->Data.DayNotWatchFreeCoin + 1);
}

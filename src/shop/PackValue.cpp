// PackValue.cpp: reckons what packs are worth, by the tables of boosters and of packs of coins.
#include "shop/PackValue.h"

#include "config/BoosterConfig.h"
#include "config/GameConfig.h"
#include "sales/GameIAP.h"
#include "services/store/PackOffer.h"

double PackValue::WorthOf(const std::vector<PrimitiveRewardInfo>& rewards) {
  double coins = 0;
  for (const PrimitiveRewardInfo& reward : rewards) {
    if (IsCoinType(reward.Type)) coins += reward.Amount;
    if (!IsBoosterType(reward.Type) || !IsAddItem(reward.AddType)) continue;
    const BoosterConfigItem* booster = GameConfig::I->BoosterConfig->GetBoosterConfigItem(ConvertToBoosterType(reward.Type));
    // Boosters are sold in lots of `SellAmount`.
    if (booster && booster->SellAmount > 0) coins += double(booster->Cost) / booster->SellAmount * reward.Amount;
  }
  return coins;
}

double PackValue::PriceOf(const std::vector<PrimitiveRewardInfo>& rewards) {
  const double worth = WorthOf(rewards);
  double price = 0;
  for (const char* name :  // From the smallest to the largest.
       {GameIAP::CoinPack1, GameIAP::CoinPack2, GameIAP::CoinPack3, GameIAP::CoinPack4, GameIAP::CoinPack5, GameIAP::CoinPack6}) {
    const PackageInfo* pack = GameIAP::GetPack(name);
    const double coins = pack ? WorthOf(GameIAP::RewardsOf(*pack)) : 0;
    if (coins <= 0) continue;
    const bool isFirst = price == 0;  // Less than the smallest pack is counted at its rate, too.
    if (isFirst || coins <= worth) price = worth / coins * pack->Price;
  }
  return price;
}

int PackValue::PercentMore(const PackOffer& offer) {
  const PackageInfo* smallest = GameIAP::GetPack(GameIAP::CoinPack1);
  if (!smallest || !offer.pack || smallest->Price <= 0) return 0;
  const double usualWorth = WorthOf(GameIAP::RewardsOf(*smallest)) / smallest->Price * offer.pack->Price;
  if (usualWorth <= 0) return 0;
  const auto percent = int(WorthOf(offer.sale.rewards) / usualWorth * 100 + 0.5);
  return percent - 100;
}

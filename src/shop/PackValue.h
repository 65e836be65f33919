// PackValue.h: compares packs by what is in them. Rewards are counted in coins, by the prices of boosters in the game; all
// others, such as cards, count nothing.
#pragma once
#include <vector>

struct PackOffer;
struct PrimitiveRewardInfo;

namespace PackValue {
// What rewards are worth in coins.
double WorthOf(const std::vector<PrimitiveRewardInfo>& rewards);
// What that many coins cost in the store's money, at the rate of the largest pack of coins that isn't worth more.
double PriceOf(const std::vector<PrimitiveRewardInfo>& rewards);
// How many percent more the offer is worth than the coins that its price would buy in the smallest packs.
int PercentMore(const PackOffer& offer);
}  // namespace PackValue

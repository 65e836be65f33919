// PackGoods.cpp: reads the reward lines of packs, and the goods of payments.
#include "sales/PackGoods.h"

#include "config/BoosterType.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/data/Resources.h"
#include "player/Saturated.h"
#include "sales/PaidOrder.h"
#include "services/messages/ProfileRecords.h"
#include "services/store/IAPManager.h"

// ---- The pack's own lines

bool PackGoods::IsBooster(const std::string& rewardName) { return RevertRewardNameToRewardInfor(rewardName, 1).has_value(); }

// Goes from the name to a type, then to the booster and back to a type. The type that comes out is
// thus the one that KindsOfAmounts lists for this booster, which lets SetAmounts find it there.
std::optional<PrimitiveRewardInfo> PackGoods::RevertRewardNameToRewardInfor(const std::string& rewardName, int rewardAmount) {
  const auto type = Parse<ePrimitiveRewardType>(rewardName);
  if (!type || !IsBoosterType(*type)) return std::nullopt;
  const BoosterType booster = ConvertToBoosterType(*type);
  // The `::` is needed: without it, the name would mean PackGoods::IsBooster, which takes a string
  // and calls this method.
  if (!::IsBooster(booster)) return std::nullopt;
  return PrimitiveRewardInfo(ConvertToPrimitiveType(booster), rewardAmount);
}

// Keeps the order of the lines, and doesn't merge two lines of the same kind. Lines that name
// neither coins nor a booster are dropped, so an empty list doesn't prove that the pack has no
// lines.
std::vector<PrimitiveRewardInfo> PackGoods::RewardsOf(const PackageInfo& pack) {
  std::vector<PrimitiveRewardInfo> rewards;
  for (const RewardInfo& line : pack.Rewards) {
    if (line.Name == "Coin") rewards.emplace_back(ePrimitiveRewardType::Coin, line.Amount);
    const std::optional<PrimitiveRewardInfo> booster = RevertRewardNameToRewardInfor(line.Name, line.Amount);
    if (booster) rewards.push_back(*booster);
  }
  return rewards;
}

// ---- A sale

PackGoods::Goods PackGoods::GoodsOf(const PackageInfo& pack, const PackSale& sale) {
  Goods goods;
  // This is read from the pack's lines even if the sale names rewards, which replace only the
  // coins and boosters.
  goods.removesAds = std::ranges::any_of(pack.Rewards, [](const RewardInfo& line) { return line.Name == "RemoveAds"; });
  // What a subscription brings is given by Club.
  if (sale.rewards.empty() && !pack.IsSubscription()) goods.own = RewardsOf(pack);
  // The sum is made in 64 bits, so that two big amounts can't overflow before Saturated brings the
  // result back to an int.
  goods.coins = Saturated(int64_t(CoinsIn(PrimitiveRewardInfo::CheckListConvertToCoin(sale.rewards))) + CoinsIn(goods.own));
  return goods;
}

// The pack's own lines, or, if it has none, the coins that its price would buy.
PackSale PackGoods::SaleWithoutOrder(const PackageInfo& pack) {
  // The sale stays empty if the pack has coins or boosters of its own, since any reward named here
  // would make GoodsOf ignore those lines. A pack without them whose price is worth 300 coins gets
  // one reward of 300 coins.
  PackSale sale;
  const int priceInCoins = IAPPackages::I->PriceInCoins(pack.PackageName);
  const bool isWithoutGoods = RewardsOf(pack).empty() && priceInCoins > 0;
  if (isWithoutGoods) sale.rewards = {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, priceInCoins)};
  return sale;
}

// ---- A payment

// What the numbers in PaidGoods::amounts count, in the order of eResourceType: coins, then each booster.
static std::vector<ePrimitiveRewardType> KindsOfAmounts() {
  // The position is the meaning: index 0 is coins, index 1 the first of AllBoosters. RewardsOf and
  // SetAmounts both rely on this same list.
  std::vector<ePrimitiveRewardType> kinds = {ePrimitiveRewardType::Coin};
  for (BoosterType booster : AllBoosters()) kinds.push_back(ConvertToPrimitiveType(booster));
  return kinds;
}

// Tries three sources, the most exact first: the rewards in the order, then the present lines of
// the pack in the store, then the bare amounts. A pack that is found ends the search, even if its
// lines bring nothing.
std::vector<PrimitiveRewardInfo> PackGoods::RewardsOf(const PaidGoods& paid) {
  const PaidOrder order = PaidOrder::Read(paid.order);
  if (!order.sale.rewards.empty()) return order.sale.rewards;
  const PackageInfo* pack = IAPManager::GetPackById(order.storeId);
  if (pack) return RewardsOf(*pack);
  std::vector<PrimitiveRewardInfo> goods;
  const std::vector<ePrimitiveRewardType> kinds = KindsOfAmounts();
  // The stored list can be shorter or longer than the kinds known here, so only the common part is
  // read. Amounts of {100, 0, 2} become 100 coins and 2 of the second booster.
  for (size_t i = 0; i < std::min(paid.amounts.size(), kinds.size()); i++)
    if (paid.amounts[i] > 0) goods.emplace_back(kinds[i], paid.amounts[i]);
  return goods;
}

void PackGoods::SetAmounts(PaidGoods& paid) {
  const std::vector<ePrimitiveRewardType> kinds = KindsOfAmounts();
  const std::vector<PrimitiveRewardInfo> goods = RewardsOf(paid);  // reads the old amounts if there is no order
  paid.amounts.assign(kinds.size(), 0);
  for (const PrimitiveRewardInfo& each : goods) {
    const auto kind = std::ranges::find(kinds, each.Type);
    // The amounts are plain counts by kind, so a reward of another kind, or one that IsAddItem
    // rejects, has no place in them and is left out.
    if (kind == kinds.end() || !IsAddItem(each.AddType)) continue;
    int& amount = paid.amounts[size_t(kind - kinds.begin())];
    // Lines of the same kind add up: 100 coins and 50 coins make 150. A sum too big for an int is
    // capped instead of wrapping round.
    amount = Saturated(int64_t(amount) + each.Amount);
  }
}

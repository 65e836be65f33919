// PackGoods.h: works out what a pack of the store brings. GameIAP gives it.
//
// A pack has reward lines of its own in the store's table. But what the player saw when tapping "buy" counts: the lines hold
// only if the sale (see PackSale.h) names no rewards.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"

struct PackageInfo;
struct PackSale;
struct PaidGoods;

class PackGoods {
 public:
  // ---- The pack's own lines
  static bool IsBooster(const std::string& rewardName);
  // The reward of a line that names a booster; none for all other lines.
  static std::optional<PrimitiveRewardInfo> RevertRewardNameToRewardInfor(const std::string& rewardName, int rewardAmount);
  // The coins and boosters among them.
  static std::vector<PrimitiveRewardInfo> RewardsOf(const PackageInfo& pack);

  // ---- A sale
  // What a pack brings when it is sold in this way, besides the rewards that the sale names.
  struct Goods {
    bool removesAds = false;
    std::vector<PrimitiveRewardInfo> own;  // The pack's own lines; empty if the sale names rewards.
    int coins = 0;                         // All coins, those of the sale included.
  };
  static Goods GoodsOf(const PackageInfo& pack, const PackSale& sale);
  // What to give for a payment whose order was lost, so that nobody knows what the player saw.
  static PackSale SaleWithoutOrder(const PackageInfo& pack);

  // ---- A payment that the account's copy names
  // What it has brought.
  static std::vector<PrimitiveRewardInfo> RewardsOf(const PaidGoods& paid);
  // Sets PaidGoods::amounts, for games from before 25 December 2026 on the player's other devices, which can't read the order.
  static void SetAmounts(PaidGoods& paid);
};

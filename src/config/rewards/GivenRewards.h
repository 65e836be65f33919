// GivenRewards.h: gives rewards to the player, and hands them to the show that follows. The coin counter doesn't show the new
// coins until the show lets them land, or ends: see CoinsOnTheWay.h.
//
//   GivenRewards given = GivenRewards::Give(rewards, eTLocationType::progression, eTEarnLocation::best_level);
//   BaseChestRewardPopup::ShowGiven(given, {.chestType = eChestType::Chest03});
#pragma once
#include <memory>

#include "config/rewards/PrimitiveRewardInfo.h"

class CoinsOnTheWay;

struct GivenRewards {
  std::vector<PrimitiveRewardInfo> infos;     // what the player got: coins in place of locked boosters, for instance
  std::shared_ptr<CoinsOnTheWay> coins = {};  // null: the counter shows the coins at once

  // Call this in the same frame in which the record notes that the rewards were given.
  static GivenRewards Give(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType, eTEarnLocation reason);
  // For rewards that the caller itself gives to the player in this frame: exactly these, with nothing to turn into coins.
  static GivenRewards Of(const std::vector<PrimitiveRewardInfo>& rewards);
  bool IsEmpty() const { return infos.empty(); }
  void Add(const GivenRewards& more);
  // The counter shows the coins from now on, even if the show comes later.
  void Land();
};

// GivenRewards.h: what the player has just been given, for the show that follows. The counter leaves out its coins until the show
// lets them land, or forgets them.
//
//   GivenRewards given = GivenRewards::Give(rewards, eTLocationType::progression, eTEarnLocation::best_level);
//   BaseChestRewardPopup::ShowGiven(given, {.chestType = eChestType::Chest03});
#pragma once
#include <memory>

#include "config/PrimitiveRewardInfo.h"

class CoinsOnTheWay;

struct GivenRewards {
  std::vector<PrimitiveRewardInfo> infos;        // locked boosters as the coins that he got for them
  std::shared_ptr<CoinsOnTheWay> coins = {};     // none: nobody holds them back

  // In the frame of the mark that pays for it.
  static GivenRewards Give(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType, eTEarnLocation reason);
  // Of goods that were given by others in this frame.
  static GivenRewards Of(const std::vector<PrimitiveRewardInfo>& rewards);
  bool IsEmpty() const { return infos.empty(); }
  void Add(const GivenRewards& more);
  // Its coins count from now on, though the show comes later.
  void Land();
};

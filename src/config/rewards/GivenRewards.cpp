// GivenRewards.cpp: gives rewards, and holds back their coins until a show lets them land.
#include "config/rewards/GivenRewards.h"

#include "config/rewards/AddRewards.h"
#include "config/rewards/CoinsOnTheWay.h"

GivenRewards GivenRewards::Of(const std::vector<PrimitiveRewardInfo>& rewards) {
  GivenRewards given{rewards, std::make_shared<CoinsOnTheWay>()};
  std::erase_if(given.infos, [](const PrimitiveRewardInfo& reward) { return !reward.GivesAnything(); });
  given.coins->Add(CoinsIn(given.infos));
  return given;
}

GivenRewards GivenRewards::Give(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType,
                                eTEarnLocation reason) {
  // This comes first, so that the counter doesn't show the coins for a moment.
  GivenRewards given = Of(PrimitiveRewardInfo::CheckListConvertToCoin(rewards));
  PrimitiveRewardInfo::ClaimAll(given.infos, locationType, reason);
  return given;
}

void GivenRewards::Land() {
  const std::shared_ptr<CoinsOnTheWay> landing = std::move(coins);
  if (landing) landing->Land();
}

void GivenRewards::Add(const GivenRewards& more) {
  if (IsEmpty()) coins = more.coins;
  AddRewards(infos, more.infos);
  if (!coins || !more.coins || coins == more.coins) return;
  // From now on, this object alone holds back all coins.
  more.coins->Land();
  coins->Add(CoinsIn(more.infos));
}

// AddRewards.cpp: adds rewards of one kind up, and keeps apart those whose amount is the number of a card, a gun and the like.
#include "config/rewards/AddRewards.h"

#include "config/rewards/PrimitiveRewardInfo.h"
#include "player/GameDataSave.h"

static bool AreOfOneKind(const PrimitiveRewardInfo& a, const PrimitiveRewardInfo& b) {
  return a.Type == b.Type && a.AddType == b.AddType && a.SecondRewardType == b.SecondRewardType;
}

void AddRewards(std::vector<PrimitiveRewardInfo>& to, const std::vector<PrimitiveRewardInfo>& more) {
  for (const PrimitiveRewardInfo& reward : more) {
    const auto same = std::ranges::find_if(to, [&](const PrimitiveRewardInfo& info) { return AreOfOneKind(info, reward); });
    if (same == to.end() || HasNumber(reward.Type)) to.push_back(reward);
    else same->Amount = Saturated(int64_t(same->Amount) + reward.Amount);
  }
}

std::vector<PrimitiveRewardInfo> Times(const std::vector<PrimitiveRewardInfo>& rewards, int times) {
  std::vector<PrimitiveRewardInfo> all;
  for (const PrimitiveRewardInfo& reward : rewards) {
    if (HasNumber(reward.Type)) {
      all.insert(all.end(), size_t(std::max(times, 0)), reward);
      continue;
    }
    all.push_back(reward);
    all.back().Amount = Saturated(int64_t(reward.Amount) * times);
  }
  return all;
}

// AddRewards.h: rewards of several steps become one list, in which each kind stands once.
//
//   std::vector<PrimitiveRewardInfo> all;
//   for (const Step& step : open) AddRewards(all, step.rewards);
#pragma once
struct PrimitiveRewardInfo;

void AddRewards(std::vector<PrimitiveRewardInfo>& to, const std::vector<PrimitiveRewardInfo>& more);

// So many times as much. Of a certain card it is so many.
std::vector<PrimitiveRewardInfo> Times(const std::vector<PrimitiveRewardInfo>& rewards, int times);

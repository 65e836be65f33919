// AddRewards.h: adds up rewards, for example those of several steps that the player claims together. Each kind then stands
// in the list once, with its whole amount.
//
//   std::vector<PrimitiveRewardInfo> all;
//   for (const Step& step : open) AddRewards(all, step.rewards);
#pragma once
struct PrimitiveRewardInfo;

void AddRewards(std::vector<PrimitiveRewardInfo>& to, const std::vector<PrimitiveRewardInfo>& more);

// The same rewards with their amounts multiplied. A gun or card, whose amount is its number, comes so many times instead.
std::vector<PrimitiveRewardInfo> Times(const std::vector<PrimitiveRewardInfo>& rewards, int times);

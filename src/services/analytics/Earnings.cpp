/*
 * Adds a reward to the innermost living Earnings, if any.
 */
#include "services/analytics/Earnings.h"

#include "config/rewards/AddRewards.h"

void Earnings::Note(const PrimitiveRewardInfo& info) {
  if (hearing) AddRewards(hearing->infos, {info});
}

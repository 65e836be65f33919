#include "services/analytics/Earnings.h"

#include "config/AddRewards.h"

void Earnings::Note(const PrimitiveRewardInfo& info) {
  if (hearing) AddRewards(hearing->infos, {info});
}

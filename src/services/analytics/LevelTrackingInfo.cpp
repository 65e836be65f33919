// LevelTrackingInfo.cpp: notes each use of a booster.
#include "services/analytics/LevelTrackingInfo.h"

#include "config/BoosterConfig.h"
#include "engine/core/Clock.h"

// Adds one entry to types, rowLeft and moveLeft for each use, whether the booster was chosen or
// came free, so the same index in these three lists means the same use.
FIELDS_OF(LevelTrackingInfo::Used, types, rowLeft, moveLeft, counts)
FIELDS_OF(LevelTrackingInfo, stage, star, move_used, level_mode, target_type, target_left, gunName, ballName, move_buy_ingame_num,
          move_buy_outofmove_num, move_left, play_attempts, is_retry, play_time, coin_before, isBonus, reason, fail_shot,
          boosterUsed, boosterCharged)

LevelTrackingInfo LevelTrackingInfo::Current;

void LevelTrackingInfo::Add(Used& used, BoosterType type) {
  // A fresh Used has no counts, so its first use makes room, one zero for each booster and power.
  used.counts.resize(AllBoosters().size() + AllPowers().size());
  const BoosterInfo* info = BoosterInfo::Of(type);
  const bool isCounted = info && info->place >= 0;
  if (isCounted) used.counts[size_t(info->place)]++;
  row_left = 0;
  used.types.push_back(BoosterTypeExtension::GetBoosterName(type));
  used.rowLeft.push_back(row_left);
  used.moveLeft.push_back(move_left);
}

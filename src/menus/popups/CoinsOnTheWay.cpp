/*
 * Adds up the amounts of the coin rewards in 64 bits, then narrows the sum to an int.
 */
#include "menus/popups/CoinsOnTheWay.h"

#include "startup/records/GameData.h"

int CoinsIn(const std::vector<PrimitiveRewardInfo>& infos) {
  int64_t coins = 0;
  for (const PrimitiveRewardInfo& info : infos)
    if (IsCoinType(info.Type)) coins += info.Amount;
  return Saturated(coins);
}

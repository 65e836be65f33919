// CoinsOnTheWay.cpp: counts the coins that are still flying to their counter.
#include "config/rewards/CoinsOnTheWay.h"

#include "player/GameDataSave.h"

int CoinsIn(const std::vector<PrimitiveRewardInfo>& infos) {
  int64_t coins = 0;
  for (const PrimitiveRewardInfo& info : infos)
    if (IsCoinType(info.Type)) coins += info.Amount;
  return Saturated(coins);
}

void CoinsOnTheWay::Add(int more) {
  if (more == 0) return;
  coins += more;
  ofAllShows += more;
  if (isOfHome) ofHome += more;
  OnChanged();
}

void CoinsOnTheWay::LeaveToHome() {
  if (isOfHome) return;
  isOfHome = true;
  ofHome += coins;
}

// CoinsOnTheWay.h: coins that the player has been given, while a show lets them fly to their counter. They have landed at the
// latest when the show forgets them.
//
//   coins->Add(CoinsIn(rewards));                // in the frame in which they are given
//   {.onClaimCoin = [coins] { coins->Land(); }}   // as the first one lands
#pragma once
#include <memory>

#include "menus/widgets/CoinBar.h"
#include "startup/config/PrimitiveRewardInfo.h"

int CoinsIn(const std::vector<PrimitiveRewardInfo>& infos);

class CoinsOnTheWay {
 public:
  void Add(int more) {
    coins += more;
    CoinBar::AddOnTheWay(more);
  }
  void Land() {
    if (coins) CoinBar::AddOnTheWay(-std::exchange(coins, 0));
  }
  CoinsOnTheWay() = default;
  CoinsOnTheWay(const CoinsOnTheWay&) = delete;
  ~CoinsOnTheWay() { Land(); }

 private:
  int coins = 0;
};

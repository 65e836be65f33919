// CoinsOnTheWay.h: coins that the player has been given, while a show lets them fly to their counter, which leaves them out until
// they have landed: at the latest when the show forgets them.
//
//   coins->Add(CoinsIn(rewards));                // in the frame in which they are given
//   {.onClaimCoin = [coins] { coins->Land(); }}   // as the first one lands
#pragma once
#include <memory>

#include "config/PrimitiveRewardInfo.h"
#include "engine/core/Event.h"

int CoinsIn(const std::vector<PrimitiveRewardInfo>& infos);

class CoinsOnTheWay {
 public:
  void Add(int more);
  void Land() { Add(-coins); }
  void LeaveToHome();  // which shows them when it has time: no purchase or claim of his
  CoinsOnTheWay() = default;
  CoinsOnTheWay(const CoinsOnTheWay&) = delete;
  ~CoinsOnTheWay() { Land(); }

  static int OfAllShows() { return ofAllShows; }
  static int OfPlayersOwn() { return ofAllShows - ofHome; }
  static inline constinit Event<> OnChanged;

 private:
  int coins = 0;
  bool isOfHome = false;
  static inline int ofAllShows = 0, ofHome = 0;
};

// CoinsOnTheWay.h: the player gets coins at once, but a show then lets them fly to the coin counter. Until they land, the
// counter shows the balance without them. The object belongs to the show: when it is destroyed, its coins count as landed.
//
//   coins->Add(CoinsIn(rewards));                // in the frame in which the player gets them
//   {.onClaimCoin = [coins] { coins->Land(); }}   // when the first coin reaches the counter
#pragma once
#include <memory>

#include "config/rewards/PrimitiveRewardInfo.h"
#include "engine/core/Event.h"

// The sum of the coins in a list of rewards.
int CoinsIn(const std::vector<PrimitiveRewardInfo>& infos);

class CoinsOnTheWay {
 public:
  void Add(int more);
  void Land() { Add(-coins); }
  // The home screen shows these coins later, when it comes to them. They don't belong
  // to a purchase or claim that is being shown.
  void LeaveToHome();
  CoinsOnTheWay() = default;
  CoinsOnTheWay(const CoinsOnTheWay&) = delete;
  ~CoinsOnTheWay() { Land(); }

  // How many coins are on the way now: in all shows, and in those that the player has caused by a purchase or claim.
  static int OfAllShows() { return ofAllShows; }
  static int OfPlayersOwn() { return ofAllShows - ofHome; }
  static inline constinit Event<> OnChanged;

 private:
  int coins = 0;          // of this show
  bool isOfHome = false;  // LeaveToHome was called.
  static inline int ofAllShows = 0, ofHome = 0;
};

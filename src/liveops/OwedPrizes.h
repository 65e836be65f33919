// OwedPrizes.h: what an event still owed as its next window began, and gave at once. The home shows it, or coins would appear without a
// word. Offers show theirs by themselves: see TrackOffer.h.
#pragma once
#include "config/GivenRewards.h"
#include "framework/core/Singleton.h"

struct HomeGift;
enum class eDynamicEventType : int;

class OwedPrizes : public ManualSingletonMono<OwedPrizes> {
  FIELDS(OwedPrizes)
  void Awake() override;
  void Add(eDynamicEventType event, const GivenRewards& given);
  // Its coins wait for the show only while he is at home, or on his way there: anywhere else his counters would lack them.
  static GivenRewards ForHome(GivenRewards given);

 private:
  static HomeGift TakeGift();
  static int GiftPriority();
  void OnStartPlayLevel();

  GivenRewards owed;
  std::vector<std::string> names;  // of the events
  static inline std::vector<std::weak_ptr<CoinsOnTheWay>> waiting;
};

// PackOffer.h: all that a card needs to know to sell a pack: what is in it, how it is paid, and whether it can be bought
// now. The shop and the events fill it in, and PackCard shows it.
#pragma once
#include "config/LiveOpsEnums.h"
#include "services/store/IapBuyLiveOpsInfo.h"
#include "services/store/PackSale.h"

struct PackageInfo;

enum class ePackState : int { OnSale, Locked, Sold };

struct PackOffer {
  // The store's pack, which lives as long as the game; null if this is only sold for coins or videos, or is free.
  const PackageInfo* pack = nullptr;
  eDynamicEventType event{};          // The event that sells it, if any.
  PackSale sale;                      // What it gives. Its `priceType` says how it is paid.
  // The price in coins or videos. A pack for money may also have a price in videos, for players who can't pay with money. If it is
  // 0, PackCard takes the usual one; packs without any are always sold for money.
  int price = 0;
  ePackState state = ePackState::OnSale;
  std::string location;  // The screen that sells it.
  std::string title;  // A term; if empty, the title in the card's layout stays.
  eIAPLiveOpsType type = eIAPLiveOpsType::EventOffer;
  bool repeats = false;  // It can be bought again and again.
  // If the pack brings its goods in the course of time, as a season pass does, the card shows these in place of the
  // rewards.
  std::vector<PrimitiveRewardInfo> later = {};
};

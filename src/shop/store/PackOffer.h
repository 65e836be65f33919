// PackOffer.h: a pack as a card of the shop or of an event offers it: what is in it, how it is paid, and whether it can be had now.
#pragma once
#include "config/LiveOpsEnums.h"
#include "shop/store/IapBuyLiveOpsInfo.h"
#include "shop/store/PackSale.h"

struct PackageInfo;

enum class ePackState : int { OnSale, Locked, Sold };

struct PackOffer {
  const PackageInfo* pack = nullptr;  // of the store; none for what is paid with coins, videos or nothing
  eDynamicEventType event{};
  PackSale sale;  // its priceType says how it is paid
  // Coins, or videos: also of packs for money, where those are paid with videos instead; below 1 these stay as they are.
  int price = 0;
  ePackState state = ePackState::OnSale;
  std::string location;  // the screen that sells
  std::string title;  // a term; none: the name of the layout
  eIAPLiveOpsType type = eIAPLiveOpsType::EventOffer;
  bool repeats = false;  // it can be bought again and again
  std::vector<PrimitiveRewardInfo> later = {};  // shown in place of the rewards: what it brings by and by, as a season pass does
};

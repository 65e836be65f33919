// PackSale.h: what a screen sells: exactly what the player saw when he tapped. It is kept until the pack is paid, also over a
// new start, and given by the manager of the event that sells; see GameIAP.h.
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "services/analytics/TrackSourceInfo.h"

NAMES(eTEarnLocation)
NAMES(eTLocationType)

struct PackSale {
  FIELDS(PackSale)
  std::string content;                       // the seller's key of the claim, such as the name of a row
  std::vector<PrimitiveRewardInfo> rewards;
  eTLocationType locationType{};             // the shop
  eTEarnLocation reason{};
  ePriceType priceType = ePriceType::IAP;
  std::string packName;
  std::vector<std::string> parts;            // packs that it puts together: each is reported
  // What it would have opened at once. Its event gives that by itself when it is paid too late to be opened.
  std::vector<PrimitiveRewardInfo> ready;

  // The rewards alone, without anybody's mark.
  void Claim() const;
};

// One more video for a pack that costs so many. True when they pay for it: then the count begins anew.
inline bool CountVideo(int& watched, int price) {
  if (++watched < price) return false;
  watched = 0;
  return true;
}

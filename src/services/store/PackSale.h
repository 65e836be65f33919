// PackSale.h: what the player saw when they tapped "buy", and so exactly what they must get. It is kept until the pack is
// paid, also if the game is closed meanwhile. The manager of the event that sells the pack gives the rewards; see
// GameIAP.h.
#pragma once
#include <algorithm>

#include "config/rewards/PrimitiveRewardInfo.h"
#include "services/analytics/TrackSourceInfo.h"

NAMES(eTEarnLocation)
NAMES(eTLocationType)

struct PackSale {
  FIELDS(PackSale)
  std::string content;  // By this key the event knows what was sold, for instance the name of a row in its table.
  std::vector<PrimitiveRewardInfo> rewards;
  eTLocationType locationType{};  // Where and why the rewards were earned, for statistics.
  eTEarnLocation reason{};
  ePriceType priceType = ePriceType::IAP;
  std::string packName;            // For statistics.
  std::string team;                // The id of the buyer's team, which gets a share of some packs. GameIAP notes it.
  std::vector<std::string> parts;  // If it sells several packs together, their names. Statistics count each.
  // What the player could have claimed at once, for instance the reached steps of a season pass. If the payment comes after
  // the end of the event, the event gives these rewards by itself.
  std::vector<PrimitiveRewardInfo> ready;

  // Gives only the rewards. No event notes that the pack was bought.
  void Claim() const;
};

// Counts one more watched video for a pack that costs `price` videos. Returns true if the pack is paid now. Videos beyond the
// price, which may have become lower since the player watched them, count for the next pack.
[[nodiscard]] inline bool CountVideo(int& watched, int price) {
  watched++;
  const bool isPaid = watched >= price;
  if (isPaid) watched -= std::max(price, 1);
  return isPaid;
}

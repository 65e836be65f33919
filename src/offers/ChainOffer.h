// ChainOffer.h: offers whose packs are taken one after another. Some are sold, others are free. The free packs right behind
// a pack that the player has paid for belong to that purchase: the player gets them even if the offer ends before.
//
//   chain->SetOffers(manager.PacksOf(manager.CurrentEventId()), manager.Taken());      // A PackChain shows them.
#pragma once
#include <span>

#include "offers/TrackOffer.h"
#include "shop/PackCard.h"

template <class Base, eTEarnLocation REASON = eTEarnLocation::None>
class ChainOffer : public TrackOffer<Base, REASON> {
 public:
  // All packs, by the table of this window.
  virtual std::vector<PackOffer> PacksOf(const std::string& eventId) const = 0;
  // How many packs the player has taken. This is also the index of the next one.
  virtual int Taken() const = 0;

  int CountOpen() const override {
    const std::vector<PackOffer> packs = PacksOf(this->Window());
    const size_t takenCount = std::min(size_t(Taken()), packs.size());
    const Part taken = Part(packs).first(takenCount);
    const bool hasPaid = !std::ranges::all_of(taken, &IsFree);
    return hasPaid ? int(FreeFrom(packs, takenCount).size()) : 0;
  }
  bool IsPaidAhead() const override { return CountOpen() > 0; }

 protected:
  using Part = std::span<const PackOffer>;

  // The next free packs are the gifts that TrackOffer speaks of.
  PackSale TakeOpen() override {
    std::vector<PackOffer> packs = PacksOf(this->Window());
    Part open = FreeFrom(packs, size_t(Taken()));
    for (const PackOffer& pack : open) this->OnPackBought(pack.sale);
    return {.rewards = RewardsOf(open)};
  }
  PackSale OpenedBy(const PackSale& sale, const std::string& eventId) const override {
    std::vector<PackOffer> packs = PacksOf(eventId);
    auto sold = std::ranges::find(packs, sale.content, [](const PackOffer& pack) { return pack.sale.content; });
    return {.rewards = RewardsOf(FreeFrom(packs, size_t(sold - packs.begin()) + 1))};
  }

  // A pack of this offer, to which the manager adds goods and price.
  PackOffer PackNamed(const std::string& content, const char* popup) const {
    return {.event = this->EventType(),
            .sale = {.content = content, .locationType = eTLocationType::offer, .reason = this->Reason()},
            .location = popup};
  }

 private:
  static bool IsFree(const PackOffer& pack) { return pack.sale.priceType == ePriceType::Free; }
  // The free packs from this index on, up to the next one that is sold.
  static Part FreeFrom(Part packs, size_t from) {
    const Part rest = packs.subspan(std::min(from, packs.size()));
    const auto firstSold = std::ranges::find_if_not(rest, &IsFree);
    return rest.first(size_t(firstSold - rest.begin()));
  }
  static std::vector<PrimitiveRewardInfo> RewardsOf(Part packs) {
    std::vector<PrimitiveRewardInfo> all;
    for (const PackOffer& pack : packs) all.insert(all.end(), pack.sale.rewards.begin(), pack.sale.rewards.end());
    return all;
  }
};

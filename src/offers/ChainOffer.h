// ChainOffer.h: offers whose packs are taken one after another, some paid for, some free. Free ones right behind one that was paid for belong
// to it: they are not lost with the offer's time.
//
//   chain->SetOffers(manager.PacksOf(manager.CurrentEventId()), manager.Taken());      // a PackChain shows them
#pragma once
#include <span>

#include "offers/TrackOffer.h"
#include "shop/PackCard.h"

template <class Base, eTEarnLocation REASON>
class ChainOffer : public TrackOffer<Base, REASON> {
 public:
  // All of them, by the table of one of its windows.
  virtual std::vector<PackOffer> PacksOf(const std::string& eventId) const = 0;
  virtual int Taken() const = 0;  // so many: the next one's index

  int CountOpen() const override {
    std::vector<PackOffer> packs = PacksOf(this->Window());
    size_t taken = std::min(size_t(Taken()), packs.size());
    bool hasPaid = std::any_of(packs.begin(), packs.begin() + std::ptrdiff_t(taken),
                               [](const PackOffer& pack) { return !IsFree(pack); });
    return hasPaid ? int(FreeFrom(packs, taken).size()) : 0;
  }
  bool IsPaidAhead() const override { return CountOpen() > 0; }

 protected:
  using Part = std::span<const PackOffer>;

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

  // One of the packs, without its price.
  PackOffer PackNamed(const std::string& content, const char* popup) const {
    return {.event = this->EventType(),
            .sale = {.content = content, .locationType = eTLocationType::offer, .reason = REASON},
            .location = popup};
  }

 private:
  static bool IsFree(const PackOffer& pack) { return pack.sale.priceType == ePriceType::Free; }
  // From there on, until one is to be paid for.
  static Part FreeFrom(Part packs, size_t from) {
    Part rest = packs.subspan(std::min(from, packs.size()));
    return rest.first(size_t(std::ranges::find_if_not(rest, &IsFree) - rest.begin()));
  }
  static std::vector<PrimitiveRewardInfo> RewardsOf(Part packs) {
    std::vector<PrimitiveRewardInfo> all;
    for (const PackOffer& pack : packs) all.insert(all.end(), pack.sale.rewards.begin(), pack.sale.rewards.end());
    return all;
  }
};

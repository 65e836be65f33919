// TrackOffer.h: offers in which purchases or wins open gifts, which the player then takes by hand. Those open when the offer ends
// are still his: he gets them when he comes home, or at the latest with the next window. The others end with the offer, unless it
// counts them as open then.
//
//   class PurchaseBonusManager : public TrackOffer<DynamicEvent<PurchaseBonusManager>, eTEarnLocation::purchase_bonus> {
//     int CountOpen() const override;        // each offer says what is open,
//     PackSale TakeOpen() override;          // and marks it: giving and showing is done here
//   };
//   void PurchaseBonusManager::Awake() {
//     HandInTrack<PurchaseBonusManager, PurchaseBonusPopup>(eHomeStep::OfferPurchaseBonus, eHomeStep::PurchaseBonusRest);
//   }
#pragma once
#include "config/AddRewards.h"
#include "framework/ui/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventBots.h"
#include "liveops/OwedPrizes.h"
#include "menus/main/Home.h"
#include "menus/main/HomeGift.h"
#include "menus/main/HomeStep.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/store/PackSale.h"

template <class Base, eTEarnLocation REASON>
class TrackOffer : public Base {
 public:
  using Rewards = std::vector<PrimitiveRewardInfo>;

  // How many gifts are open, by the tables of the record's window. That may be over.
  virtual int CountOpen() const = 0;
  // Gives them all, and tells what it was.
  GivenRewards ClaimOpen() {
    if (CountOpen() == 0) return {};
    Rewards rewards;
    AddRewards(rewards, TakeOpen().rewards);
    return this->EndClaim(rewards, eTLocationType::offer, REASON);
  }

  // So many gifts of the last window are to be shown at home.
  int CountOwed() const {
    if (!settled.IsEmpty()) return int(settled.infos.size());
    bool isOver = this->IsTakenOff() || EventBots::IsOver(this->Record());
    return isOver && !this->IsAvailable() && !isForgotten ? CountOpen() : 0;
  }
  GivenRewards TakeOwed() {
    GivenRewards given = std::exchange(settled, {});
    if (given.IsEmpty()) given = ClaimOpen();
    isForgotten = given.IsEmpty();
    return given;
  }
  int GetClaimableRewardCount() const override { return this->IsAvailable() ? CountOpen() : 0; }
  void PayOwed(const std::string&) override { settled.Add(OwedPrizes::ForHome(ClaimOpen())); }
  // A payment may come when nobody can open its gifts by hand any more: then they come with it.
  void GrantPack(const PackSale& sale, const std::string& eventId) override {
    bool isCounted = Counts(eventId);
    Base::GrantPack(sale, eventId);
    if (isCounted) return;
    PackSale gifts = OpenedBy(sale, eventId);
    gifts.locationType = eTLocationType::offer;
    gifts.reason = REASON;
    gifts.Claim();
  }

 protected:
  // Marks what is open, and tells what is in it.
  virtual PackSale TakeOpen() = 0;
  // All gifts that this pack opens, by the tables of its own window.
  virtual PackSale OpenedBy(const PackSale& sale, const std::string& eventId) const { return {}; }
  // Does the record keep what is paid now for this window?
  virtual bool Counts(const std::string& eventId) const { return eventId == this->CurrentEventId(); }

  // The rows of this window's table; when that is forgotten, those of the record's window. `present` is what the manager has read.
  template <class Row>
  std::vector<Row> TableOf(const std::string& eventId, const std::vector<Row>& present) const {
    if (eventId == this->Window() && !present.empty()) return present;
    std::vector<Row> rows = this->template GetConfigOf<Row>(eventId, "ConfigURL");
    return rows.empty() && eventId != this->Window() ? TableOf(this->Window(), present) : rows;
  }

 private:
  GivenRewards settled;  // given as the next window began, and still to be shown
  bool isForgotten = false;  // its tables are gone: nobody asks again in this run
};

// At home: what the last window still owes.
template <class Manager, class Popup>
HomeGift TakeRest() {
  return {Manager::I->TakeOwed(), {.textTitle = Popup::TITLE, .textInfo = "OfferRest_Name", .chestType = eChestType::Chest03}};
}

template <class Manager>
int RestPriority() {
  int owed = Manager::I->CountOwed();
  return owed > 0 ? HomeStep::URGENT + owed : 0;
}

template <class Manager, class Popup>
void HandInTrack(eHomeStep greeting, eHomeStep rest) {
  HandInGreeting<Popup>(greeting);
  Home::SetStep(rest, {.gift = &TakeRest<Manager, Popup>, .priority = &RestPriority<Manager>, .kind = eHomeKind::Gift});
}

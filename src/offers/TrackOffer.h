// TrackOffer.h: offers in which purchases or wins open gifts, which the player then takes by hand. Gifts that are open when
// the offer ends aren't lost: the player gets them on the way home, or at the latest when the next window begins. Gifts
// that were never opened end with the offer.
//
//   class PurchaseBonusManager : public TrackOffer<DynamicEvent<PurchaseBonusManager>> {
//     int CountOpen() const override;        // Each offer says what is open,
//     PackSale TakeOpen() override;          // and marks it as taken. Giving and showing is done here.
//   };
//   void PurchaseBonusManager::Awake() {
//     HandInTrack<PurchaseBonusManager, PurchaseBonusPopup>(eHomeStep::OfferPurchaseBonus, eHomeStep::PurchaseBonusRest);
//   }
#pragma once
#include "config/rewards/AddRewards.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/OwedPrizes.h"
#include "liveops/boards/EventBots.h"
#include "menus/greeting/HomeGift.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "services/analytics/TrackingEnums.h"
#include "services/store/PackSale.h"

// REASON is the word by which statistics name what players get here. Without one, it is made from the name of the event.
template <class Base, eTEarnLocation REASON = eTEarnLocation::None>
class TrackOffer : public Base {
 public:
  using Rewards = std::vector<PrimitiveRewardInfo>;

  // The number of open gifts, by the tables of the window that the record is about. That window may be over.
  virtual int CountOpen() const = 0;
  // Gives all open gifts, and returns them.
  GivenRewards ClaimOpen() {
    if (CountOpen() == 0) return {};
    Rewards rewards;
    AddRewards(rewards, TakeOpen().rewards);
    return this->GiveMarked(rewards, eTLocationType::offer, Reason());
  }

  // The number of gifts that the home must show, since the offer is over.
  int CountOwed() const {
    if (!settled.IsEmpty()) return int(settled.infos.size());
    const bool isOver = this->IsTakenOff() || EventBots::IsOver(this->Record());
    return isOver && !this->IsAvailable() && !areTablesGone ? CountOpen() : 0;
  }
  // Returns them for the show. Those that the player doesn't have yet are given now.
  GivenRewards TakeOwed() {
    GivenRewards given = settled;
    settled = {};
    if (given.IsEmpty()) given = ClaimOpen();
    areTablesGone = given.IsEmpty();
    return given;
  }
  int GetClaimableRewardCount() const override { return this->IsAvailable() ? CountOpen() : 0; }
  void PayOwed(const std::string&) override { settled.Add(OwedPrizes::ForHome(ClaimOpen())); }
  // A payment may arrive so late that the player can no longer take its gifts by hand. Then they are given together with
  // the pack.
  void GrantPack(const PackSale& sale, const std::string& eventId) override {
    const bool canTakeByHand = Counts(eventId);
    Base::GrantPack(sale, eventId);
    if (canTakeByHand) return;
    PackSale gifts = OpenedBy(sale, eventId);
    gifts.locationType = eTLocationType::offer;
    gifts.reason = Reason();
    gifts.Claim();
  }

 protected:
  eTEarnLocation Reason() const { return REASON == eTEarnLocation::None ? ReasonOf(this->EventType()) : REASON; }

  // Marks all open gifts as taken, and returns what is in them.
  [[nodiscard]] virtual PackSale TakeOpen() = 0;
  // All gifts that this pack opens, by the tables of the window that sold it.
  virtual PackSale OpenedBy(const PackSale& sale, const std::string& eventId) const { return {}; }
  // Does the record note a purchase that is paid now, and was made in this window?
  virtual bool Counts(const std::string& eventId) const { return eventId == this->CurrentEventId(); }

  // The rows of this window's table. If this device no longer has it, the rows of the window that the record is about.
  // `present` is the table that the manager has read already.
  template <class Row>
  std::vector<Row> TableOf(const std::string& eventId, const std::vector<Row>& present) const {
    const bool isWindowOfRecord = eventId == this->Window();
    if (isWindowOfRecord && !present.empty()) return present;
    std::vector<Row> rows = this->template GetConfigOf<Row>(eventId, "ConfigURL");
    if (!rows.empty()) return rows;
    return isWindowOfRecord ? present : TableOf(this->Window(), present);
  }

 private:
  GivenRewards settled;  // Gifts that were given when the next window began, and that the home must still show.
  // The last window's tables are missing, so its gifts aren't asked for again until the game's next start.
  bool areTablesGone = false;
};

// ---- What the home asks when the offer is over

template <class Manager, class Popup>
HomeGift TakeRest() {
  return {Manager::I->TakeOwed(), {.textTitle = Popup::TITLE, .textInfo = "OfferRest_Name", .chestType = eChestType::Chest03}};
}

template <class Manager>
int RestPriority() {
  const int owed = Manager::I->CountOwed();
  return owed > 0 ? HomeStep::URGENT + owed : 0;
}

// Lets the offer greet at home in the step `greeting`, and show what it still owes in the step `rest`.
template <class Manager, class Popup>
void HandInTrack(eHomeStep greeting, eHomeStep rest) {
  HandInGreeting<Popup>(greeting);
  Home::SetStep(rest, {.gift = &TakeRest<Manager, Popup>, .priority = &RestPriority<Manager>, .kind = eHomeKind::Gift});
}

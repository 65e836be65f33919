// TrackOffer.h: offers whose steps open one after another, and are claimed by hand. What is open when an offer ends is not lost: the
// player gets it as he comes home, or at the latest with the next window.
//
//   class PurchaseBonusManager : public TrackOffer<DynamicEvent<PurchaseBonusManager>> {
//     GivenRewards ClaimOpen() override;
//   };
//   void PurchaseBonusManager::Awake() { …>(eHomeStep::OfferPurchaseBonus, eHomeStep::PurchaseBonusRest); }
#pragma once
#include "framework/ui/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventBots.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "shop/OfferMain.h"

template <class Base>
class TrackOffer : public Base {
 public:
  using Rewards = std::vector<PrimitiveRewardInfo>;

  // Steps that wait for a tap, by the tables of the record's window: that may be over.
  virtual int CountOpen() const = 0;
  // Marks them, gives what they hold, and tells what it was.
  virtual GivenRewards ClaimOpen() = 0;

  bool IsOwing() const {
    std::optional<int64_t> now = EventBots::TimeIn(this->Record());
    bool isOver = this->IsTakenOff() || (now && *now >= this->Record().endTimePlay);
    return isOver && !this->IsAvailable() && !isForgotten && CountOpen() > 0;
  }
  bool isForgotten = false;  // its tables are gone: nobody asks again in this run
  int GetClaimableRewardCount() const override { return this->IsAvailable() ? CountOpen() : 0; }
  void HandleResetSaveData() override {
    ClaimOpen();
    Base::HandleResetSaveData();
  }

 protected:
  // The tables of the window that the record is about.
  const std::string& Window() const { return this->Record().eventId.empty() ? this->Record().lastEventId : this->Record().eventId; }
};

// At home: what the last window still owes.
template <class Manager, class Popup>
Routine CRShowRest() {
  co_await AreaMenuMain::I->CRWaitUntilFree();
  GivenRewards given = Manager::I->ClaimOpen();
  Manager::I->isForgotten = given.IsEmpty();
  if (given.IsEmpty()) co_return;
  BaseChestRewardPopup::ShowGiven(given, {.textTitle = Popup::TITLE, .textInfo = "OfferRest_Name", .chestType = eChestType::Chest03});
  AreaMenuMain::I->currentShowPopupMenu = BaseMenu::GetMenu(BaseChestRewardPopup::identifier);
}

template <class Manager, class Popup>
void HandInTrack(eHomeStep greeting, eHomeStep rest) {
  HandInGreeting<Popup>(greeting);
  AreaMenuMain::SetStep(rest, {.run = &CRShowRest<Manager, Popup>,
                               .priority = [] { return Manager::I->IsOwing() ? HomeStep::URGENT + Manager::I->CountOpen() : 0; }});
}

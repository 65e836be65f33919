// OfferPopup.h: base of the popups that sell packs of one event. It shows the event's time, closes when that is over or when the
// next window begins, and leads on to whoever opened it. What it sells stands on PackCards.
//
//   class SingleBundlePopup : public OfferPopup {
//     static constexpr const char* identifier = "Popup/OfferStarterBundlePopup";
//     eDynamicEventType eventType() const override;
//     void Init(const MenuParams& initParams) override;      // the base first, then SetOffer of each card
//
// What leads to one that sells a single event's packs is made by OfferTag.h: its home button, its tag, its greeting.
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "menus/widgets/EventPopup.h"

class BaseDynamicEvent;
class TimeBoardItem;
struct PackOffer;

class OfferPopup : public EventPopup {
  FIELDS(OfferPopup)
  Ref<TimeBoardItem> timeBoard;

  BaseDynamicEvent* event() const;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { Close(); }
  void Close();
  void OnEnable() override;

 protected:
  // One of its packs. Who sells it adds the price and the state.
  PackOffer OfferOf(const std::string& content, const std::vector<PrimitiveRewardInfo>& rewards, eTEarnLocation reason) const;
  // So many of the player's midnights come before its end: what opens by the day can't come later.
  int DaysToCome() const;
  // What it shows of the event's tables, which can change while it is open; each claim, too, tells of the event anew.
  virtual void UpdateUI() {}
  void OnEventChanged(bool isAvailable) override;
  void OnNextWindow() override;

  Action<> callback;  // when it has closed

 private:
  int64_t end = 0;  // of the event, when it opened; 0 after it: there may be something to claim
  Routine CRGoodsArrive();
};

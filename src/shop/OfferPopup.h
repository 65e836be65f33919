// OfferPopup.h: the base of all popups that sell the packs of one event. It shows how long the event lasts, and closes when
// the event ends or its next window begins. (A window is one run of an event, from start to end.) The packs stand on
// PackCards.
//
//   class SingleBundlePopup : public OfferPopup {
//     static constexpr const char* identifier = "Popup/OfferStarterBundlePopup";
//     eDynamicEventType eventType() const override;
//     void Init(const MenuParams& initParams) override;  // Calls OfferPopup::Init first, then SetOffer of each card.
//
// OfferTag.h makes the tag and the greeting that lead the player to such a popup.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "menus/eventbase/EventPopup.h"

class BaseDynamicEvent;
class TimeBoardItem;
struct PackOffer;

class OfferPopup : public EventPopup {
  FIELDS(OfferPopup)
  Ref<TimeBoardItem> timeBoard;

  BaseDynamicEvent* event() const;  // Null if there is no such event.

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { Close(); }
  void Close();
  void OnEnable() override;

 protected:
  // Begins the offer for one pack of the event. The subclass adds its price and its state.
  PackOffer OfferOf(const std::string& content, const std::vector<PrimitiveRewardInfo>& rewards, eTEarnLocation reason) const;
  // How many midnights of the player come before the event ends. Goods that open day by day can't open later.
  int DaysToCome() const;
  // Shows the event's tables and the player's progress anew. Both can change while the popup is open.
  virtual void UpdateUI() {}
  void OnEventChanged(bool isAvailable) override;
  void OnNextWindow() override;

  Action<> callback;  // Comes when the popup has closed.

 private:
  // When the offer ends, in seconds of TimeOnline::Now. It is 0 if the event was over when the popup opened: then the
  // player may still have something to claim here.
  int64_t end = 0;
  bool IsTimeOver() const;
  Routine CRGoodsArrive();
};

// PurchaseBonusPopup.h: shows how much the player has spent since the bonus began, and the rewards that this opens. A
// button leads to the shop and back.
#pragma once
#include "shop/OfferTag.h"

class Image;
class Label;
class TrackList;

class PurchaseBonusPopup : public OfferPopup {
  FIELDS(PurchaseBonusPopup)
  static constexpr const char *identifier = "Popup/OfferPurchaseBonusPopup", *TITLE = "PurchaseBonus_Name";
  static const eDynamicEventType TYPE;
  Ref<Image> moneyProgressFill;
  Ref<Label> textContent, textTotal;
  Ref<TrackList> track;

  eDynamicEventType eventType() const override { return TYPE; }
  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void OnGo();

 private:
  void UpdateUI() override;
  void Claim(int step);
};

class PurchaseBonusMain : public PopupMain<PurchaseBonusPopup> {
  FIELDS(PurchaseBonusMain)
};

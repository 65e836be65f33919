// OfferProgressPackPopup.h: shows the steps of the bundle, from the next one on. Below them stands the price, or after the
// purchase the way into the next level.
#pragma once
#include "shop/OfferTag.h"

class Button;
class Label;
class PackCard;
class TrackList;

class OfferProgressPackPopup : public OfferPopup {
  FIELDS(OfferProgressPackPopup)
  static constexpr const char *identifier = "Popup/OfferProgressPackPopup", *TITLE = "OfferProgress_Name";
  static const eDynamicEventType TYPE;
  Ref<Label> text;
  Ref<TrackList> track;
  Ref<PackCard> pack;  // Sells the bundle. Its goods are the steps.
  Ref<Button> play;

  eDynamicEventType eventType() const override { return TYPE; }
  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void OnPlay();

 private:
  void UpdateUI() override;
  void Claim(int step);
  void OnOther(int step);
};

class OfferProgressPackMain : public PopupMain<OfferProgressPackPopup> {
  FIELDS(OfferProgressPackMain)
};

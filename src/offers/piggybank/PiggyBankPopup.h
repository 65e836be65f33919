// PiggyBankPopup.h: shows the pig with the coins that it has saved, and sells them. The first parameter is true if the
// cloud must be told of the pig's state. The second one is called when the popup has closed.
#pragma once
#include "shop/OfferPopup.h"

class Image;
class Label;
class PackCard;

class PiggyBankPopup : public OfferPopup {
  FIELDS(PiggyBankPopup)
  static constexpr const char* identifier = "Popup/PiggyBankPopup";
  Ref<Label> ContentText, ProgressCoinAmount;
  Ref<Image> ProgressImgFill;
  Ref<Object> ProgressMinFill;  // A mark on the bar. From there on, the pig can be broken.
  Ref<Object> progressRoom;     // The bar.
  Ref<PackCard> pack;
  Ref<Object> ButtonFeed;  // Leads to the next level, while the pig can't be broken yet.
  Ref<Object> ObjTag;      // Says how much more the pig holds than the shop gives for the same price.
  Ref<Label> TextTagValue;

  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  void Pop() override;
  void OnFeed();
  static void HandInStep();

 private:
  void ShowText();
  void ShowMark();
  void ShowFill();
  void ShowTag();
  void ShowPrice(bool canBreak);
};

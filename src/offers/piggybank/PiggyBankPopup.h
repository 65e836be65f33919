// PiggyBankPopup.h: the pig with what it has saved, and what breaks it. Parameters: does the cloud hear of it; what follows when it has
// closed.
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
  Ref<Object> ProgressMinFill, progressRoom;  // from where on it can be broken
  Ref<PackCard> pack;
  Ref<Object> ButtonFeed;  // leads to a level, until then
  Ref<Object> ObjTag;  // how much more it holds than the shop gives for its price
  Ref<Label> TextTagValue;

  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  void Pop() override;
  void OnFeed();
  static void HandInStep();

 private:
  void ShowFill();
  void ShowTag();
  void ShowPrice(bool canBreak);
};

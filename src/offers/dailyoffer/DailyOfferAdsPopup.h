// DailyOfferAdsPopup.h: gives a reward for watching a video, or several videos. It is the booster that the player has fewest
// of, or coins if the player has plenty of all. The button at home counts down to the end of the present offer.
//
// Despite the name, there is one offer a day only in the first week. Later a new one comes every 8 hours and at midnight, or
// after two days if the player has bought something lately. DailyVideoOffer.h works out when.
#pragma once
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/rewards/GlobalRewards.h"
#include "shop/OfferPopup.h"

class Button;
class Label;

class DailyOfferAdsPopup : public OfferPopup {
  FIELDS(DailyOfferAdsPopup)
  static constexpr const char* identifier = "Popup/DailyOfferAdsPopup";
  Ref<Object> rewards;
  Ref<Button> ButtonWatchAds;
  Ref<Label> TextAmount;

  eDynamicEventType eventType() const override { return {}; }
  void Init(const MenuParams& initParams) override;
  void Pop() override;
  void BuyAds();

 private:
  static void OnWatched(DailyOfferAdsPopup* popup, const PrimitiveRewardInfo& reward);
  void UpdateAmount();
  PrimitiveRewardInfo reward;
  GlobalRewards::Items items;
};

class DailyOfferAdsMain : public ButtonMainBase {
  FIELDS(DailyOfferAdsMain)
  bool CanShow() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};

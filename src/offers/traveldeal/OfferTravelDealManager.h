// OfferTravelDealManager.h: offers one small pack at a very good price for two hours. It comes with greetings from a city.
#pragma once
#include "liveops/rules/BaseLiveOpsEvent.h"
#include "offers/OnePackOffer.h"
#include "services/analytics/TrackingEnums.h"

ENUM(eThemeTravel, Paris, NewYork)

class OfferTravelDealManager : public OnePackOffer<OfferTravelDealManager, BaseLiveOpsEvent> {
  FIELDS(OfferTravelDealManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "OfferTravelDealSave", *PACK = "Conversion Offer";
  static constexpr const char *KEY_PRICE_TYPE = "priceType", *KEY_PRICE = "price", *KEY_THEME_TYPE = "themeType",
                              *KEY_DURATION = "Duration";
  static constexpr eTEarnLocation REASON = eTEarnLocation::travel_deal_offer;
  static constexpr bool EACH_ROW_COUNTS = true;
  struct SaveData : BaseLiveOpsEventSaveData {
    FIELDS(SaveData)
    eThemeTravel themeType = eThemeTravel::Paris;
  };
  SaveData saveData;

  OfferTravelDealManager() {
    KeyDict = {{KEY_PACKAGE_NAME, ""}, {KEY_PRICE_TYPE, ""}, {KEY_PRICE, ""}, {KEY_THEME_TYPE, ""}, {KEY_DURATION, ""}};
  }

  PackOffer Offer(const std::string& location) const;  // With the kind of price that the server has set.
  bool IsShowInMain() const override { return OnePackOffer::IsShowInMain() && IsEventReady(true); }
  bool IsShowInBanner() const { return IsShowInMain() && saveData.canShowPopup; }
  void SetShown();  // The popup has been seen. From now on, the boards of levels show the offer, too.

  void Awake() override;
  bool IsUnlocked() const override { return CheckUnlockCondition(); }
  bool BeginsWithPopup() const override { return true; }
  bool HandleConfig() override;
  void OnPackBought(const PackSale& sale) override;
};

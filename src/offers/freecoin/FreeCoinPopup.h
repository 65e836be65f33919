// FreeCoinPopup.h: coins for videos, five times a day, and a chest with the last one; its button on the home for players who have paid little
// and like videos. The parameter is called when it has closed.
#pragma once
#include "menus/widgets/ButtonMainBase.h"
#include "shop/OfferPopup.h"

class Button;
class Image;
class Label;

class FreeCoinPopup : public OfferPopup {
  FIELDS(FreeCoinPopup)
  static constexpr const char* identifier = "Popup/FreeCoinPopup";
  static constexpr int MAX_NUM_ADS = 5, COINS = 50, CHEST_COINS = 200, WAIT = 30;
  Ref<Image> fill;
  Ref<Label> countText, waitText;
  Ref<Button> watch, blocked;
  Ref<Object> emblem;  // where coins fly from

  eDynamicEventType eventType() const override { return {}; }
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void OnWatch();
  static bool IsAvailable();

 private:
  static void OnWatched(FreeCoinPopup* popup, int number, int dayPlayed);
  void ShowToday();
  void UpdateUI() override;
  Routine CRCoolDown();
  double lastTimeClaim = -WAIT;  // on the clock of this run
};

class FreeCoinButtonMain : public ButtonMainBase {
  FIELDS(FreeCoinButtonMain)
  void Awake() override;
  bool CanShow() const override;
  void OnButtonClicked() override;

 private:
  void CountDay();
};

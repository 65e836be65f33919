// FreeCoinPopup.h: plays the videos of FreeCoins, with its button at home. The popup's parameter is called when it has
// closed.
#pragma once
#include "menus/eventbase/ButtonMainBase.h"
#include "offers/freecoin/FreeCoins.h"
#include "shop/OfferPopup.h"

class Button;
class Image;
class Label;

class FreeCoinPopup : public OfferPopup {
  FIELDS(FreeCoinPopup)
  static constexpr const char* identifier = "Popup/FreeCoinPopup";
  static constexpr int WAIT = 30;  // Seconds between two videos.
  Ref<Image> fill;
  Ref<Label> countText, waitText;
  Ref<Button> watch, blocked;
  Ref<Object> emblem;  // The coins fly from here.

  eDynamicEventType eventType() const override { return {}; }
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void OnWatch();

 private:
  void ShowGift(const FreeCoins::Gift& gift);
  void ShowToday();
  void UpdateUI() override;
  Routine CRCoolDown();
  RoutineHandle crCoolDown;
  double lastTimeClaim = -WAIT;  // When the last video ended, by Clock::RealTime.
};

class FreeCoinButtonMain : public ButtonMainBase {
  FIELDS(FreeCoinButtonMain)
  void Awake() override;
  bool CanShow() const override;
  void OnButtonClicked() override;

 private:
  void OnStartPass() { FreeCoins::CountDay(); }
};

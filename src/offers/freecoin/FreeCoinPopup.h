// FreeCoinPopup.h: gives coins for watching videos, up to five times a day, and a chest with the last video. Its button at
// home is for players who have paid little and like videos. The popup's parameter is called when it has closed.
#pragma once
#include "menus/widgets/ButtonMainBase.h"
#include "shop/OfferPopup.h"

class Button;
class CoinsOnTheWay;
class Image;
class Label;
struct GivenRewards;

class FreeCoinPopup : public OfferPopup {
  FIELDS(FreeCoinPopup)
  static constexpr const char* identifier = "Popup/FreeCoinPopup";
  static constexpr int MAX_NUM_ADS = 5;  // Videos on one day.
  static constexpr int COINS = 50;       // For each video.
  static constexpr int CHEST_COINS = 200;
  static constexpr int WAIT = 30;  // Seconds between two videos.
  Ref<Image> fill;
  Ref<Label> countText, waitText;
  Ref<Button> watch, blocked;
  Ref<Object> emblem;  // The coins fly from here.

  eDynamicEventType eventType() const override { return {}; }
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void OnWatch();
  static bool IsAvailable();

 private:
  // `popup` is null if it was closed while the video played.
  static void OnWatched(FreeCoinPopup* popup, int number, int dayPlayed);
  void ShowCoins(std::shared_ptr<CoinsOnTheWay> coins, const GivenRewards& chest);
  void ShowToday();
  void UpdateUI() override;
  Routine CRCoolDown();
  double lastTimeClaim = -WAIT;  // When the last video ended, by Clock::RealTime.
};

class FreeCoinButtonMain : public ButtonMainBase {
  FIELDS(FreeCoinButtonMain)
  void Awake() override;
  bool CanShow() const override;
  void OnButtonClicked() override;

 private:
  void CountDay();
};

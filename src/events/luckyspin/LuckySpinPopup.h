// LuckySpinPopup.h: the wheel of fortune. The player has got the prize as soon as the wheel starts to turn; all that follows
// is a show.
#pragma once
#include "events/luckyspin/LuckySpinManager.h"
#include "framework/menus/BaseUIMenu.h"
#include "menus/rewards/GlobalRewards.h"

class Button;
class CanvasGroup;
class CoinBar;
class Label;
class SpinWheel;

class LuckySpinPopup : public BaseUIMenu {
  FIELDS(LuckySpinPopup)
  static constexpr const char* identifier = "Popup/LuckySpinPopup";
  Ref<SpinWheel> wheel;
  Ref<Button> ButtonRotate, ButtonRotateVIP, ButtonRotateAds, ButtonClose, ButtonClaim, ButtonClaimX3;
  Ref<Button> tapAnywhere;  // Covers the screen while the wheel turns: a tap leaves out the last turns.
  Ref<Label> TxtVipSpinCost, TxtSpinLimit;
  Ref<CoinBar> coinBar;          // Lies over that of the main menu, which the popup darkens.
  Ref<CanvasGroup> RewardGroup;  // Shows what the player has won, over the wheel.
  Ref<Object> WatchAdsGroup, itemReward, chestItem;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // Hurries the wheel, takes the prize, or closes the popup.
  void Update() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnRotateButtonClicked();
  void OnCoinRotateButtonClicked();
  void OnButtonRotateAdsClicked();
  void OnButtonClaimX3Clicked();
  void OnHurry();
  void Claim();

  static Routine CRShowAtHome();

 private:
  void UpdateUI();
  void SetPartShown(Object* part, bool isShown);  // Lets it grow or shrink. As the popup opens, it changes at once.
  void ShowRewardGroup(bool shown);
  void ShowFields(bool isVIP);
  void Rotate(std::optional<LuckySpinPrize> won);
  Routine CRRotate();
  void ShowPrize();
  Routine CRTriple(float wait);
  void WaitForNext();

  enum class eStep : int {
    Waiting,  // The player can turn the wheel.
    Turning,
    Prize,  // The prize lies on the wheel, until the player takes it.
  };
  eStep step = eStep::Waiting;
  std::optional<LuckySpinPrize> prize;  // None while the wheel waits.
  bool isSeen = false;                  // The popup has opened. What changes from now on moves.
  std::optional<bool> isVipShown;       // Does the wheel show the richer prizes? None before it shows any.
  GlobalRewards::Items items;
};

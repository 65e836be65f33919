// LuckySpinPopup.h: the wheel of fortune, with a hamster that runs in it. The player has got the prize as soon as the wheel
// starts to turn; all that follows is a show. With the button on the home that leads here.
#pragma once
#include "engine/animation/Tween.h"
#include "events/luckyspin/LuckySpinManager.h"
#include "framework/ui/BaseUIMenu.h"
#include "menus/widgets/ButtonMainBase.h"
#include "menus/widgets/GlobalRewards.h"

class Button;
class CanvasGroup;
class CoinBar;
class Image;
class Label;

// LuckySpinItem: a field of the wheel.
class LuckySpinItem : public BaseUIComp {
  FIELDS(LuckySpinItem)
  Ref<Image> ImgIcon;
  Ref<Label> TextValue;
  Ref<Object> Chest;  // Shown for several rewards.
  void SetData(const std::vector<LuckySpinConfig>& listConfig);

 private:
  // Which picture of coins fits the amount; -1 for other rewards.
  static int GetIndexCoin(const LuckySpinConfig& config);
};

class LuckySpinPopup : public BaseUIMenu {
  FIELDS(LuckySpinPopup)
  static constexpr const char* identifier = "Popup/LuckySpinPopup";
  LuckySpinPopup();
  Curve curve;                           // How a spin slows down.
  float duration = 5;                    // Of a spin, in seconds.
  int rotateAround = 10;                 // Whole turns of each spin.
  float autoRotateSpeed = 80;            // Degrees per second, while the wheel waits for the player.
  Vec2 triggerAngles = {-19.5f, 19.5f};  // The pointer touches no peg while the wheel's angle is between these.
  float swingAngle = 30;                 // How far a peg pushes the pointer.
  Ref<Object> Spin, spinWood;            // The wheel and its pointer.
  Ref<Image> SpinBlur, hamster;
  Res<Sprite> runLook1, runLook2, tiredLook;
  std::vector<Ref<LuckySpinItem>> ListItem;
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
  bool IsStill() const { return !isRotating && !prize && !IsClosing(); }
  void ShowFields(bool isVIP);
  void Rotate(std::optional<LuckySpinPrize> won);
  Routine CRRotate();
  Tween TurnOn(float to, float seconds, const Curve& course);
  void ShowPrize();
  Routine CRTriple(float wait);
  void TurnTo(float angle, float speed);
  void StartSwinging(float deltaSpeed, bool isRightFist);
  void MoveHamster();

  std::optional<LuckySpinPrize> prize;  // The player has won it, but it still lies on the wheel.
  bool isRotating = false, isHurried = false;
  bool isSeen = false;             // The popup has opened. What changes from now on moves.
  std::optional<bool> isVipShown;  // Does the wheel show the richer prizes? Empty before it shows any.
  Tween turn;
  GlobalRewards::Items items;
  float currentSpinAngle = 0;    // Grows with each turn.
  double seqPlayLimitTime = -1;  // The pointer isn't pushed again before this time.
  double lastStep = 0;           // When the hamster has made its last step.
  ::Sequence swing;
};

class CasinoButtonMain : public ButtonMainBase {
  FIELDS(CasinoButtonMain)
  eDynamicEventType eventType() const override;
  bool CanShow() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
  void OnEnable() override;

 private:
  void OnUseCasino();
};

// LuckySpinPopup.h: the wheel of fortune, with a hamster who runs in it. A prize is the player's as soon as the wheel starts.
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

// A field of the wheel.
class LuckySpinItem : public BaseUIComp {
  FIELDS(LuckySpinItem)
  Ref<Image> ImgIcon;
  Ref<Label> TextValue;
  Ref<Object> Chest;  // for several things
  void SetData(const std::vector<LuckySpinConfig>& listConfig);

 private:
  static int GetIndexCoin(const LuckySpinConfig& config);
};

class LuckySpinPopup : public BaseUIMenu {
  FIELDS(LuckySpinPopup)
  static constexpr const char* identifier = "Popup/LuckySpinPopup";
  LuckySpinPopup();
  Curve curve;                   // of a spin
  float duration = 5;
  int rotateAround = 10;         // whole turns of each spin
  float autoRotateSpeed = 80;    // degrees a second, while nothing else turns it
  Vec2 triggerAngles = {-19.5f, 19.5f};  // between two pegs
  float swingAngle = 30;         // of the pointer
  Ref<Object> Spin, spinWood;    // the wheel and its pointer
  Ref<Image> SpinBlur, hamster;
  Res<Sprite> runLook1, runLook2, tiredLook;
  std::vector<Ref<LuckySpinItem>> ListItem;
  Ref<Button> ButtonRotate, ButtonRotateVIP, ButtonRotateAds, ButtonClose, ButtonClaim, ButtonClaimX3;
  Ref<Button> tapAnywhere;       // while it turns
  Ref<Label> TxtVipSpinCost, TxtSpinLimit;
  Ref<CoinBar> coinBar;          // over the main menu's, which lies in the dark
  Ref<CanvasGroup> RewardGroup;  // what was won, over the wheel
  Ref<Object> WatchAdsGroup, itemReward, chestItem;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // claims what was won; closes else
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
  void Place(Object* part, bool shown);  // comes and goes before the player's eyes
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
  void Run();

  std::optional<LuckySpinPrize> prize;  // won, and not yet taken from the wheel
  bool isRotating = false, isHurried = false;
  bool isSeen = false;  // it has opened: what changes from now on moves
  std::optional<bool> isVipShown;  // whose prizes are on the wheel
  Tween turn;
  GlobalRewards::Items items;
  float currentSpinAngle = 0;
  double seqPlayLimitTime = -1, lastStep = 0;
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

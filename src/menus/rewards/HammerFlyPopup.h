// HammerFlyPopup.h: building hammers that the player has won fly to the build button, alone or together with coins
// (CollectibleFlyPopup).
#pragma once
#include "menus/rewards/CoinFlyPopup.h"

class Label;

struct HammerFlyAction {
  Ref<Object> Target;
  int HammerAmount = 1;       // One hammer is seen, with this number on it.
  Ref<Object> FxParent = {};  // where the effect of the landing is shown; if empty, where the hammer lands
  Action<> OnStart = {}, OnComplete = {};
  bool isForceDisableBg = false;
};

// HammerFlyItem: the hammer. It grows, then flies in an arc.
class HammerFlyItem : public BaseUIComp {
  FIELDS(HammerFlyItem)
  Ref<Object> originalTransform;  // where it starts
  Ref<Label> txtHammerAmount;
  Ref<Object> hitFx;  // the effect of the landing
  float startScaleDuration = 0.25f, startScaleOvershoot = 4, startScale = 2;
  eEase startScaleEase = eEase::OutBack;
  float endScale = 2;
  float pathAddHeight = 1;  // how far the arc rises above its higher end, in units of the world
  float moveDuration = 1;
  eEase moveEase = eEase::Linear;
  ePathType pathType = ePathType::CatmullRom;

  void Fly(const HammerFlyAction& hammer, Action<> onLanded);
  void OnDisable() override;
};

class HammerFlyPopup : public FlyPopup {
  FIELDS(HammerFlyPopup)
  static constexpr const char* identifier = "Popup/HammerFlyPopup";
  Ref<HammerFlyItem> hammerTrans;

  static void Show(const HammerFlyAction& hammer);
  static void HideAndForceStopAnimFly();
};

// CollectibleFlyPopup: the same with coins.
class CollectibleFlyPopup : public CoinFlyPopup {
  FIELDS(CollectibleFlyPopup)
  static constexpr const char* identifier = "Popup/CollectibleFlyPopup";
  Ref<HammerFlyItem> hammerTrans;

  static void Show(const CoinFlyAction& coins, const HammerFlyAction& hammer);
  static void HideAndForceStopAnimFly();
};

// HammerFlyPopup.h: building hammers on their way to the build button; alone, or together with coins (CollectibleFlyPopup).
#pragma once
#include "menus/popups/CoinFlyPopup.h"

class Label;

struct HammerFlyAction {
  Ref<Object> Target;
  int HammerAmount = 1;
  Ref<Object> FxParent = {};  // where it bursts; none: where it lands
  Action<> OnStart = {}, OnComplete = {};
  bool isForceDisableBg = false;
};

// One hammer with its number: it grows, and flies in an arc.
class HammerFlyItem : public BaseUIComp {
  FIELDS(HammerFlyItem)
  Ref<Object> originalTransform;  // where it starts
  Ref<Label> txtHammerAmount;
  Ref<Object> hitFx;              // switched on where it lands
  float startScaleDuration = 0.25f, startScaleOvershoot = 4, startScale = 2;
  eEase startScaleEase = eEase::OutBack;
  float endScale = 2;
  float pathAddHeight = 1;        // above the higher end, in the world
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

class CollectibleFlyPopup : public CoinFlyPopup {
  FIELDS(CollectibleFlyPopup)
  static constexpr const char* identifier = "Popup/CollectibleFlyPopup";
  Ref<HammerFlyItem> hammerTrans;

  static void Show(const CoinFlyAction& coins, const HammerFlyAction& hammer);
  static void HideAndForceStopAnimFly();
};

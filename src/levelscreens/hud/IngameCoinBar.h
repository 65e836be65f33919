// IngameCoinBar.h: the number of coins that the player has earned in this level. The bar slides in with a coin, and away
// when no more come.
#pragma once
#include "framework/core/Singleton.h"

class CanvasGroup;
class Label;

class IngameCoinBar : public ManualSingletonMono<IngameCoinBar> {
  FIELDS(IngameCoinBar)
  Ref<Object> coinIcon;
  Ref<Object> ingameCoinBar;  // the part that slides
  Ref<Label> textAmount;
  Ref<CanvasGroup> barGroup;

  void SetAlpha(float alpha);
  bool IsOut() const { return !needToShow; }  // It has slid in, so it is seen.
  Vec3 CoinPosition() const;  // where the icon is when the bar has slid in

  void Awake() override;
  void Update() override;

 private:
  void OnLevelLoaded();
  void OnCoinSetOut();
  void OnCoinArrived();
  void PlaceBesideChains();
  void OnScreenChanged();
  void Slide(float from, float to);
  float height = 0;  // where the bar stands if nothing is in its way
  float countdown = 0;  // seconds until it slides away
  bool needToShow = true;  // It is away, and slides in with the next coin.
  int onTheWay = 0;  // coins that still fly to the bar, and aren't counted there yet
};

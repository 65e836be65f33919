// IngameCoinBar.h: the coins of this level. It slides in with the first one, and away when no more come.
#pragma once
#include "framework/core/Singleton.h"

class CanvasGroup;
class Label;

class IngameCoinBar : public ManualSingletonMono<IngameCoinBar> {
  FIELDS(IngameCoinBar)
  static constexpr float STAYS = 2, SLIDE = 0.25f, AWAY = 300;
  Ref<Object> coinIcon, ingameCoinBar;
  Ref<Label> textAmount;
  Ref<CanvasGroup> barGroup;

  void SetAlpha(float alpha);
  bool IsOut() const { return !needToShow; }
  // Where the icon is as soon as the bar has slid in.
  Vec3 CoinPosition() const;

  void Awake() override;
  void Update() override;

 private:
  void OnLevelLoaded();
  void OnCollectCoin();
  void OnCollect();
  void PlaceBesideChains();
  void OnScreenChanged();
  void Slide(float from, float to);
  float height = 0;  // where nothing is in its way
  float countdown = 0;
  bool needToShow = true;
  int onTheWay = 0;
};

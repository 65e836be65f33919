// CoinCollectViewer.h: the coins of a run, on a board that slides in from the side while some are collected.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Animator;
class Label;

class CoinCollectViewer : public BaseUIComp {
  FIELDS(CoinCollectViewer)
  Ref<Object> gemCollectionHolder, content, coinIcon;
  Ref<Label> textCoinAmount;
  Ref<Animator> coinAnimator;
  float showTime = 0;  // seconds until it leaves

  void OnCollectedCoin();
  void OnCoinChanged(int value);
  void OnCoinReachedTarget();
  void OnReady() {}

  void OnEnable() override;
  void Update() override;

 private:
  void Slide(float x, Action<> onComplete);
  bool isShowing = false;
};

// CoinCollectViewer.h: a board that slides in from the side whenever coins are collected in a level, and shows how many there
// are. No layout has this board, and nothing tells it of coins.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Animator;
class Label;

class CoinCollectViewer : public BaseUIComp {
  FIELDS(CoinCollectViewer)
  Ref<Object> gemCollectionHolder, content, coinIcon;
  Ref<Label> textCoinAmount;
  Ref<Animator> coinAnimator;
  float showTime = 0;  // seconds until the board slides out

  void OnCollectedCoin();         // A coin was collected, and flies to the board.
  void OnCoinChanged(int value);  // So many coins were collected altogether.
  void OnCoinReachedTarget();     // A coin has landed on the board.
  void OnReady() {}

  void OnEnable() override;
  void Update() override;

 private:
  void Slide(float x, Action<> onComplete);
  bool isShowing = false;
};

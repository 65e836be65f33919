// CoinBar.h: the counter of the player's coins, with a button that leads to the shop. It counts up as they land: coins that
// were given but still fly to it are not shown yet (CoinsOnTheWay.h).
#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class Image;
class Label;

class CoinBar : public BaseUIComp {
  FIELDS(CoinBar)
  bool usePlus = true;
  Ref<Object> coinIcon;      // where coins land
  Ref<Label> textValue;
  Ref<BaseButton> buttonPlus;
  Ref<Image> imgBoardBg;

  int Coin() const { return coin; }
  void SetCoin(int shown);
  bool IsCounting() const { return tween.Running(); }
  Vec3 CoinPos() const { return coinIcon->Position(); }
  // Coin on coin, to shine in the place of one in the dark.
  void Cover(const CoinBar& other);
  bool UsePlus() const { return usePlus; }
  void SetUsePlus(bool use);
  void UpdateImgBoardBg(bool status);
  // A coin lands.
  void Pulse();
  // What the button does instead.
  void AddCustomListener(Action<> callback) { customAction = std::move(callback); }

  void Start() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnCoinChanged();
  void OnPlus();
  int coin = 0;
  Tween tween;
  Action<> customAction;
};

// CoinBar.h: the counter of the player's coins, with a button that leads to the shop. Coins that the player has got, but
// that still fly to the counter, aren't counted until they land (CoinsOnTheWay.h).
#pragma once
#include "engine/tweens/Tween.h"
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class Image;
class Label;

class CoinBar : public BaseUIComp {
  FIELDS(CoinBar)
  bool usePlus = true;   // has the button to the shop
  Ref<Object> coinIcon;  // where coins land
  Ref<Label> textValue;
  Ref<BaseButton> buttonPlus;
  Ref<Image> imgBoardBg;

  // The number that the counter shows.
  int Coin() const { return coin; }
  void SetCoin(int shown);
  bool IsCounting() const { return tween.Running(); }
  Vec3 CoinPos() const { return coinIcon->Position(); }
  // Lies exactly over another counter, which the dim background covers, so that the player sees a bright one in its place.
  void Cover(const CoinBar& other);
  bool UsePlus() const { return usePlus; }
  void SetUsePlus(bool use);
  void UpdateImgBoardBg(bool status);
  // The coin moves, as if another one had landed on it.
  void Pulse();
  // From now on the button does this instead of opening the shop.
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

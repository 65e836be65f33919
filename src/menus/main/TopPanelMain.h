// TopPanelMain.h: what stands above all areas of the main menu: coins, stars, and the way to the settings.
#pragma once
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class CoinBar;
class Label;

class TopPanelMain : public BaseUIComp {
  FIELDS(TopPanelMain)
  // Stars have come before the player's eyes: the counter shows this total.
  static inline constinit Event<int> OnUpdateStar;
  static inline constinit Event<> OnToRanking;  // the player wants to see where his stars count

  Ref<Label> TextTotalStars;
  Ref<CoinBar> CoinBarMain;
  Ref<BaseButton> ButtonSetting, ButtonStar;
  Ref<Object> ImgStarIcon;  // where stars land
  Ref<Object> ignoreClickTopBar;  // the place that is being decorated lays it over all this

  void UpdateStars();
  void UpdateStars(int total);
  int ShownStars() const { return shownStars; }  // new ones are still to fly here

  void Awake() override;
  void OnEnable() override;

 private:
  void OnButtonStarClicked();
  int shownStars = -1;
};

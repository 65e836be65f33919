// TopPanelMain.h: the bar above all areas of the main menu: the player's coins and stars, and the button to the settings.
#pragma once
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class CoinBar;
class Label;

class TopPanelMain : public BaseUIComp {
  FIELDS(TopPanelMain)
  // Stars have flown to the counter. It now shows this total.
  static inline constinit Event<int> OnUpdateStar;
  static inline constinit Event<> OnToRanking;  // The player wants to see the ranking, in which stars count.

  Ref<Label> TextTotalStars;
  Ref<CoinBar> CoinBarMain;
  Ref<BaseButton> ButtonSetting, ButtonStar;
  Ref<Object> ImgStarIcon;        // where stars land
  Ref<Object> ignoreClickTopBar;  // Covers the bar while the player decorates the town.

  // The counter runs to the player's stars.
  void UpdateStars();
  // What the counter shows. While stars are still to fly here, the player has more.
  int ShownStars() const { return shownStars; }

  void Awake() override;
  void OnEnable() override;

 private:
  void OnButtonStarClicked();
  void CountTo(int total);
  int shownStars = -1;  // -1: none yet
};

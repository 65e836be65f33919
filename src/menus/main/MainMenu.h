// MainMenu.h: the home screen.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class AreaMenuMain;
class CoinBar;
class Label;

class MainMenu : public BaseUIMenu {
  FIELDS(MainMenu)
  static constexpr const char* identifier = "MainMenu";
  Ref<AreaMenuMain> area;
  Ref<CoinBar> coinBar;
  Ref<Label> TextTotalStars;
  Ref<Object> ImgStarIcon;  // where stars land

  // The counter follows the player's stars.
  static inline constinit Event<> OnUpdateStar;

  // From the level being played.
  static void Return(bool isScroll, bool hasStarAnim);

  // Gets everything ready while the loading screen still covers it.
  Task<> Preload();
  void UpdateAvatarItem() {}
  void OnButtonSettingClicked();

  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void ShowStars();
  bool preloadFinished = false;
  int shownStars = -1;
};

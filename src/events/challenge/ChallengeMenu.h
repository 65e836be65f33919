// ChallengeMenu.h: the map of a day of the daily challenge, a pyramid with five lamps. Each burns when its level is won.
#pragma once
#include "engine/pictures/Sprite.h"
#include "framework/menus/BaseUIMenu.h"

class Button;
class Image;
class Label;
class TimeBoardItem;
enum class CHALLENGELEVEL_STATE : int;

namespace ChallengeLamp {
// A lamp is grey until its level can be played.
void Show(Image* lamp, Object* fire, CHALLENGELEVEL_STATE state);
// Lets the fire flare up after so many seconds.
void Light(Object* fire, float delay);
}  // namespace ChallengeLamp

// ChallengeLevelItem: a lamp on the map, for one level.
class ChallengeLevelItem : public BaseUIComp {
  FIELDS(ChallengeLevelItem)
  int challengeIndex = 0;
  Ref<Image> ImgBackground;
  Ref<Object> Fire, Indicator;  // Shown when the level is won, and when it is the next one.
  Ref<Label> TextLevelName;

  void UpdateUI();
  void OnTap();

 private:
  bool isLit = false;
};

// ChallengeMenu: the map. It first fetches the day's levels.
class ChallengeMenu : public BaseUIMenu {
  FIELDS(ChallengeMenu)
  static constexpr const char* identifier = "ChallengeMenu";
  std::vector<Ref<ChallengeLevelItem>> LevelItem;
  Ref<Object> levels, imgBoss, IconLoading;
  Ref<Button> btnQuickPlay;
  Ref<TimeBoardItem> timeBoard;
  Ref<Image> ribbon;
  Res<Sprite> blueRibbon, yellowRibbon, redRibbon;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnQuickPlay();
  void OnSetting();
  void OnEnable() override;

 private:
  void OnEventChanged();
  void OnNewDay();
  void OnReady();
  void OnFailed();
};

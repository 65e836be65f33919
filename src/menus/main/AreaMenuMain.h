// AreaMenuMain.h: the home area of the main menu: the player's way through the levels, and the button that plays the next one.
#pragma once
#include "framework/ui/BaseUIComp.h"

class ButtonMainBase;
class Image;
class Label;
class LevelItem;

class AreaMenuMain : public BaseUIComp {
  FIELDS(AreaMenuMain)
  static inline bool IsFirstSkipAnimReward = true;  // what was won earlier is booked without its show

  Ref<Image> background;                // the world of the next level
  Ref<Label> levelText;
  Ref<Object> ButtonPlay;
  std::vector<Ref<LevelItem>> levels;   // along the way
  int before = 2;                       // so many of them come before the next level
  std::vector<Ref<ButtonMainBase>> buttons;  // of running features

  void UpdateUI();
  void ShowButtons();
  void OnPlay();
  // Offers to play this level, from 0.
  static void OnLevelItemClick(int levelIndex);
  // Plays the level of this number, from 1.
  static void StartLevel(int level);

  void OnEnable() override;
  void OnDisable() override;

 private:
  void ShowWorld(int levelIndex);
};

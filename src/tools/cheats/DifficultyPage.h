// DifficultyPage.h: the page of the testers' panel that shows how difficult the game has made the level for this player.
// DifficultyController.h explains how the game decides that.
#pragma once
#include "engine/scene/Component.h"

class BaseUIMenu;
class Label;

// CheatPathInfo: the numbers of one path.
class CheatPathInfo : public Component {
  FIELDS(CheatPathInfo)
  Ref<Label> txtPathSpeed, txtNearSpeed, txtDangerLength, txtRemovedColor;
};

class DifficultyPage : public Component {
  FIELDS(DifficultyPage)
  Ref<Label> textMenuName;  // The menu that was opened or closed last.
  Ref<Label> txtPlayStreak, txtPowerUpChance, txtPaySegment;
  std::vector<Ref<CheatPathInfo>> listGroupPathInfo;

  void OnEnable() override;
  void ShowDifficultyAdjustment();  // Does nothing before the first level.

 private:
  void OnMenuPushed(BaseUIMenu* menu);
  void OnMenuPopped(BaseUIMenu* menu);
};

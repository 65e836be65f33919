// ProgressCommands.h: testers' commands for the player's progress: which levels are won, which one comes next, and where levels
// come from.
#pragma once
#include "tools/cheats/CheatCommands.h"

class InputField;

class ProgressCommands : public CheatCommands {
  FIELDS(ProgressCommands)
  Ref<InputField> inputLevel;
  Ref<Button> btnEnableDownloadLevel, btnLoadAlternateBalls;

  void Awake() override;
  // ---- Make a level the player's newest one. During a level they also play it at once.
  void loadSelectedLevel();
  void loadNextLevel();
  void loadPrevLevel();
  // ---- Win levels without playing them
  void OnButtonUnlockToSelectedLevelClick();  // All before the typed one, with three stars each.
  void OnButtonUnlockNextLevelClick();
  // ---- Switches
  void OnBtnEnableDownloadLevelClicked();  // Between downloaded levels and built-in ones.
  void loadAlternateNormalBalls();         // Between the player's balls and another look.

 private:
  int TypedLevel();  // The number that the tester has typed. For anything else it shows a message, and returns 0.
  void loadIngameLevel(int level);
  void ShowDownloadLevel();
  bool usesAlternateBalls = false;
};

// LevelCommands.h: testers' commands that change the level which is being played: its shots, its tokens and its obstacles.
#pragma once
#include "tools/cheats/CheatCommands.h"

class Dropdown;
class InputField;

class LevelCommands : public CheatCommands {
  FIELDS(LevelCommands)
  Ref<InputField> inputAddBall, inputStoneSpeedScale;
  Ref<Dropdown> dropdownPowerUp;  // The kinds of tokens.

  void Awake() override;
  void Start() override;
  void OnClickAddBallButton();  // Adds the typed number of shots.
  void OnButtonSetOneMoveLeftClick();
  void SpawnPowerUp();     // Puts the chosen token on a ball.
  void SpawnAllPowerUp();  // Puts one token of each kind on a ball.

 private:
  void OnStoneSpeed(const std::string& text);
};

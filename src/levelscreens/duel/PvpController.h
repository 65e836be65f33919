// PvpController.h: decides how well the computer plays in a match, so that it suits the player: see BotLevelConfigs.
#pragma once
#include "engine/scene/Component.h"

class PvpController : public Component {
  FIELDS(PvpController)
  int botLevel = 1;  // of the running match, from 1 to 6
  int winCount = 0, loseCount = 0;  // the player's wins or losses in a row, since the game was started

  int playCount() const;  // how many matches the player has ever begun
  // Draws the level for the next match. After a win the computer plays better. After two wins or two losses in a row it
  // plays worse.
  int GetBotLevel() const;

  void Awake() override;

 private:
  void OnReady();
  void OnWinPVP();
  void OnLosePVP();
};

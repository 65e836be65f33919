// PvpController.h: finds the computer's player a level that suits the player of a match, and keeps how the last ones went.
#pragma once
#include "engine/scene/Component.h"

class PvpController : public Component {
  FIELDS(PvpController)
  int botLevel = 1;
  int winCount = 0, loseCount = 0;  // in a row, since the game was started

  int playCount() const;  // matches ever begun
  // 1 to 6: who wins meets better ones, and after two wins may breathe.
  int GetBotLevel() const;

  void Awake() override;

 private:
  void OnReady();
  void OnWinPVP();
  void OnLosePVP();
};

// GameManager.h: starts the game and holds what belongs to the whole run.
#pragma once
#include "framework/core/Singleton.h"

class GameManager : public SingletonMono<GameManager> {
  FIELDS(GameManager)
  static constexpr bool IsChina = false;  // the edition for the Chinese market
  bool hasShowNight = false;              // night mode is offered
  bool useDragonBallInPvp = false;
  int tryGunIndex = -1;  // a gun that is lent for a few levels; none below 1
};

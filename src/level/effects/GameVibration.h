// GameVibration.h: lets the phone pulse with matches. The base is silent; the game's scene has a FullGameVibration.
#pragma once
#include "framework/core/Singleton.h"

class GameVibration : public SingletonMono<GameVibration> {
  FIELDS(GameVibration)
  virtual void ShootVibration() {}
  virtual void MatchVibration() {}
};
class FullGameVibration : public GameVibration {
  FIELDS(FullGameVibration)
  void ShootVibration() override;
  void MatchVibration() override;
};

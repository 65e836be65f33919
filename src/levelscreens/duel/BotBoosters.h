// BotBoosters.h: decides which boosters the computer uses in a match. How often it does so depends on its skill
// (BotLevelConfigs.h).
#pragma once
#include "levelscreens/duel/BotLevelConfigs.h"

class BaseGun;
enum class BoosterType : int;

class BotBoosters {
 public:
  BotLevelConfig botConfig;

  void BeginLevel();
  void OnDanger(bool isBot) { isBotDanger |= isBot; }  // A chain of this side is in danger.
  void OnNearHole(bool isBot) { isNearHole |= isBot; }
  // May use a clock or dynamite, if a chain of the computer has been in danger since the last one.
  void HelpChain(BaseGun* gun);
  // What the computer does if no ball fits: a hammer, a bomb, or neither.
  BoosterType DrawHelpForGun() const;
  void UseHammer() const;

 private:
  void CheckUseClock(BaseGun* gun);
  void CheckUseTnt(BaseGun* gun);
  bool isBotDanger = false, isNearHole = false;
  int useClockCount = 0, useTntCount = 0;  // in this level
};

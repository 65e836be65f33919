// LevelIntro.h: what happens before the chains of a level roll in. The player is told the goal, or meets the boss. A player
// who tries the same level again knows that already, and a match has no such introduction.
#pragma once
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"

class BossIntroIngame;
class Component;
class Object;
class ReadyGoItem;
class ShowTargetBoss;

class LevelIntro {
 public:
  Ref<ReadyGoItem> readyGoItem;  // shows the goal
  Ref<BossIntroIngame> bossIntroIngame;  // introduces a boss
  Ref<ShowTargetBoss> showTargetBoss;  // the boss in it
  Ref<Object> warningObject;  // the frame around it

  explicit LevelIntro(Component& screen) : screen(screen) {}
  LevelIntro(const LevelIntro&) = delete;  // Its routines need this very object.
  void Awake();
  void Hide();
  Routine CRShow(Object* goalPlate);  // `goalPlate`: the place at the top to which the goal flies

 private:
  void ShowBoss();
  void OnOver();
  Routine StartMoveBallAfterShowStart();

  Component& screen;  // over the level, has all this
};

// LevelIntro.h: what happens before the chains of a level roll in. The player is told the goal, or meets the boss. A player
// who tries the same level again knows that already, and a match has no such introduction.
#pragma once
#include "engine/scene/Component.h"

class BossIntroIngame;
class ReadyGoItem;
class ShowTargetBoss;

class LevelIntro : public Component {
  FIELDS(LevelIntro)
  Ref<ReadyGoItem> readyGoItem;  // shows the goal
  Ref<BossIntroIngame> bossIntroIngame;  // introduces a boss
  Ref<ShowTargetBoss> showTargetBoss;  // the boss in it
  Ref<Object> warningObject;  // the frame around it

  void Awake() override;
  void Hide();
  Routine CRShow(Object* goalPlate);  // `goalPlate`: the place at the top to which the goal flies

 private:
  void ShowBoss();
  void OnOver();
  Routine StartMoveBallAfterShowStart();
};

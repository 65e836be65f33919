// ExtraProp.h: a token that rides on a ball for some seconds. If the player destroys the ball in time, the token's power
// goes off: it slows or stops the chains, for instance, or explodes.
#pragma once
#include "engine/scene/Component.h"
#include "level/config/LevelConfig.h"

class Animator;
class BallController;
class PathController;
class SortingGroup;
class SpriteRenderer;

class ExtraProp : public Component {
  FIELDS(ExtraProp)
  // ---- Clips
  static constexpr const char* Prop_blink = "blink";
  static constexpr const char* Prop_hide = "hide";
  static constexpr const char* Prop_In = "show";

  Ref<SpriteRenderer> renderer;
  Ref<::Animator> animator;
  Ref<Object> fxGo;  // a glow, seen after the token has appeared
  Ref<SortingGroup> group;  // draws the token's parts as one while it appears and disappears

  void Init(BallController* owner, const ExtraPropInfo& info);  // The token appears on a ball.
  void ReturnToBall();  // Its ball was made anew, in another color, and the token hangs on the ball again.
  // Its ball is destroyed, so the power goes off: see TokenPowers.h. `shootBallType` is the style of what has destroyed the
  // ball.
  void ActiveProp(BallStyle shootBallType);
  void Update() override;

 private:
  void SetOrientation();
  void ShowColor();
  void LeaveBall();
  void GoToPool();
  Routine CRDisableGroup();
  Routine CREndTimeGroup();
  Routine CRHide();

  ExtraPropType type = ExtraPropType::None;
  int duration = 0;  // So many seconds it stays on its ball. Time in which the chains stand doesn't count.
  Ref<BallController> owner;  // its ball; null after it has left the ball
  Ref<::PathController> pathController;
  bool isDone = false;  // It has appeared, and now moves with its ball by itself.
  RoutineHandle endTimeCo;
};

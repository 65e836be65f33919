// ExtraProp.h: a token that rides on a ball for some seconds. If the player destroys the ball in time, the token's power goes
// off: it slows or stops the chains, for instance, or explodes.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/session/LevelConfig.h"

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

  ExtraPropType type = ExtraPropType::None;
  Ref<SpriteRenderer> renderer;
  Ref<::Animator> animator;
  Ref<Object> fxGo;  // a glow, seen after the token has appeared
  Ref<SortingGroup> group;  // draws the token's parts as one while it appears and disappears
  int duration = 0;  // So many seconds it stays on its ball. Time in which the chains stand doesn't count.
  Ref<BallController> owner;  // its ball; null after it has left the ball
  Ref<::PathController> pathController;
  bool isDone = false;  // It has appeared, and now moves with its ball by itself.

  void Init(BallController* owner, const ExtraPropInfo& info);  // The token appears on a ball.
  // Its ball is destroyed, so the power goes off. `shootBallType` is the style of what has destroyed the ball.
  void ActiveProp(BallController* origin, BallStyle shootBallType);
  void Update() override;

 private:
  enum class eAfterwards : int { Disappears, PlaysHideClip };  // what is seen of the token when its power has gone off

  void SetOrientation();
  eAfterwards ActivePower(BallStyle shootBallType, bool isDestroyByBot);
  void SetSpeed(float multiplier);
  void LeaveBall();
  void GoToPool();

  Routine CRDisableGroup();
  Routine CREndTimeGroup();
  Routine CRHide();
  // The session runs these: the token is back in its pool meanwhile.
  static Routine DelayActiveBomb(Vec3 place, Ref<BallController> owner, Ref<::PathController> path, bool isBot);
  static Routine ActivePropColor(Ref<BallController> owner, Ref<::PathController> path, BallStyle shootBallType);
  static Routine ActiveThunderProp(Vec3 place, Ref<::PathController> path, bool isBot);

  RoutineHandle endTimeCo;
};

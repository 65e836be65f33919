// ExtraProp.h: a token that rides on a ball. When the ball is destroyed in time, it sets off its power.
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
  static constexpr const char* Prop_blink = "blink";
  static constexpr const char* Prop_hide = "hide";
  static constexpr const char* Prop_In = "show";

  ExtraPropType type = ExtraPropType::None;
  Ref<SpriteRenderer> renderer;
  Ref<::Animator> animator;
  Ref<Object> fxGo;         // glows once it has settled
  Ref<SortingGroup> group;  // draws it as one until then
  int duration = 0;         // seconds of rolling until it goes
  Ref<BallController> owner;
  Ref<::PathController> pathController;
  bool isDone = false;      // has settled on its ball

  void Init(BallController* owner, const ExtraPropInfo& info);
  void ActiveProp(BallController* origin, BallStyle shootBallType);
  void Update() override;

 private:
  void SetOrientation();
  bool ActivePower(BallStyle shootBallType, bool isDestroyByBot);  // false: gone at once
  void SetSpeed(float multiplier);
  void LeaveBall();
  void GoToPool();

  Routine CRDisableGroup();
  Routine CREndTimeGroup();
  Routine CRHide();
  // These go on without the token.
  static Routine DelayActiveBomb(Vec3 place, Ref<BallController> owner, Ref<::PathController> path, bool isBot);
  static Routine ActivePropColor(Ref<BallController> owner, Ref<::PathController> path, BallStyle shootBallType);
  static Routine ActiveThunderProp(Vec3 place, Ref<::PathController> path, bool isBot);

  RoutineHandle endTimeCo;
};

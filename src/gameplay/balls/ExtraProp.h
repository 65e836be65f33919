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
  Ref<Object> fxGo;
  int duration = 0;         // seconds of rolling until it goes
  Ref<SortingGroup> group;
  Ref<BallController> owner;
  Ref<::PathController> pathController;
  bool isDone = false;      // has settled on its ball

  void Update() override;
  void Init(BallController* owner, const ExtraPropInfo& info);
  void SetOrientation(const ExtraPropInfo& info);
  void ActiveProp(BallController* origin, BallStyle shootBallType);
  bool ActivePower(BallController* origin, BallStyle shootBallType, bool isDestroyByBot);  // false: gone at once

  Routine CRDisableGroup();
  Routine CREndTimeGroup();
  Routine CRHide();
  Routine DelayActiveBomb(BallController* owner, bool isBot);
  Routine ActivePropColor(BallStyle shootBallType);
  Routine ActiveThunderProp(bool isBot, BallStyle color, bool isDestroyByBot);

 private:
  RoutineHandle endTimeCo;
};

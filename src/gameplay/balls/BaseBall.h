// BaseBall.h: what a ball looks like and what it does when it is hit, matched or destroyed. It stands on an object of its
// own, made from the template of the ball's style, inside a BallController. The kinds: ColorBalls.h, ObstacleBalls.h,
// PowerBalls.h, BlastFairy.h and ThunderBall.h.
#pragma once
#include "engine/render/SpriteRenderer.h"
#include "gameplay/session/LevelConfig.h"
#include "gameplay/session/LevelStop.h"

class BallController;
class PathController;
class Skeleton;

class BaseBall : public Component {
  FIELDS(BaseBall)
  bool isPower = false;
  bool colorBall = false;             // counts in the level's tally of colours
  Ref<Object> destroyFx;
  bool isDestroyOnHit = false;        // by a shot ball that touches it, which then takes its place
  bool isRotate = true;               // turns with the path and rolls
  bool isStayEulerZero = false;       // stays upright
  bool canMatch = false;
  bool isDestroyOnNearMatch = false;  // by a match beside it
  int offsetAngle = 0;
  int layer = 0;
  int groupId = 0;
  bool hasShadow = true;
  bool destroyShootBall = false;
  bool ignoreCheckPushBack = false;   // a gap beside it never closes by itself
  bool destroyOnPreWin = false;
  bool ignoreSnapBackGroup = false;
  bool thunderCanTarget = false;
  bool fairyCanTarget = false;

  Ref<BallController> owner;
  Ref<PathController> pathController;  // none in a gun and in flight
  int health = 0;                      // hits that it still takes

  // The record is the holder's own: what is changed in it, everybody sees.
  virtual void SetData(BallController* holder, PathController* path, FixedBallInfo& data);
  virtual void UpdateRotate(float distance) {}
  // It is destroyed for good. `origin` is the record of the ball that did it.
  virtual void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit);
  virtual void ShowDestroyFX();
  virtual void ChangeClearStyle(BallStyle style) {}
  virtual void DestroyColorBall() {}   // takes it off the tally
  virtual void DestroyBall(BallStyle shootBallType, bool isHit) {}  // while it has health
  virtual void Hide() { SetActive(false); }
  virtual void Show() { SetActive(true); }
  virtual void SetFrontFrame() { UpdateRotate(113); }
  virtual void SetFrame(int frame) {}
  virtual void Shoot() {}
  virtual void SetDragonBall(BallStyle style) {}  // in matches, a part of the dragon that the chain is there

  void SpawnFx(const Ref<Object>& prefab);
  void AddSortingLayer(int numberAdd);
};

// BallRenderer: draws a ball's frame turned with the ball, and its gloss above it, which never turns.
class BallRenderer : public SpriteRenderer {
  FIELDS(BallRenderer)
  Res<::Sprite> gloss;
  void Draw() override;
};

// BaseAnimBall: a ball that rolls: drawn from a list of frames by its distance along the path. In matches it may be a
// dragon's scale instead: those run through their frames by time, one ball after the other.
class BaseAnimBall : public BaseBall {
  FIELDS(BaseAnimBall)
  Ref<SpriteRenderer> ballRender;
  std::vector<Res<::Sprite>> frames;  // of kinds that look the same in all colours
  int refSpeedRotate = 150;
  int dragonFrameStep = 2;            // frames from ball to ball

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void UpdateRotate(float distance) override;
  void OnEnable() override;
  void SetSprites(const std::vector<Res<::Sprite>>* frames);
  void SetDragonBall(BallStyle style) override;
  void UpdateFirstSprite();
  int SpriteCount() const { return sprites ? int(sprites->size()) : 0; }

 private:
  Routine CRDragon(float time);
  void ShowFrame(int frame);

  const std::vector<Res<::Sprite>>* sprites = nullptr;  // of RollixGlobalConfig, which lives as long
  int speedRotate = 0;                // frames a second, of dragon balls
  bool isDragonBall = false, hasShownDragon = false;
  RoutineHandle dragon;
};

// BaseSkeBall: a ball that is a figure with moves of its own.
class BaseSkeBall : public BaseBall {
  FIELDS(BaseSkeBall)
  Ref<Skeleton> skeleton;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
};

// One frame of a flight straight to a place, in units a second. True when it is there.
bool FlyTo(Object* what, Vec2 to, float speed);

// BaseBall.h: what a ball looks like and what it does when it is hit, matched or destroyed. It stands on an object of its
// own, made from the template of the ball's style, inside a BallController.
#pragma once
#include "engine/render/SpriteRenderer.h"
#include "gameplay/session/LevelConfig.h"

class BallController;
class PathController;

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

  void SpawnFx(const Ref<Object>& prefab);
};

// BallRenderer: draws a ball's frame turned with the ball, and its gloss above it, which never turns.
class BallRenderer : public SpriteRenderer {
  FIELDS(BallRenderer)
  Res<::Sprite> gloss;
  void Draw() override;
};

// BaseAnimBall: a ball that rolls: drawn from a list of frames by its distance along the path.
class BaseAnimBall : public BaseBall {
  FIELDS(BaseAnimBall)
  Ref<SpriteRenderer> ballRender;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void UpdateRotate(float distance) override;
  void SetSprites(const std::vector<Res<::Sprite>>* frames);
  int SpriteCount() const { return sprites ? int(sprites->size()) : 0; }

 private:
  const std::vector<Res<::Sprite>>* sprites = nullptr;  // of RollixGlobalConfig, which lives as long
};

// NormalBall: one of the seven colours.
class NormalBall : public BaseAnimBall {
  FIELDS(NormalBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyColorBall() override;
};

// RandomBall: takes a colour when it is set up. Neighbours with the same tag take the same one.
class RandomBall : public BaseAnimBall {
  FIELDS(RandomBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyColorBall() override;
};

// StoneBall: matches with nothing, and rolls to the hole by itself once it leads the chain.
class StoneBall : public BaseAnimBall {
  FIELDS(StoneBall)
  void ChangeToRunState();
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
};

// The burst of a ball, in its colour.
class BaseBallDestroyFx : public Component {
  FIELDS(BaseBallDestroyFx)
  virtual void SetData(BaseBall* ball) {}
};
class ParticleSystem;
class NormalBallDestroyFx : public BaseBallDestroyFx {
  FIELDS(NormalBallDestroyFx)
  std::vector<Ref<ParticleSystem>> particleSystemsColor;
  std::vector<Ref<ParticleSystem>> breakSystemRenerers;  // get the material of the player's balls
  void SetData(BaseBall* ball) override;
};

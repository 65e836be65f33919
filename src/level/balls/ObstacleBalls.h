// ObstacleBalls.h: balls without a color of their own that stand in the way. Most are destroyed by a match beside them. Some
// survive the first hit (BaseBall::health), some open for a few seconds and can be destroyed only then.
//
// DestroyBall is called for a hit that the ball survives, ActiveSpecialBall for the one that destroys it.
//
// Larger ones have files of their own: CrystalBall, HoneycombBall, StoneBall and CoinBall.
#pragma once
#include "level/balls/BaseAnimBall.h"

class Animator;

// BaseSkeBall: a ball that is a figure with clips of its own.
class BaseSkeBall : public BaseBall {
  FIELDS(BaseSkeBall)
  Ref<Skeleton> skeleton;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
};

// BarrelBall: becomes a ball of a random color. Barrel2 survives one hit.
class BarrelBall : public BaseAnimBall {
  FIELDS(BarrelBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;

 private:
  void BecomeColorBall(BallStyle shootBallType);
};

// CloudBall: survives one hit, which turns it from black to white.
class CloudBall : public BaseSkeBall {
  FIELDS(CloudBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;

 private:
  void ShowSkin();
};

// LavaBall: Lava2 has a crust, and survives one hit.
class LavaBall : public BaseAnimBall {
  FIELDS(LavaBall)
  std::vector<Res<::Sprite>> sprites1, sprites2;  // without a crust, with it

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;
};

// JarBall: survives one hit, which cracks it.
class JarBall : public BaseBall {
  FIELDS(JarBall)
  Res<::Sprite> jar1, jar2;  // cracked, whole
  Ref<SpriteRenderer> render;
  Ref<Object> destroyFx2;  // the effect of the first hit

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;
};

// TimidBall: the first hit only scares it. A second one destroys it, unless it has calmed down meanwhile.
class TimidBall : public BaseBall {
 public:
  Ref<Object> ghostFly;  // the effect when it is destroyed

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;

 protected:
  enum class eMood { Calm, Scared };
  virtual void ShowMood(eMood mood) = 0;

 private:
  Routine CRCalmDown();
};

class GhostBall : public TimidBall {
  FIELDS(GhostBall)
  Ref<Skeleton> skeleton;
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;

 protected:
  void ShowMood(eMood mood) override;
};

// PigBall: a piggy bank.
class PigBall : public TimidBall {
  FIELDS(PigBall)
  Ref<Animator> animator;

 protected:
  void ShowMood(eMood mood) override;
};

// ShellBall: opens at the first hit, and closes again. While it is open, a hit destroys it.
class ShellBall : public BaseSkeBall {
  FIELDS(ShellBall)
  Ref<Object> effect1;  // seen when it opens

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;

 private:
  Routine CROpen();
  Routine CRClose();
};

// OctopusBall: hit by a shot or the hammer, it squirts ink over the level. After a match beside it the ink only drops.
class OctopusBall : public BaseSkeBall {
  FIELDS(OctopusBall)
  Ref<Object> octopusInk, drop;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
};

// ---- Only their templates differ from other balls.

class SandBall : public BaseAnimBall {
  FIELDS(SandBall)
};

class BubbleBall : public BaseSkeBall {
  FIELDS(BubbleBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
};

class GrassBall : public BaseBall {
  FIELDS(GrassBall)
};

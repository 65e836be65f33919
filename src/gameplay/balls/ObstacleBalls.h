// ObstacleBalls.h: balls without a color of their own that stand in the way. Most are destroyed by a match beside them. Some
// survive the first hit (BaseBall::health), some open for a few seconds and can be destroyed only then.
//
// DestroyBall is called for a hit that the ball survives, ActiveSpecialBall for the one that destroys it.
#pragma once
#include "gameplay/balls/BaseAnimBall.h"

class Animator;
class CircleCollider;

// BaseSkeBall: a ball that is a figure with clips of its own.
class BaseSkeBall : public BaseBall {
  FIELDS(BaseSkeBall)
  Ref<Skeleton> skeleton;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
};

// CrystalBall: has a color on each side, toward the head of the chain and toward its rear. A match of that color on that
// side breaks the side. The ball goes with its second side.
class CrystalBall : public BaseBall {
  FIELDS(CrystalBall)
  Ref<SpriteRenderer> left, right;  // toward the head, toward the rear
  Ref<SpriteRenderer> bottomLeft, bottomRight;  // what is seen of a side after it has broken

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;
  void DestroyColorBall() override;
  // Breaks the side toward the head if it has this color, and the other one otherwise.
  void RemoveColor2(int clearStyle);

 private:
  enum eSide : int { Head, Rear };
  static constexpr int BROKEN = -1;

  void ShowSide(eSide side);
  void BreakSide(eSide side);
  int& ColorOf(eSide side);  // a BallStyle, or BROKEN. The holder's record keeps it.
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

// OctopusBall: a shot that hits it makes it squirt ink over the level. After a match beside it the ink only drops.
class OctopusBall : public BaseSkeBall {
  FIELDS(OctopusBall)
  Ref<Object> octopusInk, drop;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
};

// HoneycombBall: if a shot hits it, a bee flies out and stuns the gun. Matches and powers make it fall down without harm.
class HoneycombBall : public BaseBall {
  FIELDS(HoneycombBall)
  Ref<Object> hitFx, bee;
  Ref<SpriteRenderer> renderer;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  void Drop();  // It falls, fades and goes back to its pool.

 private:
  Routine CRDrop();
  void SendBee();
};

// StoneBall: matches with nothing, and powers don't harm it. When it leads the chain, it rolls to the hole by itself: see
// RollingStones.
class StoneBall : public BaseAnimBall {
  FIELDS(StoneBall)
  Ref<CircleCollider> collider2D;  // Switched on while the stone rolls by itself, to notice the chain's head.

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ShowDestroyFX() override;
  void ChangeToRunState();  // It begins to roll by itself.
  void PlaySound();
  void PlayEnterHoleSound();
  void StopSound();
  void OnTriggerEnter(Collider* other) override;
  void OnDisable() override;

 private:
  bool isSounding = false;
  static inline int soundingStones = 0;  // All stones share one sound, which ends with the last of them.
  static inline float lastFxTime = -1000;
};

// CoinBall: a coin that turns all the time, a little later than the coin before it.
class CoinBall : public BaseBall {
  FIELDS(CoinBall)
  Ref<SpriteRenderer> ballRender;
  int speedRotate = 12;  // frames a second
  float timeStep = 1;  // by how many frames each coin is later than the one before
  float rotateScale = 1;  // a factor for coins on a path
  std::vector<Res<::Sprite>> sprites;  // the frames of one turn

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void SetFrame(int frame) override;
  void OnEnable() override;
  void Update() override;

 private:
  float time = 0;  // in frames
  static inline float startTime = 0;  // with which the next coin begins
  static inline float lastCoinTime = 0;  // when the latest coin has appeared, in seconds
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

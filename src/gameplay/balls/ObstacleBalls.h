// ObstacleBalls.h: balls that stand in the way. Some take several hits (BaseBall::health), some open and close again.
#pragma once
#include "gameplay/balls/BaseBall.h"

class Animator;
class CircleCollider;

// CrystalBall: a colour on each side, toward the head and toward the tail. A match of that colour on that side breaks it.
class CrystalBall : public BaseBall {
  FIELDS(CrystalBall)
  Ref<SpriteRenderer> left, right;              // toward the head, toward the tail
  Ref<SpriteRenderer> bottomLeft, bottomRight;  // what is left of a broken side

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;
  void DestroyColorBall() override;
  // The head's side if it has this colour, else the tail's.
  void RemoveColor2(int clearStyle);

 private:
  void ShowSide(int side);
  void BreakSide(int side);
  std::vector<int>& Sides();  // colours; -1 is broken
};

// BarrelBall: a colour hides in it.
class BarrelBall : public BaseAnimBall {
  FIELDS(BarrelBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;
};

// CloudBall: black before the first hit, white after it.
class CloudBall : public BaseSkeBall {
  FIELDS(CloudBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;

 private:
  void Dress();
};

// LavaBall: the second kind has a crust.
class LavaBall : public BaseAnimBall {
  FIELDS(LavaBall)
  std::vector<Res<::Sprite>> sprites1, sprites2;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;
};

// JarBall: cracks at the first hit.
class JarBall : public BaseBall {
  FIELDS(JarBall)
  Res<::Sprite> jar1, jar2;  // cracked, whole
  Ref<SpriteRenderer> render;
  Ref<Object> destroyFx2;    // of the first hit

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
};

// GhostBall: has to be scared first. It calms down after a while.
class GhostBall : public BaseSkeBall {
  FIELDS(GhostBall)
  Ref<Object> ghostFly;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;

 private:
  Routine CRCalmDown();
};

// PigBall: the same as a piggy bank.
class PigBall : public BaseBall {
  FIELDS(PigBall)
  Ref<Object> ghostFly;
  Ref<Animator> animator;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;

 private:
  Routine CRCalmDown();
};

// ShellBall: opens when it is hit, and closes again.
class ShellBall : public BaseSkeBall {
  FIELDS(ShellBall)
  Ref<Object> effect1;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;

 private:
  Routine CROpen();
  Routine CRClose();
};

// OctopusBall: squirts ink at who hits it.
class OctopusBall : public BaseSkeBall {
  FIELDS(OctopusBall)
  Ref<Object> octopusInk, drop;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
};

// HoneycombBall: a bee lives in it, and stings the gun that hits it. Anything else makes it fall off.
class HoneycombBall : public BaseBall {
  FIELDS(HoneycombBall)
  Ref<Object> hitFx, bee;
  Ref<SpriteRenderer> renderer;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  void Drop();

 private:
  Routine CRDrop();
  void SendBee();
};

// StoneBall: matches with nothing, and rolls to the hole by itself once it leads the chain.
class StoneBall : public BaseAnimBall {
  FIELDS(StoneBall)
  Ref<CircleCollider> collider2D;  // only while it runs: it bumps into the head

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ShowDestroyFX() override;
  void ChangeToRunState();
  void PlaySound();
  void PlayEnterHoleSound();
  void StopSound();
  void OnTriggerEnter(Collider* other) override;
  void OnDisable() override;

 private:
  bool sounds = false;
  static inline int rolling = 0;            // all of them share one sound
  static inline float lastFxTime = -1000;   // and one burst at a time
};

// CoinBall: turns all the time, each a little behind the one that came before it.
class CoinBall : public BaseBall {
  FIELDS(CoinBall)
  Ref<SpriteRenderer> ballRender;
  int speedRotate = 12;
  float timeStep = 1, rotateScale = 1;
  std::vector<Res<::Sprite>> sprites;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  void SetFrame(int frame) override;
  void OnEnable() override;
  void Update() override;

 private:
  float time = 0;
  static inline float startTime = 0, lastCoinTime = 0;
};

class SandBall : public BaseAnimBall {
  FIELDS(SandBall)
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
};

class BubbleBall : public BaseSkeBall {
  FIELDS(BubbleBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
};

class GrassBall : public BaseBall {
  FIELDS(GrassBall)
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
};

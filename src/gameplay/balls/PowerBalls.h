// PowerBalls.h: balls that destroy others when they go. Blasts, arrows and boomerangs leave stones standing.
#pragma once
#include "engine/animation/Curve.h"
#include "engine/physics/Physics.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/chain/BallTarget.h"
#include "gameplay/session/CoreGame.h"

class ParticleSystem;
class TrailRenderer;

// One of the player's bombs has gone off: shot, in the chain, or as a token on a ball. The closing show raises none.
inline constinit Event<> OnBombBurst;

// BombBall: shot from the gun; bursts where it hits.
class BombBall : public BaseBall {
  FIELDS(BombBall)
  float radius = 1.3f;
  uint32_t checkLayer = LayerMask(LAYER_BALL);

  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
};

// ArrowBall: shot from the gun; takes the first ball ahead.
class ArrowBall : public BaseBall {
  FIELDS(ArrowBall)
  float radius = 1;  // how far it looks ahead
  uint32_t checkLayer = LayerMask(LAYER_BALL), obstacleLayer = LayerMask(LAYER_OBSTACLE);
  Ref<Object> effectTrail;  // in flight

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  void Shoot() override;

 private:
  void Strike();
};

// GainBombBall: stands in the chain, and takes those around it along.
class GainBombBall : public BaseBall {
  FIELDS(GainBombBall)
  uint32_t checkMask = LayerMask(LAYER_BALL);

  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  // The blast, around any place.
  static void Active(Vec3 place, BallController* owner, bool isBot, uint32_t mask);
};

// A ball with a part that turns, and its shadow with it.
class TurningBall : public BaseBall {
  FIELDS(TurningBall)
  Ref<Object> bullet;
  Ref<Object> rotateTransform, shadowTransform;
  float rotateSpeed = 100;  // degrees a second, with the clock

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void Update() override;

 protected:
  void SetTurn(float angle);
};

// GainRocketBall: two rockets fly out of it; more when another power sets it off.
class GainRocketBall : public TurningBall {
  FIELDS(GainRocketBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;

 private:
  static Routine CRTwoRockets(Ref<Object> bullet, Vec3 place, float angle, bool isBot, bool isHit);
  static Routine CRFourRockets(Ref<Object> bullet, Vec3 place, float angle, bool isBot);
};

// ComboBoomerangRocket: swings to a ball, and there becomes four rockets.
class ComboBoomerangRocket : public Component {
  FIELDS(ComboBoomerangRocket)
  Ref<Object> root, bullet;
  Curve curveX, curveY;  // parts of the way
  float duration = 1;

  void SetData(Vec3 pos, float startAngle, bool isBot);
  void Explosive();
  void Update() override;
  void OnDisable() override { acting = {}; }

 private:
  BallController* FindTarget() const;

  BallTarget target;
  Vec3 startPosition;
  float elapsedTime = 0, startAngle = 0;
  bool isBot = false;
  SpecialAction acting;
};

// BoomerangBall: throws boomerangs to all sides.
class BoomerangBall : public TurningBall {
  FIELDS(BoomerangBall)
  int amount = 3;

  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  void ActiveBoomerang();
};

// BoomerangBullet: flies in a wide arc, and takes one ball after the other.
class BoomerangBullet : public Component {
  FIELDS(BoomerangBullet)
  float startScale = 1, endScale = 1.5f, scaleDuration = 0.1f;
  float moveSpeed = 2;                   // units a second
  float steeingSpeed = 1;                // degrees a second
  float rotateSpeed = 1000;              // of its look
  Ref<Object> rotate;
  float delayHit = 0.1f;                 // seconds between two hits
  bool isOnlyDelayHitBoomerang = false;  // only thunder balls hold it up
  std::vector<Ref<TrailRenderer>> trails;
  std::vector<Ref<ParticleSystem>> particleSystems;
  float angle = 0;
  bool isBot = false;

  void ResetTrailsAndParticles();
  void OnEnable() override;
  void OnDisable() override { acting = {}; }
  void Update() override;
  void OnTriggerEnter(Collider* other) override;

 private:
  void HoldUp();
  bool WillBeSeen() const;
  bool canHit = false;
  float timeTillNextHit = 0;
  SpecialAction acting;
};

// ColoursBall: sets off every ball of the colour that hit it.
class ColoursBall : public BaseBall {
  FIELDS(ColoursBall)
  Ref<Object> rotate;  // an EffectColoursBall_Rotate
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
};

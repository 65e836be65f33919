// PowerBalls.h: balls that destroy other balls when they go. Bombs and arrows are shot from the gun; the others stand in the
// chain. None of them harms stones.
#pragma once
#include "engine/animation/Curve.h"
#include "engine/physics/Physics.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/chain/BallTarget.h"
#include "gameplay/session/CoreGame.h"

class ParticleSystem;
class TrailRenderer;

// Raised when one of the player's bombs has gone off: from the gun, in the chain, or as a token on a ball. Not in the closing
// show.
inline constinit Event<> OnBombBurst;

// BombBall: a bomb from the gun. It bursts where it hits, and destroys the balls around that place.
class BombBall : public BaseBall {
  FIELDS(BombBall)
  float radius = 1.3f;
  uint32_t checkLayer = LayerMask(LAYER_BALL);

  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
};

// ArrowBall: an arrow from the gun. It destroys the first ball that it meets.
class ArrowBall : public BaseBall {
  FIELDS(ArrowBall)
  float radius = 1;  // how far ahead it looks for that ball
  uint32_t checkLayer = LayerMask(LAYER_BALL), obstacleLayer = LayerMask(LAYER_OBSTACLE);
  Ref<Object> effectTrail;  // seen while it flies

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  void Shoot() override;

 private:
  void Strike();
};

// GainBombBall: a bomb in the chain.
class GainBombBall : public BaseBall {
  FIELDS(GainBombBall)
  uint32_t checkMask = LayerMask(LAYER_BALL);

  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  // The blast, at any place. `owner` is the ball that sets it off: it is spared, since it goes by itself.
  static void Active(Vec3 place, BallController* owner, bool isBot, uint32_t mask);
};

// TurningBall: base of the balls with a part that turns all the time.
class TurningBall : public BaseBall {
  FIELDS(TurningBall)
  Ref<Object> bullet;  // the template of what flies out of the ball
  Ref<Object> rotateTransform, shadowTransform;  // the part that turns, and its shadow
  float rotateSpeed = 100;  // clockwise, in degrees a second

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void Update() override;

 protected:
  void SetTurn(float angle);
};

// GainRocketBall: two rockets fly out of it, in opposite directions. There are four if another rocket ball sets it off. With
// a thunder ball it makes a ComboBoomerangRocket.
class GainRocketBall : public TurningBall {
  FIELDS(GainRocketBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;

 private:
  static Routine CRTwoRockets(Ref<Object> bullet, Vec3 place, float angle, bool isBot, bool isHit);
  static Routine CRFourRockets(Ref<Object> bullet, Vec3 place, float angle, bool isBot);
};

// ComboBoomerangRocket: flies in a curve to a ball of the chain, and there becomes four rockets.
class ComboBoomerangRocket : public Component {
  FIELDS(ComboBoomerangRocket)
  Ref<Object> root;
  Ref<Object> bullet;  // the template of a rocket
  Curve curveX, curveY;  // how much of the way is done, to the side and up, from 0 to 1
  float duration = 1;  // of the flight, in seconds

  // Starts the flight. `startAngle` turns the four rockets.
  void SetData(Vec3 pos, float startAngle, bool isBot);
  void Explosive();  // It becomes the four rockets.
  void Update() override;
  void OnDisable() override { acting = {}; }

 private:
  BallController* FindTarget() const;

  BallTarget target;
  Vec3 startPosition;
  float elapsedTime = 0, startAngle = 0;
  bool isBot = false;
  SpecialAction acting;  // The level waits for it with its result.
};

// BoomerangBall: throws boomerangs to all sides.
class BoomerangBall : public TurningBall {
  FIELDS(BoomerangBall)
  int amount = 3;

  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  void ActiveBoomerang();
};

// BoomerangBullet: flies in a wide arc out of the level, and destroys one ball after the other on its way.
class BoomerangBullet : public Component {
  FIELDS(BoomerangBullet)
  float startScale = 1, endScale = 1.5f, scaleDuration = 0.1f;
  float moveSpeed = 2;  // units a second
  float steeingSpeed = 1;  // how fast it changes its direction, in degrees a second
  float rotateSpeed = 1000;  // how fast it is seen to spin, in degrees a second
  Ref<Object> rotate;  // the part that spins
  float delayHit = 0.1f;  // seconds between two balls that it destroys
  bool isOnlyDelayHitBoomerang = false;  // It needs these seconds only after a thunder ball.
  std::vector<Ref<TrailRenderer>> trails;
  std::vector<Ref<ParticleSystem>> particleSystems;
  float angle = 0;  // its direction
  bool isBot = false;

  void ResetTrailsAndParticles();  // A pooled one still has those of its last flight.
  void OnEnable() override;
  void OnDisable() override { acting = {}; }
  void Update() override;
  void OnTriggerEnter(Collider* other) override;

 private:
  void HitBall(BallController* ball);
  void BeginHitDelay();
  bool WillBeSeen() const;

  bool canHit = false;
  float timeTillNextHit = 0;
  SpecialAction acting;  // The level waits for it with its result, until it has left the screen for good.
};

// ColoursBall: destroys all balls of the color that hit it. EffectColoursBall_Rotate does the work: see ColoursEffect.h.
class ColoursBall : public BaseBall {
  FIELDS(ColoursBall)
  Ref<Object> rotate;  // the template of the effect
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
};

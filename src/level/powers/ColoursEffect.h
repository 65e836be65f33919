// ColoursEffect.h: what a "colours ball" does when it is hit. An orb appears in its place and shoots at every ball of one
// color; a moment after the last shot, those balls burst together. If a thunder or rocket ball hits the colours ball, the
// struck balls turn into thunder or rocket balls first, and then go off one after another. All chains stand still meanwhile.
#pragma once
#include "engine/tweens/Ease.h"
#include "level/balls/BaseBall.h"
#include "level/powers/ColoursTargets.h"

// EffectColoursBall_Shoot: one shot of the orb, on its way to one ball. The orb takes it from the pool, and gives it back.
class EffectColoursBall_Shoot : public Component {
  FIELDS(EffectColoursBall_Shoot)
  Ref<Object> headFx;  // Appears when the shot arrives.

  // Flies from `startPos` to where `target` is now, and then calls `OnCompleted`.
  void SetData(BallController* target, Vec3 startPos, float moveDuration, Action<> OnCompleted);
  // The target has disappeared while the shot was on its way, for instance because another power has taken it.
  bool HasLostTarget() const { return isFlying && !targetBall.Ball(); }
  void OnDisable() override;

 private:
  BallTarget targetBall;
  bool isFlying = false;
};

// EffectColoursBall_Rotate: the orb, which runs the whole effect.
class EffectColoursBall_Rotate : public Component {
  FIELDS(EffectColoursBall_Rotate)
  Ref<EffectColoursBall_Shoot> shoot;  // The template of a shot.
  Ref<Object> explosive;
  float startScale = 0.6f, endScale = 1.4f;  // The orb grows before it shoots.
  // All times are seconds.
  float delayShoot = 0.2f, shootInterval = 0.02f, shootMoveTime = 0.25f;
  float delayExplosive = 0.3f;                   // After the last shot. It needs `shootMoveTime` to arrive.
  float comboActiveInterval = 0.3f;              // Between two balls that go off as thunder or rocket balls.
  float hitScale = 1.25f, hitScaleTime = 0.12f;  // A struck ball pulses until it bursts.
  eEase hitScaleEase = eEase::InOutSine;

  // Starts the effect for `owner`, the colours ball. `style` is the color or the power that hit it. `isHit` is true if a
  // ball that was shot hit it directly: only then can a thunder or rocket ball turn others into its kind.
  void Setup(Vec3 position, BallStyle style, BallController* owner, bool isHit);
  void Update() override;
  void OnDisable() override;

 private:
  Routine CRActive(BallStyle hitBy, bool isHit);
  void ShootAt(BallController* ball);
  void Hit(BallController* ball);
  void ConvertTo(BallStyle power, BallController* ball);
  void Pulse(BallController* ball);
  void Explode();
  void ReturnShots();
  void DestroyTargets();
  void ReleaseChains();

  Ref<BallController> owner;
  bool isBot = false;  // The opponent's ball started the effect.
  ColoursTargets targets;
  BallStyle becomes = NO_BALL;  // what the struck balls turn into. NO_BALL: they only pulse until they burst.
  std::vector<Ref<EffectColoursBall_Shoot>> shots;  // All that are out of the pool.
  SpecialAction specialAction;                      // While this is held, the level waits with its result.
  LevelStop chainStop;                              // While this is held, the chains stand still.
};

// ColoursBall: the ball in the chain. Its template names that of the orb.
class ColoursBall : public BaseBall {
  FIELDS(ColoursBall)
  Ref<Object> rotate;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
};

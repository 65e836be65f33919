// ShotFlight.h: the way of a ball from the gun. It flies straight on until it hits something or leaves the level. What it
// has hit decides what happens then: in a chain it becomes one of the balls there, for instance (ShotLanding.h).
#pragma once
#include "engine/core/Math.h"
#include "engine/routines/Routine.h"

class BallController;
class Object;
class ParticleSystem;
struct CastHit;

// Each BallController keeps one of these objects, also while its ball doesn't fly.
class ShotFlight {
 public:
  explicit ShotFlight(BallController& shot) : shot(shot) {}
  ShotFlight(const ShotFlight&) = delete;  // Its routines need this very object.

  float currentMoveSpeed = 2;  // in units a second

  // The ball flies off in its `MoveDirect`. It may hit something at once.
  void Begin();
  // To be called whenever the ball lands, bursts or goes back to its pool.
  void End() { isFlying = false; }
  bool IsRunning() const { return isFlying; }
  void ActiveTrailEffect();
  void DisableTrailEffect();

  // All shots on their way, the last one at the end.
  static const std::vector<Ref<BallController>>& InFlight();

 private:
  Routine CRFly();
  void Fly();
  void FlyOut();
  // ---- Hits
  void HitTest();
  std::vector<CastHit> FindHits(Vec2 place, uint32_t mask) const;
  bool IsAtWall(const std::vector<CastHit>& hits) const;
  bool Hit(const CastHit& hit);
  void HitWall();
  void HitHead(const Object* head);
  void HitBoss(const Object* figure);
  void HitCoin(BallController* coin);
  void EndWithoutHit();
  // ---- The trail
  Routine CRActiveTrail();

  static inline std::vector<Ref<BallController>> shots;  // Those that have landed stay until InFlight is asked.
  BallController& shot;
  bool isFlying = false;
  Ref<ParticleSystem> trailFx;
  RoutineHandle crActiveTrail;
};

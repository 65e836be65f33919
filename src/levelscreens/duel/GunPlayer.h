// GunPlayer.h: finds the best shot for a gun, and takes it. The computer plays so in a match, and a tester's gun by itself.
//
//   const GunPlayer::Aim aim = player.FindAim(2);
//   if (!aim.targets.empty()) co_await player.CRShootAt(aim);
//
// Angles are whole degrees, clockwise from straight up.
#pragma once
#include <optional>

#include "engine/routines/Routine.h"
#include "level/guns/ShotRays.h"

class BaseGun;
class Random;

class GunPlayer {
 public:
  using BallsByAngle = ShotRays::BallsByAngle;
  // What the gun would shoot at now.
  struct Aim {
    BallsByAngle targets;    // Empty if there are none.
    bool needsSwap = false;  // They fit the gun's next ball, not the loaded one.
  };

  GunPlayer() = default;
  GunPlayer(const GunPlayer&) = delete;  // Its routines need this very object.

  Ref<BaseGun> gun;  // the gun that is played

  static Vec3 DirectionOf(int angle);
  static Routine CRWaitForLevel();  // until the gun may shoot, and no gap closes any more

  // ---- Looking
  // Grass and sand come first, then a match with the loaded ball, then one with the next ball. For a match, each target has at
  // least `leastBalls` balls of the shot's color in a row.
  Aim FindAim(size_t leastBalls) const;
  BallsByAngle FindCoins() const;
  // To be called after a look that has found nothing. The first one in a row is no reason to shoot anywhere.
  void CountFailure() { tryCount++; }
  bool HasFailedTwice() const { return tryCount > 1; }
  void ForgetFailures() { tryCount = 0; }

  // ---- Shooting
  Routine CRShootAt(Aim aim);
  void ShootRandomCoin(const BallsByAngle& coins, Random& chance);  // does nothing if there are none
  void Shoot(int angle);
  void ForgetShot() { target = {}; }
  // To be called in each frame, before anything moves. A shot that was chosen since the last call leaves now, as a player's
  // shot does.
  void Update();

 private:
  void Shoot(const BallController* ball);

  std::optional<Vec3> target;  // Update shoots there.
  int tryCount = 0;  // how many looks in a row have found nothing to shoot at
};

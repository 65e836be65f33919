// GunPlayer.cpp: looks for targets, and shoots at them.
#include "levelscreens/duel/GunPlayer.h"

#include "engine/core/Random.h"
#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Finds targets for a gun, grouped by angle, and turns the chosen one into a shot. The Shoot
// methods only store a position in `target`, and the next Update aims there and releases the ball,
// so a later choice in the same frame replaces an earlier one. DirectionOf converts the clockwise
// angles: 0 becomes 90 - 0 = 90, straight up.
Vec3 GunPlayer::DirectionOf(int angle) { return Direction(90 - float(angle)); }

// ---- Looking

static bool IsGapClosing() {
  return std::ranges::any_of(Session()->curveControllers, [](const Ref<PathController>& path) { return path->isPushingBack(); });
}

Routine GunPlayer::CRWaitForLevel() {
  co_await Until([] { return Session()->CanShoot() && !IsGapClosing(); });
}

GunPlayer::Aim GunPlayer::FindAim(size_t leastBalls) const {
  const RollixController& session = *Session();
  const Vec3 place = gun->object->Position();
  auto findMatches = [&session, place, leastBalls](const BallController* ball) {
    BallsByAngle found;
    if (ball) found = session.GetMatchDict(ball->fixedBallInfo.clearStyle, place, true);
    // With leastBalls 2, a single ball is dropped and a pair stays. Without a ball in the gun the
    // map is empty already.
    std::erase_if(found, [leastBalls](const auto& entry) { return entry.second.size() < leastBalls; });
    return found;
  };
  const BallsByAngle special = session.GetPriorityDict(place);
  if (!special.empty()) return {special};
  const BallsByAngle matches = findMatches(gun->GetCurrentBall());
  if (!matches.empty()) return {matches};
  // needsSwap is set even if nothing was found, so callers have to check `targets` first.
  return {.targets = findMatches(gun->GetNextBall()), .needsSwap = true};
}

GunPlayer::BallsByAngle GunPlayer::FindCoins() const { return Session()->GetCoinDict(gun->object->Position()); }

// ---- Shooting

void GunPlayer::Update() {
  const std::optional<Vec3> position = target;
  // Cleared before the checks, so a shot that the gun can't take is dropped and not tried again in
  // the next frame.
  target = {};
  if (!position || !gun) return;
  gun->Aim(*position);
  const bool hasShot = gun->Release(*position, false);
  if (hasShot && !gun->isBot) LevelEvents::OnShoot();
}

void GunPlayer::Shoot(const BallController* ball) { target = ball->object->Position(); }
void GunPlayer::Shoot(int angle) { target = gun->object->Position() + DirectionOf(angle); }

void GunPlayer::ShootRandomCoin(const BallsByAngle& coins, Random& chance) {
  if (coins.empty()) return;
  ForgetFailures();
  Shoot(chance.Pick(coins).second.front());
}

Routine GunPlayer::CRShootAt(Aim aim) {
  constexpr float SECONDS_TO_SWAP = 0.3f;
  ForgetFailures();
  // Needs at least one target. The names refer into `aim`, which is taken by value and so outlives
  // the wait below.
  const auto& [angle, balls] = aim.targets.front();
  if (!aim.needsSwap) {
    Shoot(balls.front());
    co_return;
  }
  gun->SwapBall();
  co_await LevelSeconds(SECONDS_TO_SWAP);
  // After the wait it shoots by angle, and so needs none of the balls found before.
  Shoot(angle);
}

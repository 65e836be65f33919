// GameWatch.cpp: looks at chains, bosses and the gun, and adds up what it sees.
#include "support/GameWatch.h"

#include "engine/scene/Scene.h"
#include "level/balls/BaseBall.h"
#include "level/bosses/BaseBoss.h"
#include "level/chain/PathController.h"
#include "support/AutoPlayer.h"
#include "support/BestShot.h"

void GameWatch::Look(bool canShoot) {
  constexpr size_t HARDLY_A_BALL = 12;
  constexpr float FRAME = 1 / 60.0f;  // Seconds.
  if (BaseBoss::current) LookAtBosses();
  LookAtGun();
  const size_t balls = LookAtChains();
  // Each call adds 1/60 s, so Look must run once a frame: 90 such frames give 1.5 s.
  if (canShoot && balls <= HARDLY_A_BALL) gleaning += FRAME;
}

void GameWatch::LookAtBosses() {
  constexpr float PAUSE = 0.2f;
  const float now = Session()->PlayTime;
  if (now < nextLookAtBosses) return;
  nextLookAtBosses = now + PAUSE;
  if (std::ranges::any_of(FindAll<BaseBoss>(), &LiesOpen)) lastOpen = now;
  // Keeps the longest wait, not the sum: with bosses last open at 10 s and still closed at 13 s,
  // this is at least 3.
  walledOff = std::max(walledOff, now - lastOpen);
}

void GameWatch::LookAtGun() {
  constexpr float PAUSE = 0.1f;
  const float now = Session()->PlayTime;
  if (now < nextLookAtGun) return;
  nextLookAtGun = now + PAUSE;
  const std::optional<bool> isUseless = IsGunUseless();
  // A look without an answer counts in neither number, so it doesn't change the share that Fill
  // works out.
  if (!isUseless) return;
  moments++;
  if (*isUseless) uselessMoments++;
}

size_t GameWatch::LookAtChains() {
  const size_t second = size_t(Session()->PlayTime);
  // Grows up to the current second; seconds without a chain stay 0.
  reaches.resize(std::max(reaches.size(), second + 1));
  size_t balls = 0;
  for (const Ref<PathController>& path : Session()->curveControllers) {
    const BallController* head = path->BallAt(0);
    if (!head) continue;
    balls += path->ballList.size();
    reaches[second] = std::max(reaches[second], head->distance / path->totalLength);
  }
  return balls;
}

void GameWatch::Fill(LevelResult& result) const {
  result.gleaning = gleaning;
  result.walledOff = walledOff;
  // The 1 avoids a division by zero if no look gave an answer.
  result.useless = float(uselessMoments) / float(std::max(moments, 1));
  for (size_t second = 0; second < reaches.size(); second++) {
    // Whole numbers avoid rounding: of 10 seconds, 7 to 9 are the last third, as 3 * 7 >= 20 but 3
    // * 6 < 20.
    const bool isInLastThird = 3 * second >= 2 * reaches.size();
    result.reach = std::max(result.reach, reaches[second]);
    if (isInLastThird) result.lateReach = std::max(result.lateReach, reaches[second]);
  }
}

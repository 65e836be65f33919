/*
 * Puts extra props on balls while a level is played. RandomProp runs until the level ends and
 * keeps asking ShouldCreateRandomPowerUp, which rolls a chance each time the first chain has
 * travelled far enough. A roll that succeeds leads to props on balls picked at random from
 * GetListBallForProp. powerUpCount ties the steps together: it sets the distance to the next roll,
 * and is handed to the DifficultyController to get the number of props.
 */
#include "gameplay/session/RollixController.h"

#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/DifficultyController.h"

// ---- When the next tokens come: by how far the first chain has travelled

float RollixController::GetDistanceThresholdByPowerUpCount() const {
  // Distance is measured from the last roll. If a first roll at 0.75 fails, the count becomes 1,
  // and the next roll is due 0.25 later, at 1.0.
  if (powerUpCount == 0) return 0.75f;
  return powerUpCount == 1 ? 0.25f : 0.5f;
}

// A roll that fails counts as well: the next one comes sooner.
bool RollixController::ShouldCreateRandomPowerUp() {
  float travelled = curveControllers.empty() ? 0 : curveControllers[0]->TravelledPercent();
  if (travelled - lastPowerUpDistancePercent < GetDistanceThresholdByPowerUpCount()) return false;
  // Noted before the chance is rolled, so a failed roll also starts a new stretch. Otherwise the
  // next call would roll again at once.
  lastPowerUpDistancePercent = travelled;
  if (CoreGameRandom::Range(0.0f, 1.0f) <= powerUpChance) return true;
  // Only a failure is counted here. After a success RandomProp raises the count.
  powerUpCount++;
  return false;
}

int RollixController::GetExtraPropSpawnCount() const {
  int count = DifficultyController::I ? DifficultyController::I->GetPowerUpSpawnCount(powerUpCount) : 1;
  return std::max(count, 1);
}

// ---- Where they go

std::vector<BallController*> RollixController::GetListBallForProp() const {
  constexpr float OUT = 0.3f;
  std::vector<BallController*> balls = GetNormalBalls();
  std::erase_if(balls, [](const BallController* ball) { return ball->propType != ExtraPropType::None || ball->distance <= OUT; });
  return balls;
}

void RollixController::SpawnPropOnBall(BallController* ball, const ExtraPropInfo& info) {
  if (ball) ball->AddProp(info);
}

Routine RollixController::RandomProp() {
  constexpr float BETWEEN = 1;  // seconds
  co_await Until([this] { return IsPlaying(); });
  for (bool should = ShouldCreateRandomPowerUp(); !IsEnd();) {
    co_await NextFrame();
    if (!IsPlaying()) continue;
    double now = Clock::Time();
    if (!should || now - lastPowerUpSpawnTime < BETWEEN - Clock::TOLERANCE) {
      should = ShouldCreateRandomPowerUp();
      continue;
    }
    std::vector<BallController*> balls = GetListBallForProp();
    // `should` stays true, so the roll isn't lost and the next frame looks for balls again.
    if (balls.empty()) continue;
    for (int i = GetExtraPropSpawnCount(); i > 0; i--) {
      CoreGameSoundExt::PlaySoundOne("SpecialBall");
      if (balls.empty()) continue;
      BallController* ball = CoreGameRandom::CRandomItem(balls);
      SpawnPropOnBall(ball, CoreGameRandom::CRandomItem(extraProps));
      lastPowerUpSpawnTime = now;
      should = false;
      // Keeps one ball from being picked twice in the same round.
      std::erase(balls, ball);
    }
    powerUpCount++;
  }
}

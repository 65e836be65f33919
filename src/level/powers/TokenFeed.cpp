// TokenFeed.cpp: as the first chain of a level goes on, tokens come again and again, each time by chance.
#include "level/powers/TokenFeed.h"

#include "level/chain/PathController.h"
#include "level/difficulty/DifficultyController.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

void TokenFeed::Begin(std::vector<ExtraPropInfo> newKinds, float newChance) {
  kinds = std::move(newKinds);
  chance = newChance;
  timesRolled = 0;
  travelledAtRoll = 0;
  lastTime = 0;
}

Routine TokenFeed::CRFeed() {
  constexpr float LEAST_SECONDS_BETWEEN = 1;
  co_await Until([this] { return session.IsPlaying(); });
  bool isDue = RollIfDue();
  while (!session.IsWin()) {
    co_await NextFrame();
    if (!session.IsPlaying()) continue;  // A lost level may go on.
    if (!isDue) {
      isDue = RollIfDue();
      continue;
    }
    const bool isTooSoon = Clock::Time() - lastTime < LEAST_SECONDS_BETWEEN - Clock::TOLERANCE;
    if (isTooSoon) continue;
    const std::vector<BallController*> balls = session.GetListBallForProp();
    if (balls.empty()) continue;  // The tokens wait until there are balls for them.
    PutTokens(balls);
    isDue = false;
    timesRolled++;
  }
}

// How far the first chain has to travel until the next tokens may come, as a part of its path.
float TokenFeed::DistanceToNext() const {
  constexpr float FIRST = 0.75f, SECOND = 0.25f, LATER = 0.5f;
  if (timesRolled == 0) return FIRST;
  return timesRolled == 1 ? SECOND : LATER;
}

// Each time that the first chain has come far enough, chance decides. Returns true if tokens are to come now.
bool TokenFeed::RollIfDue() {
  const float travelled = session.curveControllers.empty() ? 0 : session.curveControllers[0]->TravelledPercent();
  if (travelled - travelledAtRoll < DistanceToNext()) return false;
  travelledAtRoll = travelled;
  if (CoreGameRandom::Range(0.0f, 1.0f) <= chance) return true;
  timesRolled++;
  return false;
}

int TokenFeed::TokensAtOnce() const {
  const int count = DifficultyController::I ? DifficultyController::I->GetPowerUpSpawnCount(timesRolled) : 1;
  return std::max(count, 1);
}

void TokenFeed::PutTokens(std::vector<BallController*> balls) {
  const int count = std::min(TokensAtOnce(), int(balls.size()));
  for (int i = 0; i < count; i++) {
    CoreGameSoundExt::PlaySoundOne("SpecialBall");
    BallController* ball = CoreGameRandom::CRandomItem(balls);
    session.SpawnPropOnBall(ball, CoreGameRandom::CRandomItem(kinds));
    std::erase(balls, ball);
  }
  lastTime = Clock::Time();
}

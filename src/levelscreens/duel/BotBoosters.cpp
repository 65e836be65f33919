// BotBoosters.cpp: the computer's chances to use a booster, and how it strikes with the hammer.
#include "levelscreens/duel/BotBoosters.h"

#include "config/BoosterType.h"
#include "engine/core/Random.h"
#include "level/boosters/LevelBoosters.h"
#include "level/chain/PathController.h"
#include "level/session/RollixController.h"

// These draws belong to the course of the match.
static int DrawPercent() { return Random::Session().Range(0, 100); }

void BotBoosters::BeginLevel() {
  isBotDanger = isNearHole = false;
  useClockCount = useTntCount = 0;
}

void BotBoosters::HelpChain(BaseGun* gun) {
  CheckUseClock(gun);
  CheckUseTnt(gun);
}

void BotBoosters::CheckUseClock(BaseGun* gun) {
  if (!isBotDanger || DrawPercent() >= botConfig.triggerClock || useClockCount >= botConfig.limitClock) return;
  if (LevelBoosters::IsClockBoosterActive()) return;  // A clock of the player holds the computer's chain, too.
  isBotDanger = false;
  useClockCount++;
  LevelBoosters::I->BotUseBooster(BoosterType::Clock, gun);
}

void BotBoosters::CheckUseTnt(BaseGun* gun) {
  if (!isNearHole || DrawPercent() >= botConfig.triggerTnt || useTntCount >= botConfig.limitTnt) return;
  isNearHole = false;
  useTntCount++;
  LevelBoosters::I->BotUseBooster(BoosterType::TNT, gun);
}

BoosterType BotBoosters::DrawHelpForGun() const {
  const int drawn = DrawPercent();
  if (drawn < botConfig.hammerRate) return BoosterType::Hammer;
  return drawn < botConfig.hammerRate + botConfig.bombRate ? BoosterType::ColorBomb : BoosterType::None;
}

// Strikes a random ball. If the goal is to collect balls, it is one of these.
void BotBoosters::UseHammer() const {
  constexpr float OUT_OF_START = 1.5f;
  const RollixController& session = *Session();
  if (session.curveControllers.empty()) return;
  std::vector<BallController*> balls;
  for (const Ref<BallController>& ball : session.curveControllers.front()->ballList) {
    const bool isUseful = session.targetType != TargetType::Collect ||
                          session.targetCollectDict.Contains(ball->fixedBallInfo.style);
    if (ball->distance > OUT_OF_START && isUseful) balls.push_back(ball);
  }
  if (!balls.empty()) LevelBoosters::I->ActiveHammer(Random::Session().Pick(balls)->object->Position(), true);
}

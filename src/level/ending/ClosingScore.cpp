// ClosingScore.cpp: adds up what a won level leaves for its closing show.
#include "level/ending/ClosingScore.h"

#include "config/BoosterConfig.h"
#include "level/balls/BallController.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/config/ScoreEarnConfig.h"
#include "level/ending/LevelClock.h"
#include "level/session/RollixController.h"
#include "player/levels/PuzzleData.h"

// A player who needs more shots leaves more balls on the paths, and each of them brings points in the show. So what the
// player has not needed is worth more than those balls: the time that is left before a boss, and every miss less than MISSES
// in levels that end with their goal. The same holds for gold where gold is the goal, or a player would get as much by
// leaving it in the chain.
int ClosingScore::PointsOfSkill(const RollixController& session) {
  constexpr int POINTS_OF_MISS = 40, MISSES = 50, POINTS_OF_GOLD = 100;
  // The session's own target has changed by the time of the show, so the record is asked.
  const std::vector<LevelTargetInfo>& targets = session.levelConfig->levelTargetInfos;
  switch (targets.empty() ? TargetType::Living : targets[0].type) {
    case TargetType::Boss: return int(LevelClock::I->RemainLivingTime()) * POINTS_OF_SECOND;
    case TargetType::ClearAll:
    case TargetType::Collect: return std::max(0, MISSES - session.FailShotCount) * POINTS_OF_MISS;
    case TargetType::Reward: return session.coinRewardAmount * POINTS_OF_GOLD;
    default: return 0;
  }
}

int ClosingScore::GetConvertAmount(int balls) {
  constexpr int BALLS_FOR_EACH = 5, MOST = 10;
  if (balls < 1) return 0;
  return std::clamp(balls / BALLS_FOR_EACH, 1, MOST);
}

bool ClosingScore::IsAnyHeadLeft(const RollixController& session) {
  return std::ranges::any_of(session.curveControllers,
                             [](const Ref<PathController>& path) { return path->dragonHead && path->dragonHead->ActiveInTree(); });
}

int ClosingScore::LeastCoinsForSkipping(const RollixController& session) {
  const int coinsForBalls = GetConvertAmount(int(session.GetAllShowingBalls().size()));
  return coinsForBalls + COINS_FOR_SKIPPING + (IsAnyHeadLeft(session) ? LEAST_COINS_FOR_HEADS : 0);
}

std::vector<BoosterType> ClosingScore::Powers(const RollixController& session) {
  return PuzzleData::I ? PuzzleData::I->GetListUnlockedPowerByLevel(session.LevelIndex) : session.GetListPowers();
}

int ClosingScore::PointsOfShow(const RollixController& session) {
  const ScoreEarnConfig& scores = *ScoreEarnConfig::I;
  int normalBalls = 0;
  int sum = PointsOfSkill(session);
  for (const BallController* ball : session.GetAllShowingBalls()) {
    if (ball->IsNormalBall()) normalBalls++;
    sum += ball->ball->isPower ? scores.GetEnergyScore(ball->fixedBallInfo.style) : scores.CoinScore();
  }
  // Which powers the balls become is chance. The player can count on the least one.
  const auto scoreOf = [&](BoosterType power) { return scores.GetEnergyScore(BoosterTypeExtension::ToBallStyle(power)); };
  const std::vector<BoosterType> powers = Powers(session);
  const auto leastPower = std::ranges::min_element(powers, {}, scoreOf);
  if (leastPower == powers.end()) return sum;
  return sum + GetConvertAmount(normalBalls) * (scoreOf(*leastPower) - scores.CoinScore());
}

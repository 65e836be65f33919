// ChainWatch.cpp: checks the rules that hold for chains in each frame.
#include "support/ChainWatch.h"

#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/chain/PathController.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

FIELDS_OF(ChainWatch)

void ChainWatch::LateUpdate() {
  const RollixController* session = RollixController::I;
  if (!session->isLevelLoaded() || session->IsEnd()) return;
  if (std::exchange(playTime, session->PlayTime) != session->PlayTime) moving += CoreGameTime::deltaTime();
  for (const Ref<PathController>& path : session->curveControllers) Check(*path);
  CheckGoal();
}

// Checks that balls which the player has to collect don't disappear. Each one is on a path or collected, or on its way from one
// to the other.
void ChainWatch::CheckGoal() {
  constexpr float TO_LEAVE = 1;  // Seconds that this way may take.
  const RollixController* session = RollixController::I;
  if (session->targetType != TargetType::Collect) return;
  float now = CoreGameTime::time();
  for (const auto& [style, target] : session->targetCollectDict) {
    if (IsColor(style)) continue;  // There are always more of them, since the gun shoots them.
    int count = target.current;
    for (const Ref<PathController>& path : session->curveControllers)
      for (const BallController* ball : path->object->GetAllInChildren<BallController>(true)) {
        BallStyle is = ball->fixedBallInfo.style;
        count += style == (is == BallStyle::WhiteCloud ? BallStyle::Cloud : is == BallStyle::Barrel2 ? BallStyle::Barrel : is);
      }
    Goal& goal = goals[style];
    if (session->PlayTime < goal.playTime || count >= goal.most) goal = {.most = count, .seen = now};
    goal.playTime = session->PlayTime;
    if (now - goal.seen < TO_LEAVE) continue;
    throw std::runtime_error("in level " + std::to_string(session->LevelIndex) + ", " + std::to_string(session->PlayTime) +
                             " s on, one of " + std::to_string(goal.most) + " " + NameOf(style) + " is lost");
  }
}

// When this ball joined its chain. Only time in which chains moved counts, since a card may stop them. Balls that come out of the
// start count as having joined long ago.
ChainWatch::Arrival& ChainWatch::ArrivalOf(const BallController* ball) {
  Arrival now = {.time = ball->distance > 0 || ball->gun ? moving : -1000, .color = ball->fixedBallInfo.clearStyle};
  return arrivals.try_emplace({ball, ball->life}, now).first->second;
}

// Checks that three balls of one color burst if one of them was shot. Balls that are being pulled back burst when they arrive.
// Balls whose color has changed may stay, and so may those that are still below the gate.
void ChainWatch::CheckMatch(const PathController& path, BallController* shot) {
  constexpr float TO_BURST = 1;
  std::vector<BallController*> run = path.GetMatchList(shot);
  float& since = complete.try_emplace({shot, shot->life}, moving).first->second;
  auto isExempt = [this](const BallController* ball) { return ArrivalOf(ball).isDyed || ball->distance < 0.05f; };
  if (shot->isSnapping() || shot->IsPushBack || run.size() < 3 || std::ranges::any_of(run, isExempt)) since = moving;
  if (moving - since < TO_BURST) return;
  throw std::runtime_error("in level " + std::to_string(RollixController::I->LevelIndex) + ", " +
                           std::to_string(RollixController::I->PlayTime) + " s on, three of a colour stay at " +
                           std::to_string(shot->distance));
}

void ChainWatch::Check(const PathController& path) {
  constexpr float TO_JOIN = 0.26f, ROUNDING = 0.002f;
  const RollixController* session = RollixController::I;
  float joinedAhead = -1000;
  for (int i = 0; const BallController* ball = path.BallAt(i); i++) {
    if (ball->ball->owner.Get() != ball) throw std::runtime_error("a ball wears another's looks");
    if (ball->targetDistance < 0) throw std::runtime_error("a ball is sent beyond the start, from where none comes back");
    Arrival& arrival = ArrivalOf(ball);
    arrival.isDyed |= arrival.color != ball->fixedBallInfo.clearStyle;
    float joinedAt = arrival.time;
    if (ball->gun) CheckMatch(path, path.BallAt(i));
    const BallController* ahead = path.BallAt(i - 1);
    bool isJoining = moving - std::max(joinedAt, std::exchange(joinedAhead, joinedAt)) < TO_JOIN;
    if (!ahead || ball->distance <= 1.25f * session->ballSize || isJoining) continue;  // Below the gate, balls may overlap.
    float gap = ahead->distance - ball->distance;
    if (gap >= session->ballSize - ROUNDING) continue;
    throw std::runtime_error("in level " + std::to_string(session->LevelIndex) + ", " + std::to_string(session->PlayTime) +
                             " s on, balls " + std::to_string(i - 1) + " and " + std::to_string(i) + " are only " +
                             std::to_string(gap) + " apart at " + std::to_string(ball->distance));
  }
}

#include "support/ChainWatch.h"

#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(ChainWatch)

void ChainWatch::LateUpdate() {
  const RollixController* session = RollixController::I;
  if (!session->isLevelLoaded() || session->IsEnd()) return;
  if (std::exchange(playTime, session->PlayTime) != session->PlayTime) moving += CoreGameTime::deltaTime();
  for (const Ref<PathController>& path : session->curveControllers) Check(*path);
  CheckGoal();
}

// What is wanted is on the road, or just leaves it, or is collected.
void ChainWatch::CheckGoal() {
  constexpr float TO_LEAVE = 1;
  const RollixController* session = RollixController::I;
  if (session->targetType != TargetType::Collect) return;
  float now = CoreGameTime::time();
  for (const auto& [style, target] : session->targetCollectDict) {
    if (IsColor(style)) continue;  // the gun shoots more of them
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

// In seconds in which chains moved: a card may hold them up. Those that come out of the start have joined nobody.
ChainWatch::Arrival& ChainWatch::ArrivalOf(const BallController* ball) {
  Arrival now = {.time = ball->distance > 0 || ball->gun ? moving : -1000, .color = ball->fixedBallInfo.clearStyle};
  return arrivals.try_emplace({ball, ball->life}, now).first->second;
}

// Who makes three of a colour sees them burst, those that are pulled back when they arrive. Those that were dyed or change by
// themselves may stay, and the gate covers who has hardly left it.
void ChainWatch::CheckMatch(const PathController& path, BallController* shot) {
  constexpr float TO_BURST = 1;
  std::vector<BallController*> run = path.GetMatchList(shot);
  float& since = complete.try_emplace({shot, shot->life}, moving).first->second;
  auto isExempt = [this](const BallController* ball) { return ArrivalOf(ball).isDyed || ball->distance < 0.05f; };
  if (shot->isSnapping || shot->IsPushBack || run.size() < 3 || std::ranges::any_of(run, isExempt)) since = moving;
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
    if (!ahead || ball->distance <= 1.25f * session->ballSize || isJoining) continue;  // the gate covers the first one
    float gap = ahead->distance - ball->distance;
    if (gap >= session->ballSize - ROUNDING) continue;
    throw std::runtime_error("in level " + std::to_string(session->LevelIndex) + ", " + std::to_string(session->PlayTime) +
                             " s on, balls " + std::to_string(i - 1) + " and " + std::to_string(i) + " are only " +
                             std::to_string(gap) + " apart at " + std::to_string(ball->distance));
  }
}

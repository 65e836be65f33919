// BugRun.cpp: bursts the chains of a won level, and moves their bugs.
#include "level/ending/BugRun.h"

#include "level/balls/BallStyle.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// Runs the closing show with routines that go on side by side. For each path CRBegin first lets
// BurstChain give the balls their delays and empty the list, then starts the bug, if there is one.
// Both reckon with bugEndInterval as the time for one ball's size of way, which keeps the bursts
// and the bug at a like pace. The bug's run starts a second routine that pays points over the same
// time.
static Routine SpawnExplosiveEndGame(float delay, Vec3 position) {
  co_await Seconds(delay);
  if (const Ref<Object>& burst = RollixGlobalConfig::I->rollixFx.explosiveEndGame) GamePoolManager::SpawnFx(burst, position);
}

// Each ball bursts as the bug comes by. The coins of a miner's level burst more slowly, one after the other.
static void BurstChain(RollixController& session, PathController* path) {
  constexpr float SECONDS_FOR_COIN = 0.1f;
  if (path->ballList.empty()) return;
  const float tail = path->ballList.back()->distance;
  int coins = 0;
  // A reversed copy, so the walk goes from the tail to the head and doesn't depend on the list
  // staying as it is.
  for (const Ref<BallController>& kept : std::vector(path->ballList.rbegin(), path->ballList.rend())) {
    BallController* ball = kept;
    if (ball->fixedBallInfo.style == BallStyle::Stone) continue;
    if (!ball->object->ActiveSelf()) {
      ball->SetActive(true);  // Pools take back only what is switched on.
      ball->DestroyHolder(true);
      continue;
    }
    const bool isMinersCoin = session.IsLevelBonus && ball->fixedBallInfo.style == BallStyle::Coin;
    // Counted in ball sizes from the tail, less one: a ball 4 sizes ahead waits 3 intervals. The
    // tail and the ball next to it would come to -1 and 0, and both burst at once.
    float delay = session.bugEndInterval * std::max(0.0f, std::floor((ball->distance - tail) / session.ballSize) - 1);
    if (isMinersCoin) {
      coins++;
      delay = SECONDS_FOR_COIN * float(coins);
    }
    ball->StartRoutine(ball->DelayDestroyBall(BallStyle::None, delay, path->isBotPath));
    // The place is read now and the routine runs on the session, so the burst doesn't need the
    // ball to be there when its delay is over.
    if (!isMinersCoin) session.StartRoutine(SpawnExplosiveEndGame(delay, ball->object->Position()));
  }
  path->ballList.clear();
  path->UpdateGroup();
}

static Routine CRSpawnScoreTextEndGame(RollixController& session, Ref<PathController> path, float time) {
  constexpr int POINTS = 10, MORE_STEPS = 5;
  const float step = 1.5f * session.ballSize;
  float distance = path->bugBall->lastDistance;
  // With a ball size of 1 and 30 units to go, the step is 1.5 and the count 20 + 5 = 25.
  const int count = int((path->totalLength - distance) / step) + MORE_STEPS;
  for (int i = 0; i < count; i++) {
    // The steps past the end of the path pay nothing. In the example above 20 steps pay 200 points
    // in all, within the first four fifths of the time.
    if (distance < path->totalLength) session.Score += POINTS;
    distance += step;
    co_await Seconds(time / float(count));
  }
}

static Routine CRMoveBugBallEndGame(RollixController& session, Ref<PathController> path, float time) {
  constexpr float RUNNING = 30;
  BugBall* bug = path->bugBall;
  // The time is 0 when the bug is less than a ball's size from the end, hence the lower bound.
  const float speed = (path->totalLength - bug->lastDistance) / std::max(time, 0.01f);
  bug->SetActive(true);
  bug->PlayAnim(RUNNING);
  bug->SetFxEndGame();
  session.StartRoutine(CRSpawnScoreTextEndGame(session, path, time));
  int curve = path->GetCurveIndexOnDistance(bug->lastDistance);
  while (bug->lastDistance < path->totalLength) {
    // Held at the end of the path, so that the last position is exactly there and the loop ends.
    bug->lastDistance = std::min(bug->lastDistance + speed * CoreGameTime::deltaTime(), path->totalLength);
    const int curveNow = path->GetCurveIndexOnDistance(bug->lastDistance);
    if (curveNow != curve) {
      curve = curveNow;
      bug->HideSmokeFx();  // The smoke must not streak across the gap between two curves.
      bug->ShowEndSmokeFx();
    }
    bug->object->SetPosition(path->CalcPositionByDistance(bug->lastDistance));
    bug->RotateContent(path->GetAngleByDistance(bug->lastDistance));
    co_await NextFrame();
  }
  bug->ShowDestroyFx();
  bug->SetActive(false);
  CoreGameSoundExt::Stop("winBallExplosive");
  CoreGameSoundExt::PlaySound("OverTake2");
}

Routine BugRun::CRBegin(RollixController& session) {
  CoreGameSoundExt::PlaySoundLoopOne("winBallExplosive");
  for (const Ref<PathController>& path : session.curveControllers) {
    BurstChain(session, path);
    BugBall* bug = path->bugBall;
    if (!bug) continue;
    // A bug that hasn't come onto the path yet starts from its beginning.
    bug->lastDistance = std::max(bug->lastDistance, 0.0f);
    const float ballsOnWay = std::floor(std::abs(path->totalLength - bug->lastDistance) / session.ballSize);
    session.StartRoutine(CRMoveBugBallEndGame(session, path, session.bugEndInterval * ballsOnWay));
  }
  // Waits for one frame only, not for the routines started above.
  co_await NextFrame();
}

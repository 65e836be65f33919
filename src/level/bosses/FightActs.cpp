// FightActs.cpp: which act belongs to the hearts that the bosses have lost, and how it begins.
#include "level/bosses/FightActs.h"

#include "level/bosses/BossFight.h"
#include "level/chain/PathController.h"
#include "level/session/RollixController.h"

// With two bosses the acts from the third one on belong to the boss that is left alone.
static int FirstActAlone(int actCount) { return std::min(2, actCount - 1); }

int FightActs::ActNow() const {
  const int actCount = path.feed.ActCount();
  const int lostHearts = BossFight::TotalHearts() - BossFight::HeartsLeft();
  const int act = lostHearts * actCount / BossFight::TotalHearts();
  const bool hasSeveralBosses = Session()->levelConfig->bossInfos.size() > 1;
  if (!hasSeveralBosses) return act;
  const int firstActAlone = FirstActAlone(actCount);
  return BossFight::LeftAlone() ? std::max(act, firstActAlone) : std::min(act, firstActAlone - 1);
}

void FightActs::FollowHearts() {
  const auto level = Session()->levelConfig;
  if (!level || !level->actsFollowHearts || Session()->IsEnd() || BossFight::HeartsLeft() == 0) return;
  BallFeed& feed = path.feed;
  const int next = ActNow();
  const int firstActAlone = FirstActAlone(feed.ActCount());
  const bool isFirstTimeAlone = level->bossInfos.size() > 1 && feed.Act() < firstActAlone && next >= firstActAlone;
  if (isFirstTimeAlone) crFury = path.StartRoutine(CRFury());
  if (next <= feed.Act()) return;
  feed.GoToAct(next);
  DiscardWaitingBalls();
  path.SpawnBalls();
  if (!path.IsRushing()) path.rush.Announce();
}

// The new act takes the place of balls that still wait.
void FightActs::DiscardWaitingBalls() {
  while (!path.ballList.empty()) {
    BallController* last = path.ballList.back();
    if (!last->IsWaiting() || last->isSnapping()) return;
    last->Clear();
    path.RemoveBall(last);
    last->DestroyHolder(false);
  }
}

// The boss that is left alone drives the chain faster.
Routine FightActs::CRFury() {
  constexpr float SECONDS_OF_REST = 3;  // for a player who has just beaten one of the two bosses
  constexpr float FASTER = 2;
  co_await LevelSeconds(SECONDS_OF_REST);
  path.drive.pathSpeed *= FASTER;
  path.drive.pathNearSpeed *= FASTER;
}

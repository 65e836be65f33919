// ClosingShow.cpp: the course of the show after a level's last match.
#include "level/ending/ClosingShow.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/ending/ClosingScore.h"
#include "level/ending/ClosingShots.h"
#include "level/session/RollixController.h"

Routine ClosingShow::CRPlay() {
  constexpr int COINS_FOR_SKIPPING = 2;
  // A player who skips even the words before the show gets a coin for each ball that would have become a power.
  if (isSkipped) session.coinRewardAmount += ClosingScore::GetConvertAmount(int(session.GetAllShowingBalls().size()));
  else co_await balls.CRBurstBalls();
  if (isSkipped) session.coinRewardAmount += COINS_FOR_SKIPPING;
  else co_await creatures.CRBurstCreatures();
  co_await Until([this] { return isSkipped || !SpecialAction::Any(); });
}

Routine ClosingShow::CRWait(float seconds) {
  for (float waited = 0; waited < seconds && !isSkipped; waited += Clock::DeltaTime()) co_await NextFrame();
}

// ---- A tap ends the show

void ClosingShow::Skip() {
  constexpr int LEAST_COINS = 6, MOST_COINS = 20;
  if (isSkipped) return;
  isSkipped = true;
  ClosingShots::EndRunOfNotes();
  const bool isAnyHeadLeft = std::ranges::any_of(session.curveControllers, [](const Ref<PathController>& path) {
    return path->dragonHead && path->dragonHead->ActiveInTree();
  });
  if (isAnyHeadLeft) session.coinRewardAmount += Random::Game().Range(LEAST_COINS, MOST_COINS + 1);
}

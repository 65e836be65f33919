// ClosingShow.cpp: the course of the show after a level's last match.
#include "level/ending/ClosingShow.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "level/ending/ClosingScore.h"
#include "level/ending/ClosingShots.h"
#include "level/session/RollixController.h"

Routine ClosingShow::CRPlay() {
  // A player who skips even the words before the show gets a coin for each ball that would have become a power.
  if (isSkipped) session.coinRewardAmount += ClosingScore::GetConvertAmount(int(session.GetAllShowingBalls().size()));
  else co_await balls.CRBurstBalls();
  if (isSkipped) session.coinRewardAmount += ClosingScore::COINS_FOR_SKIPPING;
  else co_await creatures.CRBurstCreatures();
  co_await Until([this] { return isSkipped || !SpecialAction::Any(); });
}

Routine ClosingShow::CRWait(float seconds) {
  for (float waited = 0; waited < seconds && !isSkipped; waited += Clock::DeltaTime()) co_await NextFrame();
}

// ---- A tap ends the show

void ClosingShow::Skip() {
  if (isSkipped) return;
  isSkipped = true;
  ClosingShots::EndRunOfNotes();
  using ClosingScore::LEAST_COINS_FOR_HEADS, ClosingScore::MOST_COINS_FOR_HEADS;
  if (ClosingScore::IsAnyHeadLeft(session))
    session.coinRewardAmount += Random::Game().Range(LEAST_COINS_FOR_HEADS, MOST_COINS_FOR_HEADS + 1);
}

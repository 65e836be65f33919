// LevelEnding.cpp: saves how a level has ended, and then lets the player see it.
#include "level/ending/LevelEnding.h"

#include "framework/menus/BGPopup.h"
#include "framework/sound/SoundController.h"
#include "level/boosters/LevelBoosters.h"
#include "level/bosses/BossFight.h"
#include "level/effects/CoreGameSound.h"
#include "level/ending/LevelClock.h"
#include "level/guns/BaseGun.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelView.h"
#include "level/session/RollixController.h"
#include "player/levels/PaidHelp.h"
#include "player/levels/TestPlay.h"

// ---- Won

void LevelEnding::SetWin(bool isBot) {
  constexpr float SECONDS_TO_SHOW = 1;
  if (session.IsEnd()) return;
  LevelBoosters::I->CancelBooster();
  PaidHelp::I->GiveBackBoosters();
  session.StartRoutine(CRCheer(isBot));
  Win(isBot ? session.OpponentGun.Get() : session.CurrentGun(), SECONDS_TO_SHOW);
  if (session.CurrentGun()) session.CurrentGun()->HideAim();
}

// While the last boss falls, only the boss is heard.
Routine LevelEnding::CRCheer(bool isBot) {
  co_await Until([] { return !BossFight::IsLastFalling(); });
  CoreGameSound::FromAfar(isBot)->PlaySound("OthersWin");
}

// Testers win at once, whatever still flies, and also after a loss.
void LevelEnding::CheatWin() {
  constexpr float SECONDS_TO_SHOW = 0.1f;
  if (!session.IsWin()) Win(session.CurrentGun(), SECONDS_TO_SHOW);
}

void LevelEnding::Win(BaseGun* by, float secondsToShow) {
  session.winner = by;
  LevelEvents::OnPreWin();
  session.outcome = eLevelOutcome::Won;
  if (session.levelMode == LevelMode::Pvp) EndPvp();
  else StartClosingShow(secondsToShow);
}

// From here on the win is the player's. It is saved before the show, with the points that the show will bring.
void LevelEnding::StartClosingShow(float delay) {
  session.LoseReason = eLoseReason::None;  // A loss before a revive is forgotten.
  session.scoreOfWin = session.Score + session.ScoreOfShow();
  session.UpdatePlayStreakOnWin();
  LevelEvents::OnWinSure();
  PaidHelp::I->UseWithoutShot();  // Only now, when the win is saved.
  session.StartRoutine(CRWin(delay));
}

void LevelEnding::SetWinWithWait(bool isBot) {
  crSetWinWithWait.Stop();
  crSetWinWithWait = session.StartRoutine(CRSetWinWithWait(isBot));
}

Routine LevelEnding::CRSetWinWithWait(bool isBot) {
  const LevelStop noShots(eStop::Shots);  // A player who goes on shooting would put the win off.
  co_await Until([this] { return verdict.IsSettledInSight() && !LevelStop::Any(eStop::Colours); });
  SetWin(isBot);
}

// The show between the last match and the popup with the result.
Routine LevelEnding::CRWin(float delay) {
  constexpr float SECONDS_OF_WORDS = 2, SECONDS_TO_COUNT = 0.65f, SECONDS_TO_DIM = 0.35f;
  co_await Until([] { return !BossFight::IsLastFalling(); });
  SoundController::I->music->Hush();
  co_await Seconds(delay);
  co_await NextFrame();
  co_await Until([] { return !SpecialAction::Any(); });
  LevelView::Now().ShowPreComplete();
  co_await show.CRWait(SECONDS_OF_WORDS);
  session.CurrentGun()->HideAim();
  if (!session.IsShowSkipped()) SetWinState();
  co_await show.CRPlay();

  session.Score = session.FinalScore();
  co_await show.CRWait(SECONDS_TO_COUNT);
  if (!TestPlay::On()) BGPopup::ShowAhead();
  co_await Seconds(SECONDS_TO_DIM);
  LevelEvents::OnWin();
}

// Play is over, and all that bursts from now on brings coins. The show counts the shots that are left down to 0, also where
// the player had no limit.
void LevelEnding::SetWinState() {
  session.SetEndLevel();
  if (!session.isLimitShoot) {
    session.isLimitShoot = true;
    session.RemainShoot = 0;
  }
  session.Advance(eLevelPhase::Closing);
  session.targetType = TargetType::Reward;
}

// ---- A match

// If the winner has reached the goal, that is a win. Otherwise the other side has lost, or nobody.
void LevelEnding::EndMatch(const BaseGun* winnersGun, eLoseReason loseReason) {
  if (session.IsEnd()) return;
  const bool hasComputerWon = winnersGun && winnersGun == session.OpponentGun.Get();
  const bool hasPlayerWon = winnersGun && !hasComputerWon;
  session.IsPvPResultEqual = !winnersGun;
  if (winnersGun && session.IsGoalReached(hasComputerWon)) return SetWin(hasComputerWon);
  const bool isComputersLoss = hasPlayerWon;
  SetGameover(loseReason, isComputersLoss);
}

// The result counts before it is shown, so a player can't save the stake by closing the game.
void LevelEnding::EndPvp() {
  if (!TestPlay::On()) {
    if (session.HasWonMatch()) LevelEvents::OnWinPVP();
    else LevelEvents::OnLosePVP();
  }
  session.StartRoutine(CRPvpEnd());
}

Routine LevelEnding::CRPvpEnd() {
  co_await Until([] { return !SpecialAction::Any(); });
  // The music leads over to what the result plays, and comes back as that fades away.
  constexpr float CROWNED = 2.3f, CHEERED = 3.7f, SIGH = 1.2f, SIGHED = 2.4f;
  if (session.HasWonMatch()) SoundController::I->music->Hush(CHEERED, CROWNED);
  else SoundController::I->music->Hush(SIGHED, SIGH);
  constexpr float SECONDS_TO_LOOK = 1;
  co_await Seconds(SECONDS_TO_LOOK);
  session.SetEndLevel();
}

// ---- Lost

void LevelEnding::SetGameover(eLoseReason loseReason, bool isBot) {
  const bool isWinDue = crSetWinWithWait.Running();  // The level is won, and waits only for what still flies.
  if (session.IsEnd() || isWinDue) return;
  session.LoseReason = LevelClock::I->IsUp() ? eLoseReason::OutOfTime : loseReason;
  LevelBoosters::I->CancelBooster();
  if (session.CurrentGun()) session.CurrentGun()->HideAim();
  session.outcome = eLevelOutcome::Lost;
  session.winner = nullptr;
  if (session.IsPvp() && !session.IsPvPResultEqual) session.winner = isBot ? session.BaseGun : session.OpponentGun;
  if (session.winner) CoreGameSound::FromAfar(!session.HasWonMatch())->PlaySound("OthersWin");
  LevelEvents::OnPreLose();
  if (session.levelMode == LevelMode::Pvp) EndPvp();
  else session.StartRoutine(CRLose());
}

Routine LevelEnding::CRLose() {
  co_await Until([this] { return !SpecialAction::Any(); });
  constexpr float SECONDS_TO_LOOK = 0.7f;  // at what the last shot does, or at the clock
  if (session.LoseReason != eLoseReason::UpToTheHole) co_await Seconds(SECONDS_TO_LOOK);
  constexpr float SECONDS_OF_MELODY = 1.4f;  // After that the sound of the loss only rings.
  SoundController::I->music->Hush(SECONDS_OF_MELODY);
  CoreGameSoundExt::PlaySound("Lose");
  session.ShowPopupWhenLose();
  session.SetEndLevel();
}

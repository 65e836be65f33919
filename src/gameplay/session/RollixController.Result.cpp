// RollixController.Result.cpp: the end of a level. A win is the player's from here on, whatever becomes of the show that
// follows. A loss can still be taken back by a revive. LevelVerdict.h decides when it comes to this.
#include "gameplay/session/RollixController.h"

#include "framework/sound/SoundController.h"
#include "framework/ui/BGPopup.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/BossFight.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/BugRun.h"
#include "gameplay/session/ClosingScore.h"
#include "gameplay/session/DifficultyController.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelClock.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelView.h"
#include "player/PaidHelp.h"
#include "player/TestPlay.h"

Routine RollixController::CRWaitForMatchFx() {
  if (IsEnd()) co_return;
  co_await Until([this] { return verdict.IsSettledInSight() && !LevelStop::Any(eStop::Fuse); });
}

// ---- Won

void RollixController::SetWin(bool isBot) {
  constexpr float SECONDS_TO_SHOW = 1;
  if (IsEnd()) return;
  LevelBoosters::I->CancelBooster();
  PaidHelp::I->GiveBackBoosters();
  CoreGameSound::FromAfar(isBot)->PlaySound("OthersWin");
  Win(isBot ? OpponentGun.Get() : CurrentGun(), SECONDS_TO_SHOW);
  if (CurrentGun()) CurrentGun()->HideAim();
}

// Testers win at once, whatever still flies, and also after a loss.
void RollixController::CheatWin() {
  constexpr float SECONDS_TO_SHOW = 0.1f;
  if (!IsWin()) Win(CurrentGun(), SECONDS_TO_SHOW);
}

void RollixController::Win(::BaseGun* by, float secondsToShow) {
  winner = by;
  LevelEvents::OnPreWin();
  outcome = eLevelOutcome::Won;
  if (levelMode == LevelMode::Pvp) EndPvp();
  else StartClosingShow(secondsToShow);
}

// From here on the win is the player's. It is saved before the show, with the points that the show will bring.
void RollixController::StartClosingShow(float delay) {
  SoundController::I->HushMusic();
  LoseReason = eLoseReason::None;  // A loss before a revive is forgotten.
  scoreOfWin = Score + ScoreOfShow();
  UpdatePlayStreakOnWin();
  LevelEvents::OnWinSure();
  PaidHelp::I->UseWithoutShot();  // Only now, when the win is saved.
  StartRoutine(CRWin(delay));
}

void RollixController::SetWinWithWait(bool isBot) {
  crSetWinWithWait.Stop();
  crSetWinWithWait = StartRoutine(CRSetWinWithWait(isBot));
}

Routine RollixController::CRSetWinWithWait(bool isBot) {
  const LevelStop noShots(eStop::Shots);  // A player who goes on shooting would put the win off.
  co_await Until([this] { return verdict.IsSettledInSight() && !LevelStop::Any(eStop::Colours); });
  SetWin(isBot);
}

// The show between the last match and the popup with the result.
Routine RollixController::CRWin(float delay) {
  constexpr float SECONDS_OF_WORDS = 2, SECONDS_TO_COUNT = 0.65f, SECONDS_TO_DIM = 0.35f;
  co_await Until([] { return !BossFight::IsLastFalling(); });
  co_await Seconds(delay);
  co_await NextFrame();
  co_await Until([] { return !SpecialAction::Any(); });
  LevelView::Now().ShowPreComplete();
  co_await closingShow.CRWait(SECONDS_OF_WORDS);
  CurrentGun()->HideAim();
  if (!IsShowSkipped()) SetWinState();
  co_await closingShow.CRPlay();

  Score = FinalScore();
  co_await closingShow.CRWait(SECONDS_TO_COUNT);
  if (!TestPlay::On()) BGPopup::ShowAhead();
  co_await Seconds(SECONDS_TO_DIM);
  LevelEvents::OnWin();
}

// Play is over, and all that bursts from now on brings coins. The show counts the shots that are left down to 0, also where
// the player had no limit.
void RollixController::SetWinState() {
  SetEndLevel();
  if (!isLimitShoot) {
    isLimitShoot = true;
    RemainShoot = 0;
  }
  phase = eLevelPhase::Closing;
  targetType = TargetType::Reward;
}

int RollixController::ScoreOfShow() const { return ClosingScore::PointsOfShow(*this); }
Routine RollixController::ClearPathBallsOnWin() { return BugRun::CRBegin(*this); }

// ---- A match

// If the winner has reached the goal, that is a win. Otherwise the other side has lost, or nobody.
void RollixController::EndMatch(const ::BaseGun* winnersGun, eLoseReason loseReason) {
  if (IsEnd()) return;
  const bool hasComputerWon = winnersGun && winnersGun == OpponentGun.Get();
  const bool hasPlayerWon = winnersGun && !hasComputerWon;
  IsPvPResultEqual = !winnersGun;
  if (winnersGun && IsGoalReached(hasComputerWon)) return SetWin(hasComputerWon);
  const bool isComputersLoss = hasPlayerWon;
  SetGameover(loseReason, isComputersLoss);
}

bool RollixController::HasWonMatch() const { return winner && winner == BaseGun; }

// The result counts before it is shown, so a player can't save the stake by closing the game.
void RollixController::EndPvp() {
  if (!TestPlay::On()) {
    if (HasWonMatch()) LevelEvents::OnWinPVP();
    else LevelEvents::OnLosePVP();
  }
  StartRoutine(CRPvpEnd());
}

Routine RollixController::CRPvpEnd() {
  co_await Until([] { return !SpecialAction::Any(); });
  // The music leads over to what the result plays, and comes back as that fades away.
  constexpr float CROWNED = 2.3f, CHEERED = 3.7f, SIGH = 1.2f, SIGHED = 2.4f;
  if (HasWonMatch()) SoundController::I->HushMusic(CHEERED, CROWNED);
  else SoundController::I->HushMusic(SIGHED, SIGH);
  constexpr float SECONDS_TO_LOOK = 1;
  co_await Seconds(SECONDS_TO_LOOK);
  SetEndLevel();
}

// ---- Lost

void RollixController::SetGameover(eLoseReason loseReason, bool isBot) {
  const bool isWinDue = crSetWinWithWait.Running();  // The level is won, and waits only for what still flies.
  if (IsEnd() || isWinDue) return;
  LoseReason = LevelClock::I->IsUp() ? eLoseReason::OutOfTime : loseReason;
  LevelBoosters::I->CancelBooster();
  if (CurrentGun()) CurrentGun()->HideAim();
  outcome = eLevelOutcome::Lost;
  winner = nullptr;
  if (IsPvp() && !IsPvPResultEqual) winner = isBot ? BaseGun : OpponentGun;
  if (winner) CoreGameSound::FromAfar(!HasWonMatch())->PlaySound("OthersWin");
  LevelEvents::OnPreLose();
  if (levelMode == LevelMode::Pvp) EndPvp();
  else StartRoutine(CRLose());
}

Routine RollixController::CRLose() {
  co_await Until([this] { return !SpecialAction::Any(); });
  constexpr float SECONDS_TO_LOOK = 0.7f;  // at what the last shot does, or at the clock
  if (LoseReason != eLoseReason::UpToTheHole) co_await Seconds(SECONDS_TO_LOOK);
  constexpr float SECONDS_OF_MELODY = 1.4f;  // After that the sound of the loss only rings.
  SoundController::I->HushMusic(SECONDS_OF_MELODY);
  CoreGameSoundExt::PlaySound("Lose");
  ShowPopupWhenLose();
  SetEndLevel();
}

bool RollixController::IsHitHole() const {
  return std::ranges::any_of(curveControllers, [](const Ref<PathController>& path) { return path->isDragonNear; });
}

void RollixController::ShowPopupWhenLose() { LevelEvents::OnLossSeen(); }

// ---- Others

void RollixController::CheckStartPushDone() {
  if (phase != eLevelPhase::Push) return;
  if (std::ranges::any_of(curveControllers, [](const auto& path) { return path->IsStartPush(); })) return;
  phase = eLevelPhase::Start;
  LevelEvents::OnStartPushDone();
}

// Levels that a designer tries out don't change how hard the next ones are.
void RollixController::UpdatePlayStreakOnWin() {
  if (DifficultyController::I && !TestPlay::On()) DifficultyController::I->UpdateStreakOnWin();
}
void RollixController::UpdatePlayStreakOnLose() {
  if (DifficultyController::I && !TestPlay::On()) DifficultyController::I->UpdateStreakOnLose();
}

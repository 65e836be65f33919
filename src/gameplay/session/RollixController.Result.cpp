#include "gameplay/session/RollixController.h"

#include "framework/sound/SoundController.h"
#include "framework/ui/BGPopup.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/DifficultyController.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelClock.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelView.h"
#include "player/PaidHelp.h"
#include "player/TestPlay.h"

namespace {
// Power balls that are left win the level all the same.
bool BurstsOnWin(BallStyle style) {
  return style == BallStyle::Thunder || style == BallStyle::GainRocket || style == BallStyle::ColoursBall;
}
}  // namespace

// ---- After each shot

void RollixController::CheckResult(bool isBot) {
  StopCrCheckResult(isBot);
  (isBot ? crCheckResultBot : crCheckResult) = StartRoutine(CheckAfterShoot(isBot));
}

void RollixController::StopCrCheckResult(bool isBot) { (isBot ? crCheckResultBot : crCheckResult).Stop(); }

static bool AnyBall(const RollixController& session, bool (*test)(const BallController*)) {
  return std::ranges::any_of(session.curveControllers, [test](const Ref<PathController>& path) {
    return std::ranges::any_of(path->ballList, [test](const Ref<BallController>& ball) { return test(ball); });
  });
}
static bool IsResolving(const BallController* ball) { return ball->isSnapping || ball->needCheckMatchWhenPushBack; }
static bool IsResolvingInSight(const BallController* ball) {
  bool liesInGate = ball->distance <= 0 && ball->targetDistance <= 0;
  return IsResolving(ball) && !liesInGate;
}

bool RollixController::IsCurveOnCombo() const { return !BallController::InFlight().empty() || AnyBall(*this, &IsResolving); }

bool RollixController::IsShotSettled() const { return IsSettledInSight() && !IsCurveOnCombo(); }

// After a revival a shot may run back into the gate, with those that it has joined, and waits there until the chain brings it out.
bool RollixController::IsSettledInSight() const {
  bool isAtWork = IsStopped() || (BaseGun && BaseGun->isShooting) || SpecialAction::Any() || !BallController::InFlight().empty();
  return !isAtWork && !AnyBall(*this, &IsResolvingInSight);
}

bool RollixController::IsGoalReached(bool isBot) const {
  if (targetType == TargetType::Collect) {
    const Map<BallStyle, TargetInfo>& targets = isBot ? opponentTargetCollectDict : targetCollectDict;
    return std::all_of(targets.begin(), targets.end(), [](const auto& each) { return each.second.Done(); });
  }
  if (targetType == TargetType::Boss || targetType == TargetType::SaveBird) return targetAmount == collectedAmount;
  return std::all_of(curveControllers.begin(), curveControllers.end(), [](const Ref<PathController>& path) {
    return std::all_of(path->ballList.begin(), path->ballList.end(),
                       [](const Ref<BallController>& ball) { return BurstsOnWin(ball->fixedBallInfo.style); });
  });
}

// A designer may want more than the chains hold. When nothing is left of them, they come once more: in a match each side's own.
static void SendAgain(const RollixController& session) {
  for (bool isBot : {false, true}) {
    std::vector<PathController*> side;
    for (const Ref<PathController>& path : session.curveControllers)
      if (path->isBotPath == isBot) side.push_back(path);
    if (!std::ranges::all_of(side, [](const PathController* path) { return path->ballList.empty(); })) continue;
    for (PathController* path : side) path->FeedAnew();
  }
}

Routine RollixController::CheckAfterShoot(bool isBot) {
  co_await NextFrame();
  if (IsEnd()) co_return;
  // What lies in a gate may still save the level, but changes nothing about a win.
  co_await Until([this, isBot] {
    return (IsShotSettled() || (IsSettledInSight() && IsGoalReached(isBot))) && !LevelBoosters::IsTNTActivation();
  });
  if (!IsEnd()) Judge(isBot);
}

void RollixController::Judge(bool isBot) {
  if (IsGoalReached(isBot)) return SetWin(isBot && targetType == TargetType::Collect);
  if (HasShots()) {
    if (targetType == TargetType::Collect) SendAgain(*this);
    return;
  }
  if (targetType == TargetType::Reward) SetWin();
  else SetGameover(eLoseReason::OutOfShoot);
}

Routine RollixController::CRWaitForMatchFx() {
  if (IsEnd()) co_return;
  co_await Until([this] { return IsSettledInSight() && !LevelStop::Any(eStop::Fuse); });  // nobody waits for what comes later
}

// ---- Won

void RollixController::SetWin(bool isBot) {
  if (IsEnd()) return;
  LevelBoosters::I->CancelBooster();
  PaidHelp::I->GiveBackBoosters();
  CoreGameSound::FromAfar(isBot)->PlaySound("OthersWin");
  winner = isBot ? OpponentGun.Get() : CurrentGun();  // which may be the one that shoots a miner's bombs
  LevelEvents::OnPreWin();
  outcome = eLevelOutcome::Won;
  if (CurrentGun()) CurrentGun()->HideAim();
  if (levelMode == LevelMode::Pvp) EndPvp();
  else StartClosingShow(1);
}

void RollixController::CheatWin() {
  winner = CurrentGun();
  LevelEvents::OnPreWin();
  outcome = eLevelOutcome::Won;
  if (levelMode == LevelMode::Pvp) EndPvp();
  else StartClosingShow(0.1f);
}

// The win is the player's from here on, whatever becomes of the show.
void RollixController::StartClosingShow(float delay) {
  SoundController::I->HushMusic();
  LoseReason = eLoseReason::None;  // that of a loss before a revival
  scoreOfWin = Score + ScoreOfShow();
  UpdatePlayStreakOnWin();
  LevelEvents::OnWinSure();
  PaidHelp::I->UseWithoutShot();  // after the win is saved
  StartRoutine(CRWin(delay));
}

void RollixController::SetWinWithWait(bool isBot) {
  crSetWinWithWait.Stop();
  crSetWinWithWait = StartRoutine(CRSetWinWithWait(isBot));
}

Routine RollixController::CRSetWinWithWait(bool isBot) {
  LevelStop noShots(eStop::Shots);  // or who goes on tapping would put it off
  co_await Until([this] { return IsSettledInSight() && !LevelStop::Any(eStop::Colours); });
  SetWin(isBot);
}

Routine RollixController::DelayWin(float delay) {
  if (delay > 0) co_await Seconds(delay);
  co_await NextFrame();
  co_await Until([this] { return !SpecialAction::Any(); });
}

// The show between the last match and the popup. A tap skips what is left of it, for a bonus.
Routine RollixController::CRWin(float delay) {
  co_await Until([] { return !BaseBoss::IsLastFalling(); });  // who looks away meanwhile has won already
  co_await DelayWin(delay);
  LevelView::Now().ShowPreComplete();
  co_await CRWaitAfterConvert(2);
  CurrentGun()->HideAim();
  if (IsSkipEndgameStep) {
    coinRewardAmount += GetConvertAmount(int(GetAllShowingBalls().size()));
  } else {
    SetEndLevel();
    if (!isLimitShoot) {
      isLimitShoot = true;
      RemainShoot = 0;
    }
    phase = eLevelPhase::Closing;
    targetType = TargetType::Reward;
    co_await ConvertBallToPowersEndGame();
  }
  if (IsSkipEndgameStep) coinRewardAmount += SKIP_COINS;
  else co_await WinClearHeadAndTail();
  co_await Until([this] { return IsSkipEndgameStep || !SpecialAction::Any(); });
  Score = FinalScore();
  constexpr float COUNTING = 0.65f, DIMMING = 0.35f;
  co_await CRWaitAfterConvert(COUNTING);
  if (!TestPlay::On()) BGPopup::ShowAhead();
  co_await Seconds(DIMMING);
  LevelEvents::OnWin();
}

// ---- A match

// Who has reached his goal wins it; else the other one has lost, or nobody.
void RollixController::EndMatch(const ::BaseGun* by, eLoseReason loseReason) {
  if (IsEnd()) return;
  IsPvPResultEqual = !by;
  bool isBot = by && by == OpponentGun.Get();
  if (by && IsGoalReached(isBot)) SetWin(isBot);
  else SetGameover(loseReason, by && !isBot);
}

bool RollixController::HasWonMatch() const { return winner && winner == BaseGun; }

// Nobody gets his stake back by ending the game before the result.
void RollixController::EndPvp() {
  if (!TestPlay::On()) HasWonMatch() ? LevelEvents::OnWinPVP() : LevelEvents::OnLosePVP();
  StartRoutine(CRPvpEnd());
}

Routine RollixController::CRPvpEnd() {
  co_await Until([] { return !SpecialAction::Any(); });
  // The music leads over to what the result plays, and comes back as that fades away.
  constexpr float CROWNED = 2.3f, CHEERED = 3.7f, SIGH = 1.2f, SIGHED = 2.4f;
  HasWonMatch() ? SoundController::I->HushMusic(CHEERED, CROWNED) : SoundController::I->HushMusic(SIGHED, SIGH);
  co_await Seconds(1);
  SetEndLevel();
}

// ---- Lost

void RollixController::SetGameover(eLoseReason loseReason, bool isBot) {
  if (IsEnd() || crSetWinWithWait.Running()) return;  // time has won it, and only waits for what flies
  LoseReason = LevelClock::I->IsUp() ? eLoseReason::OutOfTime : loseReason;
  LevelBoosters::I->CancelBooster();
  if (CurrentGun()) CurrentGun()->HideAim();
  outcome = eLevelOutcome::Lost;
  winner = !IsPvp() || IsPvPResultEqual ? Ref<::BaseGun>() : isBot ? BaseGun : OpponentGun;
  if (winner) CoreGameSound::FromAfar(!HasWonMatch())->PlaySound("OthersWin");
  LevelEvents::OnPreLose();
  if (levelMode == LevelMode::Pvp) EndPvp();
  else StartRoutine(CRLose());
}

Routine RollixController::CRLose() {
  co_await Until([this] { return !SpecialAction::Any(); });
  constexpr float LOOK = 0.7f;  // at what the last shot does, or at the clock
  if (LoseReason != eLoseReason::UpToTheHole) co_await Seconds(LOOK);
  constexpr float MELODY = 1.4f;  // what follows only rings
  SoundController::I->HushMusic(MELODY);
  CoreGameSoundExt::PlaySound("Lose");
  ShowPopupWhenLose();
  SetEndLevel();
}

bool RollixController::IsHitHole() const {
  return std::ranges::any_of(curveControllers, [](const Ref<PathController>& path) { return path->isDragonNear; });
}

Routine RollixController::CheckGameoverOnHeadReachTheHole(PathController* path) {
  LevelStop noShots(eStop::Shots);
  co_await NextFrame();
  // What still flies or bursts may yet save the chain, or win; so may a booster that he has just chosen.
  co_await Until([this, path] {
    bool isSettled = delayCheckLose <= 0 && IsShotSettled() && !LevelBoosters::IsTNTActivation() && !IsLockBoosterActive();
    return IsEnd() || !path->isDragonNear || isSettled;
  });
  bool isCounted = IsPvp() && LevelClock::I->IsUp();  // who has more
  if (IsEnd() || !path->isDragonNear || isCounted) co_return;
  Judge(path->isBotPath);
  if (IsPvp()) EndMatch(path->isBotPath ? BaseGun.Get() : OpponentGun.Get(), eLoseReason::UpToTheHole);
  else SetGameover(eLoseReason::UpToTheHole);
}

void RollixController::ShowPopupWhenLose() { LevelEvents::OnLossSeen(); }

// ---- Others

void RollixController::CheckStartPushDone() {
  if (phase != eLevelPhase::Push) return;
  if (std::any_of(curveControllers.begin(), curveControllers.end(), [](const auto& path) { return path->IsStartPush(); })) return;
  phase = eLevelPhase::Start;
  LevelEvents::OnStartPushDone();
}

// What a designer tries out changes nothing about his next levels.
void RollixController::UpdatePlayStreakOnWin() {
  if (DifficultyController::I && !TestPlay::On()) DifficultyController::I->UpdateStreakOnWin();
}
void RollixController::UpdatePlayStreakOnLose() {
  if (DifficultyController::I && !TestPlay::On()) DifficultyController::I->UpdateStreakOnLose();
}

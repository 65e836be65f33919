// RollixController.Result.cpp: after each shot the level is won, lost, or goes on.
//
// The verdict waits until nothing flies or bursts any more. A win is the player's from then on, whatever becomes of the show that
// follows. A loss can still be taken back by a revive.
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

// ---- After each shot

void RollixController::CheckResult(bool isBot) {
  StopCrCheckResult(isBot);
  (isBot ? crCheckResultBot : crCheckResult) = StartRoutine(CheckAfterShoot(isBot));
}

void RollixController::StopCrCheckResult(bool isBot) { (isBot ? crCheckResultBot : crCheckResult).Stop(); }

namespace {
bool AnyBall(const RollixController& session, bool (*test)(const BallController*)) {
  for (const Ref<PathController>& path : session.curveControllers)
    for (const Ref<BallController>& ball : path->ballList)
      if (test(ball)) return true;
  return false;
}

// The ball may still make a match: it joins a chain, or is pulled back to the next group.
bool IsResolving(const BallController* ball) { return ball->isSnapping || ball->needCheckMatchWhenPushBack; }

// After a revive a shot may run back into the gate, with the balls that it has joined. There it waits until the chain brings it
// out.
bool IsResolvingInSight(const BallController* ball) {
  const bool isInGate = ball->distance <= 0 && ball->targetDistance <= 0;
  return IsResolving(ball) && !isInGate;
}

// These powers may be left when a level is won.
bool BurstsOnWin(const BallController* ball) {
  const BallStyle style = ball->fixedBallInfo.style;
  return style == BallStyle::Thunder || style == BallStyle::GainRocket || style == BallStyle::ColoursBall;
}
bool MustBeCleared(const BallController* ball) { return !BurstsOnWin(ball); }
}  // namespace

bool RollixController::IsCurveOnCombo() const { return !BallController::InFlight().empty() || AnyBall(*this, &IsResolving); }

bool RollixController::IsSettledInSight() const {
  const bool isAtWork = IsStopped() || (BaseGun && BaseGun->isShooting) || SpecialAction::Any();
  return !isAtWork && BallController::InFlight().empty() && !AnyBall(*this, &IsResolvingInSight);
}

bool RollixController::IsShotSettled() const { return IsSettledInSight() && !IsCurveOnCombo(); }

bool RollixController::IsGoalReached(bool isBot) const {
  if (targetType == TargetType::Collect) {
    const Map<BallStyle, TargetInfo>& targets = isBot ? opponentTargetCollectDict : targetCollectDict;
    return std::ranges::all_of(targets, [](const auto& entry) { return entry.second.Done(); });
  }
  if (targetType == TargetType::Boss || targetType == TargetType::SaveBird) return targetAmount == collectedAmount;
  return !AnyBall(*this, &MustBeCleared);
}

// A level may ask for more balls than its chains hold. When nothing is left of them, all their balls come once more. In a match
// each side has its own chains.
static void FeedClearedChains(const RollixController& session) {
  for (bool isBot : {false, true}) {
    std::vector<PathController*> side;
    for (const Ref<PathController>& path : session.curveControllers)
      if (path->isBotPath == isBot) side.push_back(path);
    const bool isCleared = std::ranges::all_of(side, [](const PathController* path) { return path->ballList.empty(); });
    if (!isCleared) continue;
    for (PathController* path : side) path->FeedAnew();
  }
}

Routine RollixController::CheckAfterShoot(bool isBot) {
  co_await NextFrame();
  if (IsEnd()) co_return;
  // A ball that waits in a gate may still save a lost level, but a win doesn't wait for it.
  co_await Until([this, isBot] {
    const bool isSettled = IsShotSettled() || (IsSettledInSight() && IsGoalReached(isBot));
    return isSettled && !LevelBoosters::IsTNTActivation();
  });
  if (!IsEnd()) Judge(isBot);
}

void RollixController::Judge(bool isBot) {
  if (IsGoalReached(isBot)) return SetWin(isBot && targetType == TargetType::Collect);
  if (HasShots()) {
    if (targetType == TargetType::Collect) FeedClearedChains(*this);
    return;
  }
  if (targetType == TargetType::Reward) SetWin();
  else SetGameover(eLoseReason::OutOfShoot);
}

Routine RollixController::CRWaitForMatchFx() {
  if (IsEnd()) co_return;
  co_await Until([this] { return IsSettledInSight() && !LevelStop::Any(eStop::Fuse); });
}

// ---- Won

void RollixController::SetWin(bool isBot) {
  constexpr float SECONDS_TO_SHOW = 1;
  if (IsEnd()) return;
  LevelBoosters::I->CancelBooster();
  PaidHelp::I->GiveBackBoosters();
  CoreGameSound::FromAfar(isBot)->PlaySound("OthersWin");
  winner = isBot ? OpponentGun.Get() : CurrentGun();
  LevelEvents::OnPreWin();
  outcome = eLevelOutcome::Won;
  if (CurrentGun()) CurrentGun()->HideAim();
  if (levelMode == LevelMode::Pvp) EndPvp();
  else StartClosingShow(SECONDS_TO_SHOW);
}

// Testers win at once, whatever still flies.
void RollixController::CheatWin() {
  constexpr float SECONDS_TO_SHOW = 0.1f;
  winner = CurrentGun();
  LevelEvents::OnPreWin();
  outcome = eLevelOutcome::Won;
  if (levelMode == LevelMode::Pvp) EndPvp();
  else StartClosingShow(SECONDS_TO_SHOW);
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
  co_await Until([this] { return IsSettledInSight() && !LevelStop::Any(eStop::Colours); });
  SetWin(isBot);
}

// The show between the last match and the popup with the result.
Routine RollixController::CRWin(float delay) {
  constexpr float SECONDS_OF_WORDS = 2, SECONDS_TO_COUNT = 0.65f, SECONDS_TO_DIM = 0.35f;
  co_await Until([] { return !BaseBoss::IsLastFalling(); });
  co_await Seconds(delay);
  co_await NextFrame();
  co_await Until([] { return !SpecialAction::Any(); });
  LevelView::Now().ShowPreComplete();
  co_await closingShow.CRWait(SECONDS_OF_WORDS);
  CurrentGun()->HideAim();
  if (IsShowSkipped()) {
    coinRewardAmount += ClosingShow::GetConvertAmount(int(GetAllShowingBalls().size()));
  } else {
    SetEndLevel();
    if (!isLimitShoot) {
      isLimitShoot = true;
      RemainShoot = 0;
    }
    phase = eLevelPhase::Closing;
    targetType = TargetType::Reward;  // From now on all that bursts brings coins.
    co_await closingShow.CRBurstBalls();
  }
  if (IsShowSkipped()) coinRewardAmount += SKIP_COINS;
  else co_await closingShow.CRBurstCreatures();
  co_await Until([this] { return IsShowSkipped() || !SpecialAction::Any(); });

  Score = FinalScore();
  co_await closingShow.CRWait(SECONDS_TO_COUNT);
  if (!TestPlay::On()) BGPopup::ShowAhead();
  co_await Seconds(SECONDS_TO_DIM);
  LevelEvents::OnWin();
}

// ---- A match

// If the winner has reached the goal, that is a win. Otherwise the other side has lost, or nobody.
void RollixController::EndMatch(const ::BaseGun* by, eLoseReason loseReason) {
  if (IsEnd()) return;
  const bool isDraw = !by;
  const bool isBotWinner = by && by == OpponentGun.Get();
  const bool isPlayerWinner = by && !isBotWinner;
  IsPvPResultEqual = isDraw;
  if (!isDraw && IsGoalReached(isBotWinner)) SetWin(isBotWinner);
  else SetGameover(loseReason, isPlayerWinner);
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

Routine RollixController::CheckGameoverOnHeadReachTheHole(PathController* path) {
  LevelStop noShots(eStop::Shots);
  co_await NextFrame();
  // What still flies or bursts may yet save the chain, or win. So may a booster that the player has just chosen.
  co_await Until([this, path] {
    const bool isSettled = delayCheckLose <= 0 && IsShotSettled() && !LevelBoosters::IsTNTActivation() && !IsLockBoosterActive();
    return IsEnd() || !path->isDragonNear || isSettled;
  });
  const bool isDecidedByClock = IsPvp() && LevelClock::I->IsUp();
  if (IsEnd() || !path->isDragonNear || isDecidedByClock) co_return;
  Judge(path->isBotPath);
  if (IsPvp()) EndMatch(path->isBotPath ? BaseGun.Get() : OpponentGun.Get(), eLoseReason::UpToTheHole);
  else SetGameover(eLoseReason::UpToTheHole);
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

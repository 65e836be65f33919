// RollixController.cpp: what a session does in each frame, and small things that others ask of it.
#include "level/session/RollixController.h"

#include "config/BoosterType.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/files/Preferences.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "framework/core/HandIn.h"
#include "framework/core/PlayerPreference.h"
#include "level/boosters/LevelBoosters.h"
#include "level/chain/PathController.h"
#include "level/difficulty/DifficultyController.h"
#include "level/ending/BugRun.h"
#include "level/ending/ClosingScore.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "player/levels/PuzzleState.h"
#include "player/levels/TestPlay.h"
#include "services/analytics/ExportResourceManager.h"

// Keeps a running session up to date in each frame and answers questions about it from its chains,
// guns and saved number. Awake derives sizes from the scene's tuning, and Start restores the level
// number before any frame runs. Update then drives the screen, the delay before a loss is checked,
// the opening push, the sounds and the play time. Most other methods hand their work on to parts
// such as ShotRays and ClosingScore, or raise an event for listeners.
FIELDS_OF(RollixController, ballSize, ballHalfSize, matchDelayRange, bugEndInterval, stoneSpeedScale, scaleSpeed, defaultPushSpeed,
          startCamAnimSizeBegin, startCamZoomDuration, startCamZoomEase, gapClearScoreFactor, background, ScreenBorder, ballMask,
          ballAndObstacleMask, showAllPower, hasShowBackgroundGalaxy, LoseReason, PlayTime, RemainShoot, Score, ComboCount,
          coinRewardAmount, LevelIndex)
METHODS_OF(RollixController, CheatWin, IsWin, IsLose)

static const HandIn levelNumber = [] {
  // The question may come while no session exists, and is then answered with 0.
  ExportResourceManager::askLevel = [] { return RollixController::IsInstanceValid() ? RollixController::I->LevelIndex : 0; };
};

void RollixController::Awake() {
  constexpr float NEAR = 0.1f, SAME_GROUP = 0.05f;  // beyond a ball's size
  // Read once here. ReadRecord later decides by it whether a level comes from the editor's file or
  // from the usual records.
  IsPlayFromEditor = TestPlay::On();
  MainCamera = Camera::Main();
  if (MainCamera) screen.Begin(*MainCamera);
  if (ScreenBorder) ScreenBorder->SetActive(false);
  // Computed here and not in the header, because the scene may set another ballSize. With 0.45 the
  // limits are 0.55 and 0.5.
  ballSizeNear = ballSize + NEAR;
  ballSizeUpdateGroup = ballSize + SAME_GROUP;
}

void RollixController::OnEnable() {
  Listen(LevelEvents::OnBoosterActiveCompleted, &RollixController::HandleBoosterActiveCompleted);
}
void RollixController::Start() {
  // Gives the session the last saved number until a level is loaded.
  LevelIndex = levelIndex();
  LevelEvents::OnPreWin.AddOnce(GameRemoteConfig::I.Get(), &GameRemoteConfig::OnPreWin);
}

void RollixController::Update() {
  const float seconds = CoreGameTime::deltaTime();
  screen.Update();
  // The delay may end a little below 0: 0.01 less a frame of 0.016 leaves -0.006, and there it
  // stays. Test it against 0 with an inequality, not for equality.
  if (delayCheckLose > 0) delayCheckLose -= seconds;
  CheckStartPushDone();
  sounds.Update(*this, seconds);
  // Only time in play counts, not the time in which the level enters or closes.
  if (IsPlaying()) PlayTime += seconds;
}

float RollixController::Danger() const {
  constexpr float NO_DANGER = -1;
  if (!IsPlaying() || IsEnd()) return NO_DANGER;
  float danger = NO_DANGER;
  for (const PathController* path : curveControllers)
    if (!path->isBotPath) danger = std::max(danger, path->Danger());
  return danger;
}

void RollixController::SetExit() {
  // A level that has already ended keeps its outcome, so quitting can't turn a win or a loss into
  // a mere exit.
  if (IsEnd()) return;
  LevelBoosters::I->CancelBooster();
  outcome = eLevelOutcome::Left;
  phase = eLevelPhase::Closing;
  LoseReason = eLoseReason::None;  // A loss before a revive is forgotten.
}

// The gun of a power hides the player's own one while it is there. HasWonMatch therefore compares
// the winner with BaseGun and not with this.
BaseGun* RollixController::CurrentGun() const { return AlternateGun ? AlternateGun : BaseGun; }

void RollixController::SetEndLevel() { LevelEvents::OnEndLevel(); }

void RollixController::OnScrolled() {
  // Every chain is told, not only the one that moved.
  for (PathController* path : curveControllers) path->OnStartMove();
}

std::vector<BoosterType> RollixController::GetListPowers() const { return AllPowers(); }

void RollixController::SpawnPropOnBall(BallController* ball, const ExtraPropInfo& info) {
  if (ball) ball->AddProp(info);
}

// ---- The end

bool RollixController::HasWonMatch() const { return winner && winner == BaseGun; }

// Asks all chains, those of the computer too, unlike Danger. Without chains the answer is false.
bool RollixController::IsHitHole() const {
  return std::ranges::any_of(curveControllers, [](const Ref<PathController>& path) { return path->isDragonNear(); });
}

void RollixController::ShowPopupWhenLose() { LevelEvents::OnLossSeen(); }

int RollixController::ScoreOfShow() const { return ClosingScore::PointsOfShow(*this); }
Routine RollixController::ClearPathBallsOnWin() { return BugRun::CRBegin(*this); }

// Only the levels of the map change how hard the next ones are: no challenges, and no levels that a designer tries out.
static bool CountsForDifficulty() {
  // The test for a DifficultyController stands here, so the two callers below may use it without a
  // test of their own.
  return DifficultyController::I && !TestPlay::On() && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal;
}
void RollixController::UpdatePlayStreakOnWin() {
  if (CountsForDifficulty()) DifficultyController::I->UpdateStreakOnWin();
}
void RollixController::UpdatePlayStreakOnLose() {
  if (CountsForDifficulty()) DifficultyController::I->UpdateStreakOnLose();
}

// ---- What a gun could shoot at

ShotRays::BallsByAngle RollixController::GetMatchDict(BallStyle ballStyle, Vec3 centerPosition, bool isOrdered) const {
  ShotRays::BallsByAngle runs = ShotRays::FindRuns(ballStyle, centerPosition);
  // Sorting is left to the caller's choice here. GetPriorityDict sorts in any case, and
  // GetCoinDict returns what it finds without sorting.
  if (isOrdered) ShotRays::SortByWorth(runs);
  return runs;
}

ShotRays::BallsByAngle RollixController::GetPriorityDict(Vec3 centerPosition) const {
  ShotRays::BallsByAngle targets = ShotRays::FindGrassAndSand(centerPosition);
  ShotRays::SortByWorth(targets);
  return targets;
}

ShotRays::BallsByAngle RollixController::GetCoinDict(Vec3 centerPosition) const {
  return ShotRays::FindCoinsAndPowers(centerPosition);
}

// ---- The level's number

static const PlayerPreference LEVEL_KEY("Level");
// Despite the name this number counts from 1, since Begin stores LevelIndex and Start reads it
// back into the same field. For the level with index 6 it is 7, so subtract 1 before using it as
// an index.
int RollixController::levelIndex() const { return Preferences::GetInt(LEVEL_KEY); }
void RollixController::SetlevelIndex(int index) { Preferences::SetInt(LEVEL_KEY, index); }

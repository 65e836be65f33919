#include "gameplay/session/RollixController.h"

#include "config/BoosterType.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Engine.h"
#include "engine/data/Preferences.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scene.h"
#include "framework/core/HandIn.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/WideScene.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/Adornments.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelInput.h"
#include "player/TestPlay.h"
#include "services/analytics/ExportResourceManager.h"

FIELDS_OF(RollixController, ballSize, ballHalfSize, matchDelayRange, bugEndInterval, stoneSpeedScale, scaleSpeed, defaultPushSpeed,
          startCamAnimSizeBegin, startCamZoomDuration, startCamZoomEase, gapClearScoreFactor, background, ScreenBorder, ballMask,
          ballAndObstacleMask, showAllPower, hasShowBackgroundGalaxy, LoseReason, PlayTime, RemainShoot, Score, ComboCount,
          coinRewardAmount, LevelIndex)
METHODS_OF(RollixController, CheatWin, IsWin, IsLose)

static const HandIn levelNumber = [] {
  ExportResourceManager::askLevel = [] { return RollixController::IsInstanceValid() ? RollixController::I->LevelIndex : 0; };
};

namespace {
constexpr float NEAR = 0.1f, SAME_GROUP = 0.05f;     // beyond a ball's size
constexpr float WIDE = 0.5625f;                      // narrower screens see more above and below, never less of the width
constexpr float SHAKE = 0.08f;                       // so far the camera may shake
const char* const LEVEL_KEY = "Level";
}  // namespace

void RollixController::Awake() {
  IsPlayFromEditor = TestPlay::On();
  MainCamera = Camera::Main();
  if (MainCamera) {
    authoredCameraSize = MainCamera->orthographicSize;
    FitCamera();
    fittedAspect = MainCamera->Aspect();
  }
  if (ScreenBorder) ScreenBorder->SetActive(false);
  ballSizeNear = ballSize + NEAR;
  ballSizeUpdateGroup = ballSize + SAME_GROUP;
}

void RollixController::FitCamera() {
  defaultCameraSize = authoredCameraSize * std::max(WIDE / MainCamera->Aspect(), 1.0f);
  if (isLevelLoaded() && levelConfig) MainCamera->orthographicSize = FittedSize() + cameraRoom;
}

void RollixController::SetCameraRoom(float units) {
  cameraRoom = units;
  FitCamera();
}

// The interface needs a frame to find its measures.
void RollixController::FitScreen() {
  float aspect = MainCamera->Aspect();
  if (std::exchange(isScreenNew, false)) LevelEvents::OnScreenChanged();
  if (aspect == fittedAspect) return;
  fittedAspect = aspect;
  isScreenNew = true;
  FitCamera();
  for (MapItem* item : FindAll<MapItem>()) item->Fit();
}

// The ground reaches behind the whole screen, or as much of it as a phone has, where side pictures go on beside it. It moves into sight
// first, and only then grows.
void RollixController::CoverScreen() {
  if (!background || !background->sprite) return;
  Rect ground = background->sprite->Bounds();
  float aspect = background->Get<WideScene>()->HasSide() ? std::min(MainCamera->Aspect(), WIDE) : MainCamera->Aspect();
  float up = MainCamera->orthographicSize + SHAKE, across = MainCamera->orthographicSize * aspect + SHAKE;
  float scale = std::max({1.0f, across * 2 / ground.width, up * 2 / ground.height});
  float spare = std::max(0.0f, ground.height * scale / 2 - up);
  Vec3 place = {0, Clamp(groundOffset, -spare, spare), 0};
  Object* shown = background->object;
  if (shown->LocalScale().x == scale && shown->LocalPosition() == place) return;  // all that moves in it would be placed anew
  shown->SetLocalScale(scale);
  shown->SetLocalPosition(place);
}

void RollixController::OnEnable() {
  Listen(LevelEvents::OnBoosterActiveCompleted, &RollixController::HandleBoosterActiveCompleted);
}
void RollixController::Start() {
  LevelIndex = levelIndex();
  LevelEvents::OnPreWin.AddOnce(GameRemoteConfig::I.Get(), &GameRemoteConfig::OnPreWin);
}

void RollixController::Update() {
  float seconds = CoreGameTime::deltaTime();
  if (MainCamera) FitScreen();
  if (MainCamera) CoverScreen();
  if (delayCheckLose > 0) delayCheckLose -= seconds;
  CheckStartPushDone();
  UpdateWarningSpeed(seconds);
  QuietLoops();
  if (IsPlaying()) PlayTime += seconds;
}

float RollixController::Danger() const {
  float danger = -1;
  if (!IsPlaying() || IsEnd()) return danger;
  for (const PathController* path : curveControllers)
    if (!path->isBotPath) danger = std::max(danger, path->Danger());
  return danger;
}

// One heart for all chains. It beats softly, and faster the nearer the first of them is to the hole; only the first beat is loud.
void RollixController::UpdateWarningSpeed(float seconds) {
  static constexpr const char* BEAT = "Warning";
  constexpr float SLOW = 1.1f, FAST = 0.45f, SOFT = 0.45f, STRONG = 0.75f;
  float danger = Danger();
  bool isBeating = std::exchange(isNearHoleWarning, danger >= 0);
  if (!isNearHoleWarning) {
    if (isBeating) CoreGameSoundExt::Stop(BEAT);
    return;
  }
  sinceHeartbeat += seconds;
  if (isBeating && sinceHeartbeat < Lerp(SLOW, FAST, danger)) return;
  sinceHeartbeat = 0;
  AudioSource* beat = CoreGameSound::I->PlaySound(BEAT);
  if (isBeating) beat->SetVolume(beat->Volume() * Lerp(SOFT, STRONG, danger));
}

// What loops in a level is silent while something covers it, and from its end on. What the closing show adds is heard until the
// windows that follow.
void RollixController::QuietLoops() {
  eLoops now = !isLevelLoaded() ? eLoops::Heard : IsCovered() ? eLoops::Covered : IsEnd() ? eLoops::Over : eLoops::Heard;
  eLoops before = std::exchange(loops, now);
  if (now > before) CoreGameSound::I->RestLoops();
  else if (now < before && now == eLoops::Heard) CoreGameSound::I->WakeLoops();
}

void RollixController::SetExit() {
  if (IsEnd()) return;
  LevelBoosters::I->CancelBooster();
  outcome = eLevelOutcome::Left;
  phase = eLevelPhase::Closing;
  LoseReason = eLoseReason::None;  // that of a loss before a revival
}

BaseGun* RollixController::CurrentGun() const { return AlternateGun ? AlternateGun : BaseGun; }

void RollixController::SetEndLevel() { LevelEvents::OnEndLevel(); }

void RollixController::OnScrolled() {
  for (PathController* path : curveControllers) path->OnStartMove();
}

std::vector<BoosterType> RollixController::GetListPowers() const { return AllPowers(); }

int RollixController::levelIndex() const { return Preferences::GetInt(LEVEL_KEY); }
void RollixController::SetlevelIndex(int index) { Preferences::SetInt(LEVEL_KEY, index); }

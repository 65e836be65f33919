// LevelBoosters.cpp: whether a booster can be used, what it costs, and what it does until its work is done.
#include "gameplay/session/LevelBoosters.h"

#include "config/BoosterType.h"
#include "engine/input/Input.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/balls/CoreInputController.h"
#include "gameplay/balls/HammerBoosterController.h"
#include "gameplay/balls/StreakStartLevel.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelInput.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "player/GameData.h"
#include "player/PaidHelp.h"
#include "player/PuzzleData.h"
#include "player/TestPlay.h"

FIELDS_OF(LevelBoosters)
METHODS_OF(LevelBoosters, SetBombActivationCounter)

void LevelBoosters::OnEnable() { Listen(LevelEvents::OnClearLevel, &LevelBoosters::StopAllRoutines); }

void LevelBoosters::Begin(int level) {
  StopAllRoutines();
  unlitDynamite = {};
  BeginLevel(level);
}

// ---- What is in use

bool LevelBoosters::IsClockBoosterActive() {
  const bool isPlayersWorking = BoosterAtWork::Is(BoosterType::Clock, eBoosterStep::Working);
  const bool isComputersWorking = BoosterAtWork::Is(BoosterType::Clock, eBoosterStep::Working, true);
  return isPlayersWorking || isComputersWorking;
}

bool LevelBoosters::IsClockRunning() {
  const LevelStatus& level = LevelStatus::Now();
  const bool isOtherHoldingChains = level.IsLockBoosterActive() && !level.IsPvp();
  return IsClockBoosterActive() && !level.IsStopped() && !isOtherHoldingChains;
}

BoosterType LevelBoosters::currentBoosterType() const {
  if (IsHammerAimed()) return BoosterType::Hammer;
  if (unlitDynamite.aimed || IsTNTActivation()) return BoosterType::TNT;
  return BoosterType::None;
}

bool LevelBoosters::IsUsingBooster() const {
  const RollixController& session = *Session();
  const bool isBombLoaded = session.BaseGun && session.CurrentGun()->HasBooster();
  return IsUseHammer() || IsTNTActivation() || IsClockBoosterActive() || session.IsLockBoosterActive() || isBombLoaded;
}

// ---- The player chooses a booster

bool LevelBoosters::Accepts(BoosterType type) const {
  const RollixController& session = *Session();
  if (!session.CanShoot() || !session.HasShots() || session.IsDecided()) return false;
  if (session.IsLockBoosterActive() || StreakStartLevel::IsStreakShowing) return false;
  switch (type) {
    case BoosterType::Clock: return !IsClockBoosterActive();
    case BoosterType::ColorBomb: return !session.BaseGun->isLocked && !session.CurrentGun()->HasBooster();
    case BoosterType::Hammer: return !IsUseHammer() && !HammerBoosterController::IsShowing();
    case BoosterType::TNT: return !IsTNTActivation();
    default: return false;
  }
}

bool LevelBoosters::HasToWait(BoosterType type) const {
  // Nobody waits for a booster that has not begun its work: it can be put away.
  if (IsHammerAimed() || unlitDynamite.boosters) return false;
  if (type == BoosterType::Hammer && HammerBoosterController::IsShowing()) return true;
  if (Session()->IsLockBoosterActive()) return true;
  return type == BoosterType::ColorBomb && Session()->BaseGun->isLocked;
}

void LevelBoosters::UseBooster(BoosterType type) {
  if (!Accepts(type)) return;
  PutAimedAway();  // In a match the player may choose another booster while one still waits for a touch or a light.
  LevelInput::OnDone(RecordEventType::Booster, {float(type), 0, 0});
  switch (type) {
    case BoosterType::Hammer:
      playersHammer = StartRoutine(ActiveHammerBooster());
      return;  // The routine has raised OnActiveBooster.
    case BoosterType::Clock:
      SaveBooster(type);
      StartRoutine(ActiveClockBooster(false));
      break;
    case BoosterType::ColorBomb: LoadBomb(); break;
    case BoosterType::TNT: LayDynamite(); break;
    default: break;  // Accepts has refused all others.
  }
  LevelEvents::OnActiveBooster(type, false);
}

bool LevelBoosters::IsIntroducedHere(BoosterType type) {
  const LevelStatus& level = LevelStatus::Now();
  return PuzzleData::I->GetBoosterUnlockLevel(type) == level.LevelIndex && !level.IsPvp();
}

// A bomb helps with the next shot, and so does a clock, except where the player wins by holding out. All others help at
// once.
static bool HelpsWithNextShot(BoosterType type) {
  const bool isWonByHoldingOut = Session()->targetType == TargetType::Living;
  return type == BoosterType::ColorBomb || (type == BoosterType::Clock && !isWonByHoldingOut);
}

void LevelBoosters::SaveBooster(BoosterType type) {
  const bool isFree = TestPlay::On() || LevelReplay::Now() || IsIntroducedHere(type);
  if (!isFree) GameData::I->MinusBooster(type, 1, "");

  // If the level ends before a paid booster has helped, PaidHelp returns it.
  if (!HelpsWithNextShot(type)) PaidHelp::I->UseWithoutShot();
  else if (!isFree) PaidHelp::I->Add(type);
  GameData::EventOnUsingBooster(true, type);
}

// ---- A booster is put away

void LevelBoosters::PutAimedAway() {
  if (IsAiming()) CancelBooster();
}

void LevelBoosters::CancelBooster() {
  BoosterType cancelled = currentBoosterType();
  if (IsHammerAimed()) LevelEvents::OnHideBlackLayer(false);
  playersHammer.Stop();
  unlitDynamite = {};
  if (cancelled == BoosterType::None) return;
  LevelInput::OnDone(RecordEventType::Cancel, {});
  LevelEvents::OnCancelBooster(cancelled);  // The paths remove their dynamite, also if it burns already.
}

// ---- Clock

Routine LevelBoosters::ActiveClockBooster(bool isBot) {
  CoreGameSound::FromAfar(isBot)->PlaySound("PropFrozen");
  BoosterAtWork working(BoosterType::Clock, eBoosterStep::Working, isBot);
  float remainingSeconds = CLOCK_TIME;
  while (remainingSeconds > 0) {
    if (IsClockRunning()) remainingSeconds -= CoreGameTime::deltaTime();
    co_await NextFrame();
  }
}

// ---- Hammer

// The place of the level that is touched in this frame, if one is. In a replay the record tells it.
static std::optional<Vec3> TouchedPlace() {
  if (LevelReplay* replay = LevelReplay::Now()) return replay->touch;
  if (Input::PointerDown() && !Input::PointerOverInterface()) return CoreInputController::GetPressPosition();
  return {};
}

// The player's hammer: waits for a touch, and strikes there.
Routine LevelBoosters::ActiveHammerBooster() {
  LevelStop boosters, clock;
  if (!Session()->IsPvp()) {
    boosters = LevelStop(eStop::Boosters);
    clock = LevelStop(eStop::Clock);
  }
  BoosterAtWork aimed(BoosterType::Hammer, eBoosterStep::Aimed);
  LevelEvents::OnActiveBooster(BoosterType::Hammer, false);
  LevelEvents::OnShowBlackLayer(false);
  std::optional<Vec3> touched;
  while (!touched) {
    co_await NextFrame();  // The tap on the hammer's button must not count as the touch.
    if (!Session()->IsStopped()) touched = TouchedPlace();
  }
  const Vec3 place = *touched;
  if (LevelReplay* replay = LevelReplay::Now()) replay->touch.reset();
  LevelInput::OnDone(RecordEventType::Hammer, place);
  LevelEvents::OnHideBlackLayer(false);
  const bool isTooLate = Session()->IsDecided();
  if (!isTooLate) ActiveHammer(place, false);
}

void LevelBoosters::ActiveHammer(Vec3 place, bool isBot) {
  Object* hammer = GamePoolManager::FxPool()->Spawn(RollixGlobalConfig::I->rollixObject.hammerBooster.Get());
  hammer->Get<HammerBoosterController>()->Init(place, isBot);
  if (!isBot) SaveBooster(BoosterType::Hammer);
}

// ---- Dynamite

// PathController lays the fuses when it hears OnActiveBooster.
void LevelBoosters::LayDynamite() {
  unlitDynamite.aimed = BoosterAtWork(BoosterType::TNT, eBoosterStep::Aimed);
  if (Session()->IsPvp()) return;
  unlitDynamite.boosters = LevelStop(eStop::Boosters);
  unlitDynamite.shots = LevelStop(eStop::Shots);  // Nobody shoots at chains that stand still.
}

void LevelBoosters::ProcessBooster() {
  if (!unlitDynamite.aimed) return;
  if (Session()->IsDecided()) {
    CancelBooster();  // Nothing is left to do in this level, so the player needn't pay.
    return;
  }
  LevelInput::OnDone(RecordEventType::Light, {});
  SaveBooster(BoosterType::TNT);
  StartRoutine(CRProcessDrillBooster(false));
}

// The fuses burn when they hear OnProcessBooster. The booster is at work until the last of them has burned down.
Routine LevelBoosters::CRProcessDrillBooster(bool isBot) {
  BoosterAtWork burning(BoosterType::TNT, eBoosterStep::Working, isBot);
  LevelStop boosters;
  if (!isBot) {
    boosters = std::move(unlitDynamite.boosters);  // Other boosters wait on, but the player may shoot.
    unlitDynamite = {};
  }
  LevelEvents::OnProcessBooster(BoosterType::TNT, isBot);
  co_await NextFrame();
  co_await Until([] { return !LevelStop::Any(eStop::Fuse); });
  co_await NextFrame();
}

// ---- The computer's boosters

void LevelBoosters::BotUseBooster(BoosterType type, BaseGun* gun) {
  switch (type) {
    case BoosterType::ColorBomb: gun->SpawnBombBooster(); break;
    case BoosterType::Clock:
      LevelEvents::OnActiveBooster(type, true);
      StartRoutine(ActiveClockBooster(true));
      break;
    case BoosterType::TNT:
      LevelEvents::OnActiveBooster(type, true);
      StartRoutine(CRProcessDrillBooster(true));
      break;
    default: break;
  }
}

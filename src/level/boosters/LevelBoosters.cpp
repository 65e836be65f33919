// LevelBoosters.cpp: whether a booster can be used, what it costs, and how it is put away.
#include "level/boosters/LevelBoosters.h"

#include <cassert>

#include "config/BoosterType.h"
#include "level/boosters/HammerBoosterController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/guns/BaseGun.h"
#include "level/powers/StreakStartLevel.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"
#include "player/GameData.h"
#include "player/levels/PaidHelp.h"
#include "player/levels/PuzzleData.h"
#include "player/levels/TestPlay.h"

FIELDS_OF(LevelBoosters)
METHODS_OF(LevelBoosters, SetBombActivationCounter)

void LevelBoosters::OnEnable() { Listen(LevelEvents::OnClearLevel, &LevelBoosters::EndAll); }

void LevelBoosters::Begin(int level) {
  EndAll();
  bomb.BeginLevel(level);
}

void LevelBoosters::EndAll() {
  StopAllRoutines();
  dynamite.PutAway();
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
  return IsClockBoosterActive() && !level.IsStopped() && !level.IsEnd() && !isOtherHoldingChains;
}

BoosterType LevelBoosters::currentBoosterType() const {
  if (IsHammerAimed()) return BoosterType::Hammer;
  if (dynamite.IsLaid() || IsTNTActivation()) return BoosterType::TNT;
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
  const LevelBooster* booster = boosters.Get(type);
  return booster && booster->IsFree();
}

bool LevelBoosters::HasToWait(BoosterType type) const {
  // Nobody waits for a booster that has not begun its work: it can be put away.
  if (IsHammerAimed() || dynamite.IsHoldingLevel()) return false;
  if (type == BoosterType::Hammer && HammerBoosterController::IsShowing()) return true;
  if (Session()->IsLockBoosterActive()) return true;
  return type == BoosterType::ColorBomb && Session()->BaseGun->isLocked;
}

void LevelBoosters::UseBooster(BoosterType type) {
  if (!Accepts(type)) return;
  PutAimedAway();  // In a match the player may choose another booster while one is still aimed.
  LevelInput::OnDone(RecordEventType::Booster, {float(type), 0, 0});
  boosters.At(type)->Begin();
  LevelEvents::OnActiveBooster(type, false);
}

void LevelBoosters::ProcessBooster() {
  if (!dynamite.IsLaid()) return;
  if (Session()->IsDecided()) return CancelBooster();  // Nothing is left to do in this level, so the player needn't pay.
  LevelInput::OnDone(RecordEventType::Light, {});
  dynamite.Light();
}

void LevelBoosters::ActiveHammer(Vec3 place, bool isBot) {
  Object* flying = GamePoolManager::FxPool()->Spawn(RollixGlobalConfig::I->rollixObject.hammerBooster.Get());
  flying->Get<HammerBoosterController>()->Init(place, isBot);
  if (!isBot) SaveBooster(BoosterType::Hammer);
}

// ---- What it costs

bool LevelBoosters::IsIntroducedHere(BoosterType type) {
  const LevelStatus& level = LevelStatus::Now();
  return PuzzleData::I->GetBoosterUnlockLevel(type) == level.LevelIndex && !level.IsPvp();
}

void LevelBoosters::SaveBooster(BoosterType type) {
  const bool isFree = TestPlay::On() || LevelReplay::Now() || IsIntroducedHere(type);
  if (!isFree) {
    GameData::I->MinusBooster(type, 1, "");
    PaidHelp::I->Add(type);  // If the level ends before the booster has helped, it comes back.
  }
  // A clock helps with the next shot, except where the player wins by holding out. There it helps at once.
  const bool isHoldingOut = type == BoosterType::Clock && Session()->targetType == TargetType::Living;
  if (isHoldingOut) PaidHelp::I->UseWithoutShot();
  GameData::EventOnUsingBooster(true, type);
}

// ---- A booster is put away

void LevelBoosters::PutAimedAway() {
  if (IsAiming()) CancelBooster();
}

void LevelBoosters::CancelBooster() {
  const BoosterType cancelled = currentBoosterType();
  if (cancelled == BoosterType::None) return;
  hammer.PutAway();
  dynamite.PutAway();
  LevelInput::OnDone(RecordEventType::Cancel, {});
  LevelEvents::OnCancelBooster(cancelled);  // The paths remove their dynamite, also if it burns already.
}

// ---- The computer's boosters

void LevelBoosters::BotUseBooster(BoosterType type, BaseGun* gun) {
  switch (type) {
    case BoosterType::ColorBomb: gun->SpawnBombBooster(); break;
    case BoosterType::Clock:
      LevelEvents::OnActiveBooster(type, true);
      clock.HoldChains(true);
      break;
    case BoosterType::TNT:
      LevelEvents::OnActiveBooster(type, true);
      dynamite.Burn(true);
      break;
    default: assert(!"the computer doesn't use this booster so");
  }
}

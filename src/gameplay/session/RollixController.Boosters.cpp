/*
 * Runs the boosters: whether one may be used now, what it costs, and the routine that carries it
 * out. The player's come in through UseBooster, which asks Accepts and puts away whatever is still
 * aimed. A clock and a bomb are settled there at once, while dynamite is only aimed and is paid
 * for in ProcessBooster, when it is lit. A routine keeps its BoosterAtWork and stops as locals, so
 * they are let go however it ends. The computer's player enters through BotUseBooster, past
 * Accepts and the payment.
 */
#include "gameplay/session/RollixController.h"

#include "collection/records/GunConfig.h"
#include "engine/input/Input.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/balls/CoreInputController.h"
#include "gameplay/balls/HammerBoosterController.h"
#include "gameplay/balls/StreakStartLevel.h"
#include "gameplay/session/LevelInput.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "startup/config/BoosterType.h"
#include "startup/records/GameData.h"
#include "startup/records/PaidHelp.h"
#include "startup/records/PuzzleData.h"
#include "startup/records/TestPlay.h"

// A clock of either side counts, so while one runs neither side can start another.
bool RollixController::IsClockBoosterActive() const {
  return BoosterAtWork::Is(BoosterType::Clock, eBoosterStep::Working) ||
         BoosterAtWork::Is(BoosterType::Clock, eBoosterStep::Working, true);
}

BoosterType RollixController::currentBoosterType() const {
  if (IsHammerAimed()) return BoosterType::Hammer;
  // Dynamite counts both while it is aimed and while it burns.
  return dynamite.aimed || IsTNTActivation() ? BoosterType::TNT : BoosterType::None;
}

bool RollixController::IsUsingBooster() const {
  return IsUseHammer() || IsTNTActivation() || IsClockBoosterActive() || IsLockBoosterActive() ||
         (BaseGun && CurrentGun()->HasBooster());
}

bool RollixController::Accepts(BoosterType type) const {
  bool hasNoShots = isLimitShoot && RemainShoot < 1;
  // These hold for each type: with limited shots and none left, even a hammer is refused.
  if (!CanShoot() || IsLockBoosterActive() || IsDecided() || hasNoShots || StreakStartLevel::IsStreakShowing) return false;
  switch (type) {
    case BoosterType::Clock: return !IsClockBoosterActive();
    case BoosterType::ColorBomb: return !BaseGun->isLocked && !CurrentGun()->HasBooster();
    case BoosterType::Hammer: return !IsUseHammer() && !HammerBoosterController::IsShowing();
    case BoosterType::TNT: return !IsTNTActivation();
    default: return false;
  }
}

bool RollixController::HasToWait(BoosterType type) const {
  // dynamite.boosters is held only from aiming to lighting, outside matches. An aimed hammer or
  // dynamite can be put away, so there is nothing to wait for.
  if (IsHammerAimed() || dynamite.boosters) return false;
  if (type == BoosterType::Hammer && HammerBoosterController::IsShowing()) return true;
  return IsLockBoosterActive() || (type == BoosterType::ColorBomb && BaseGun->isLocked);
}

void RollixController::UseBooster(BoosterType type) {
  if (!Accepts(type)) return;
  // In a match nothing keeps the player from another one: what still waits for a light or an aim is put away, unpaid.
  PutAimedAway();
  LevelInput::OnDone(RecordEventType::Booster, {float(type), 0, 0});
  if (type == BoosterType::Hammer) {
    boosterHammerCoroutine = StartRoutine(ActiveHammerBooster(false));
    return;  // it tells by itself
  }
  if (type == BoosterType::Clock) {
    SaveBooster(type);
    boosterClockCoroutine = StartRoutine(ActiveClockBooster(false));
  } else if (type == BoosterType::ColorBomb) {
    LoadBomb();
  } else {
    // Nothing is paid yet, so putting it away costs nothing.
    dynamite.aimed = BoosterAtWork(type, eBoosterStep::Aimed);
    if (!IsPvp()) dynamite.boosters = LevelStop(eStop::Boosters);
    if (!IsPvp()) dynamite.shots = LevelStop(eStop::Shots);  // at a chain that stands still
  }
  OnActiveBooster(type, false);
}

void RollixController::ProcessBooster() {
  if (!dynamite.aimed) return;
  // If the level was decided while he aimed, the dynamite is put away instead of being lit and
  // paid for.
  if (IsDecided()) return CancelBooster();
  LevelInput::OnDone(RecordEventType::Light, {});
  SaveBooster(BoosterType::TNT);
  StartRoutine(CRProcessDrillBooster(false));
}

void RollixController::SaveBooster(BoosterType type) {
  // Outside matches a booster is free in the very level that unlocks it: one unlocked at level 12
  // costs nothing in 12 and one piece in 13.
  bool isFree = TestPlay::On() || LevelReplay::Now() || (PuzzleData::I->GetBoosterUnlockLevel(type) == LevelIndex && !IsPvp());
  if (!isFree) GameData::I->MinusBooster(type, 1, "");
  // A clock and a bomb wait for the next shot. Where time alone wins, a clock has helped at once.
  bool isWaiting = type == BoosterType::ColorBomb || (type == BoosterType::Clock && targetType != TargetType::Living);
  // A free bomb, or a free clock that waits, reaches neither call.
  if (!isWaiting) PaidHelp::I->UseWithoutShot();
  else if (!isFree) PaidHelp::I->Add(type);
  GameData::EventOnUsingBooster(true, type);
}

void RollixController::PutAimedAway() {
  if (dynamite.aimed || IsHammerAimed()) CancelBooster();
}

// Dynamite that burns already goes out: the level has ended.
void RollixController::CancelBooster() {
  // Read first: the lines below clear the very things that it is derived from.
  BoosterType cancelled = currentBoosterType();
  // The routine is stopped below and never gets to hide the layer itself.
  if (IsHammerAimed()) OnHideBlackLayer(false);
  boosterHammerCoroutine.Stop();
  // Drops the aim and lets go of both stops with it.
  dynamite = {};
  if (cancelled == BoosterType::None) return;
  LevelInput::OnDone(RecordEventType::Cancel, {});
  OnCancelBooster(cancelled);
}

// ---- Clock

Routine RollixController::ActiveClockBooster(bool isBot) {
  CoreGameSoundExt::PlaySound("PropFrozen");
  BoosterAtWork running(BoosterType::Clock, eBoosterStep::Working, isBot);
  // Frames in which the level's clock stands don't use up the booster's time.
  for (float left = CLOCK_TIME; left > 0; co_await NextFrame())
    if (IsClockRunning()) left -= CoreGameTime::deltaTime();
}

// ---- Bomb

// One that was earned by matches is free.
void RollixController::LoadBomb() {
  // A full counter is the price here: it goes back to zero, and the stock is left alone.
  if (bombActivationCounter >= float(RollixGlobalConfig::I->bombCounterTarget)) SetBombActivationCounter(0);
  else SaveBooster(BoosterType::ColorBomb);
  if (levelConfig->towerMoveType == GunType::GoldMiner) {
    // The miner can't shoot: another gun does it.
    if (!AlternateGun) {
      const GunInfor* infor = GunConfig::I->GetGunInfor(GetGunIndex());
      AlternateGun = GamePoolManager::OtherPool()->Spawn(infor->gunTemplate.Get(), BaseGun->object->Position())->Get<::BaseGun>();
      AlternateGun->object->SetAngle(BaseGun->object->Angle());
    }
    AlternateGun->object->SetLocalScale(1.0f);
    AlternateGun->InitEmpty();
    BaseGun->SetActive(false);
  }
  CurrentGun()->SpawnBombBooster(false);
}

// Needs an AlternateGun. Its angle is taken over before it goes back to the pool, and the
// reference is cleared so that the next bomb fetches a new one.
void RollixController::PutBombGunAway() {
  BaseGun->object->SetAngle(AlternateGun->object->Angle());
  BaseGun->SetActive(true);
  BaseGun->Init();
  GamePoolManager::OtherPool()->Despawn(AlternateGun->object);
  AlternateGun = nullptr;
}

// ---- Hammer

// Where the level is touched now, if it is.
static std::optional<Vec3> TouchedPlace() {
  // In a replay only the recorded touch counts, and the real pointer is not asked.
  if (LevelReplay* replay = LevelReplay::Now()) return replay->touch;
  // A press on the interface does not count as a touch of the level.
  if (Input::PointerDown() && !Input::PointerOverInterface()) return CoreInputController::GetMousePosition();
  return {};
}

Routine RollixController::ActiveHammerBooster(bool isBot) {
  // Both stay empty in a match, where play goes on while the hammer is aimed.
  LevelStop boosters, clock;
  if (!IsPvp()) {
    boosters = LevelStop(eStop::Boosters);
    clock = LevelStop(eStop::Clock);
  }
  BoosterAtWork aimed(BoosterType::Hammer, eBoosterStep::Aimed, isBot);
  OnActiveBooster(BoosterType::Hammer, isBot);
  OnShowBlackLayer(isBot);
  co_await NextFrame();  // the tap that has chosen it does not aim it
  co_await Until([this] { return !IsStopped() && TouchedPlace(); });
  // Until tells only that there was a touch, so the place is asked for again.
  Vec3 place = TouchedPlace().value_or(Vec3());
  // The recorded touch is used up, or the next hammer would strike there at once.
  if (LevelReplay* replay = LevelReplay::Now()) replay->touch.reset();
  if (!isBot) LevelInput::OnDone(RecordEventType::Hammer, place);
  OnHideBlackLayer(isBot);
  // The player's hammer does nothing if the level was decided while he aimed.
  if (isBot || !IsDecided()) ActiveHammer(place, isBot);
}

void RollixController::ActiveHammer(Vec3 place, bool isBot) {
  GamePoolManager::FxPool()
      ->Spawn(RollixGlobalConfig::I->rollixObject.hammerBooster.Get())
      ->Get<HammerBoosterController>()
      ->Init(place, isBot);
}

// ---- Dynamite

Routine RollixController::CRProcessDrillBooster(bool isBot) {
  BoosterAtWork burning(BoosterType::TNT, eBoosterStep::Working, isBot);
  LevelStop boosters;
  if (!isBot) {
    // The stop moves into this routine, so chains stand on while it burns. Clearing the rest ends
    // the aim and lets him shoot again. In a match there is no stop to move.
    boosters = std::move(dynamite.boosters);
    dynamite = {};
  }
  OnProcessBooster(BoosterType::TNT, isBot);
  // A Fuse stop that is taken only later in this frame would otherwise be missed, and the wait
  // below could end at once.
  co_await NextFrame();
  co_await Until([this] { return !LevelStop::Any(eStop::Fuse); });
  co_await NextFrame();
}

// ---- The computer's player has no stock

void RollixController::BotUseBooster(BoosterType type, ::BaseGun* gun) {
  if (type == BoosterType::ColorBomb) {
    gun->SpawnBombBooster(true);
  } else if (type == BoosterType::Hammer) {
    StartRoutine(ActiveHammerBooster(true));
  } else if (type == BoosterType::Clock && !IsClockBoosterActive()) {
    OnActiveBooster(type, true);
    boosterClockCoroutine = StartRoutine(ActiveClockBooster(true));
  } else if (type == BoosterType::TNT) {
    OnActiveBooster(type, true);
    StartRoutine(CRProcessDrillBooster(true));
  }
}

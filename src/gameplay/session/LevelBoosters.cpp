#include "gameplay/session/LevelBoosters.h"

#include "collection/records/GunConfig.h"
#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/GameConfig.h"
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

// On the map the level decides. A match is drawn by chance, whatever its number: there the player's own level does.
static bool IsColorBombUnlocked(int levelNumber) {
  if (Session()->levelMode == LevelMode::Pvp) return PuzzleData::I->IsBoosterUnlocked(BoosterType::ColorBomb);
  const auto& boosters = GameConfig::I ? GameConfig::I->BoosterConfig : nullptr;
  const BoosterConfigItem* bomb = boosters ? boosters->GetBoosterConfigItem(BoosterType::ColorBomb) : nullptr;
  return bomb && bomb->LevelUnlock <= levelNumber;
}

void LevelBoosters::OnEnable() { Listen(LevelEvents::OnClearLevel, &LevelBoosters::StopAllRoutines); }

void LevelBoosters::Begin(int level) {
  StopAllRoutines();
  dynamite = {};
  isBombUnlocked = IsColorBombUnlocked(level + 1);
  SetBombActivationCounter(0);
}

bool LevelBoosters::IsClockBoosterActive() {
  return BoosterAtWork::Is(BoosterType::Clock, eBoosterStep::Working) ||
         BoosterAtWork::Is(BoosterType::Clock, eBoosterStep::Working, true);
}

bool LevelBoosters::IsClockRunning() {
  const LevelStatus& level = LevelStatus::Now();
  return IsClockBoosterActive() && !level.IsStopped() && (!level.IsLockBoosterActive() || level.IsPvp());
}

BoosterType LevelBoosters::currentBoosterType() const {
  if (IsHammerAimed()) return BoosterType::Hammer;
  return dynamite.aimed || IsTNTActivation() ? BoosterType::TNT : BoosterType::None;
}

bool LevelBoosters::IsUsingBooster() const {
  const RollixController& session = *Session();
  return IsUseHammer() || IsTNTActivation() || IsClockBoosterActive() || session.IsLockBoosterActive() ||
         (session.BaseGun && session.CurrentGun()->HasBooster());
}

bool LevelBoosters::Accepts(BoosterType type) const {
  const RollixController& session = *Session();
  bool hasNoShots = session.isLimitShoot && session.RemainShoot < 1;
  if (!session.CanShoot() || session.IsLockBoosterActive() || session.IsDecided() || hasNoShots ||
      StreakStartLevel::IsStreakShowing)
    return false;
  switch (type) {
    case BoosterType::Clock: return !IsClockBoosterActive();
    case BoosterType::ColorBomb: return !session.BaseGun->isLocked && !session.CurrentGun()->HasBooster();
    case BoosterType::Hammer: return !IsUseHammer() && !HammerBoosterController::IsShowing();
    case BoosterType::TNT: return !IsTNTActivation();
    default: return false;
  }
}

bool LevelBoosters::HasToWait(BoosterType type) const {
  if (IsHammerAimed() || dynamite.boosters) return false;
  if (type == BoosterType::Hammer && HammerBoosterController::IsShowing()) return true;
  return Session()->IsLockBoosterActive() || (type == BoosterType::ColorBomb && Session()->BaseGun->isLocked);
}

void LevelBoosters::UseBooster(BoosterType type) {
  if (!Accepts(type)) return;
  // In a match nothing keeps the player from another one: what still waits for a light or an aim is put away, unpaid.
  PutAimedAway();
  LevelInput::OnDone(RecordEventType::Booster, {float(type), 0, 0});
  if (type == BoosterType::Hammer) {
    hammer = StartRoutine(ActiveHammerBooster(false));
    return;  // it tells by itself
  }
  if (type == BoosterType::Clock) {
    SaveBooster(type);
    StartRoutine(ActiveClockBooster(false));
  } else if (type == BoosterType::ColorBomb) {
    LoadBomb();
  } else {
    bool isMatch = Session()->IsPvp();
    dynamite.aimed = BoosterAtWork(type, eBoosterStep::Aimed);
    if (!isMatch) dynamite.boosters = LevelStop(eStop::Boosters);
    if (!isMatch) dynamite.shots = LevelStop(eStop::Shots);  // at a chain that stands still
  }
  LevelEvents::OnActiveBooster(type, false);
}

void LevelBoosters::ProcessBooster() {
  if (!dynamite.aimed) return;
  if (Session()->IsDecided()) return CancelBooster();
  LevelInput::OnDone(RecordEventType::Light, {});
  SaveBooster(BoosterType::TNT);
  StartRoutine(CRProcessDrillBooster(false));
}

void LevelBoosters::SaveBooster(BoosterType type) {
  const RollixController& session = *Session();
  bool isNew = PuzzleData::I->GetBoosterUnlockLevel(type) == session.LevelIndex && !session.IsPvp();
  bool isFree = TestPlay::On() || LevelReplay::Now() || isNew;
  if (!isFree) GameData::I->MinusBooster(type, 1, "");
  // A clock and a bomb wait for the next shot. Where time alone wins, a clock has helped at once.
  bool isWaiting = type == BoosterType::ColorBomb || (type == BoosterType::Clock && session.targetType != TargetType::Living);
  if (!isWaiting) PaidHelp::I->UseWithoutShot();
  else if (!isFree) PaidHelp::I->Add(type);
  GameData::EventOnUsingBooster(true, type);
}

void LevelBoosters::PutAimedAway() {
  if (IsAiming()) CancelBooster();
}

// Dynamite that burns already goes out: the level has ended.
void LevelBoosters::CancelBooster() {
  BoosterType cancelled = currentBoosterType();
  if (IsHammerAimed()) LevelEvents::OnHideBlackLayer(false);
  hammer.Stop();
  dynamite = {};
  if (cancelled == BoosterType::None) return;
  LevelInput::OnDone(RecordEventType::Cancel, {});
  LevelEvents::OnCancelBooster(cancelled);
}

// ---- Clock

Routine LevelBoosters::ActiveClockBooster(bool isBot) {
  CoreGameSound::FromAfar(isBot)->PlaySound("PropFrozen");
  BoosterAtWork running(BoosterType::Clock, eBoosterStep::Working, isBot);
  for (float left = CLOCK_TIME; left > 0; co_await NextFrame())
    if (IsClockRunning()) left -= CoreGameTime::deltaTime();
}

// ---- Bomb

// One that was earned by matches is free.
void LevelBoosters::LoadBomb() {
  RollixController& session = *Session();
  if (bombActivationCounter >= float(RollixGlobalConfig::I->bombCounterTarget)) SetBombActivationCounter(0);
  else SaveBooster(BoosterType::ColorBomb);
  if (session.levelConfig->towerMoveType == GunType::GoldMiner) {
    // The miner can't shoot: another gun does it.
    Ref<BaseGun>& gun = session.AlternateGun;
    const Object* miner = session.BaseGun->object;
    if (!gun) {
      const GunInfor* infor = GunConfig::I->GetGunInfor(session.GetGunIndex());
      if (!infor || !infor->gunTemplate) infor = &GunConfig::I->DefaultGun();
      gun = GamePoolManager::OtherPool()->Spawn(infor->gunTemplate.Get(), miner->Position())->Get<BaseGun>();
      gun->object->SetAngle(miner->Angle());
    }
    gun->object->SetLocalScale(1.0f);
    gun->InitEmpty();
    session.BaseGun->SetActive(false);
  }
  session.CurrentGun()->SpawnBombBooster();
}

void LevelBoosters::PutBombGunAway() {
  RollixController& session = *Session();
  session.BaseGun->object->SetAngle(session.AlternateGun->object->Angle());
  session.BaseGun->SetActive(true);
  session.BaseGun->Init();
  GamePoolManager::OtherPool()->Despawn(session.AlternateGun->object);
  session.AlternateGun = nullptr;
}

void LevelBoosters::AddBombActivationCounter(float points) {
  if (isBombUnlocked) SetBombActivationCounter(bombActivationCounter + points);
}

void LevelBoosters::SetBombActivationCounter(float points) {
  // While a booster is loaded, what comes in is lost.
  if (Session()->BaseGun && Session()->BaseGun->IsCurrentIsBooster()) return;
  float full = float(RollixGlobalConfig::I->bombCounterTarget);
  bombActivationCounter = Clamp(points, 0.0f, full);
  LevelEvents::OnBombActivationCounterChanged(bombActivationCounter / full);
}

// ---- Hammer

// Where the level is touched now, if it is.
static std::optional<Vec3> TouchedPlace() {
  if (LevelReplay* replay = LevelReplay::Now()) return replay->touch;
  if (Input::PointerDown() && !Input::PointerOverInterface()) return CoreInputController::GetPressPosition();
  return {};
}

Routine LevelBoosters::ActiveHammerBooster(bool isBot) {
  LevelStop boosters, clock;
  if (!Session()->IsPvp()) {
    boosters = LevelStop(eStop::Boosters);
    clock = LevelStop(eStop::Clock);
  }
  BoosterAtWork aimed(BoosterType::Hammer, eBoosterStep::Aimed, isBot);
  LevelEvents::OnActiveBooster(BoosterType::Hammer, isBot);
  LevelEvents::OnShowBlackLayer(isBot);
  co_await NextFrame();  // the tap that has chosen it does not aim it
  co_await Until([] { return !Session()->IsStopped() && TouchedPlace(); });
  Vec3 place = TouchedPlace().value_or(Vec3());
  if (LevelReplay* replay = LevelReplay::Now()) replay->touch.reset();
  if (!isBot) LevelInput::OnDone(RecordEventType::Hammer, place);
  LevelEvents::OnHideBlackLayer(isBot);
  if (isBot || !Session()->IsDecided()) ActiveHammer(place, isBot);
}

void LevelBoosters::ActiveHammer(Vec3 place, bool isBot) {
  GamePoolManager::FxPool()
      ->Spawn(RollixGlobalConfig::I->rollixObject.hammerBooster.Get())
      ->Get<HammerBoosterController>()
      ->Init(place, isBot);
}

// ---- Dynamite

Routine LevelBoosters::CRProcessDrillBooster(bool isBot) {
  BoosterAtWork burning(BoosterType::TNT, eBoosterStep::Working, isBot);
  LevelStop boosters;
  if (!isBot) {
    boosters = std::move(dynamite.boosters);
    dynamite = {};
  }
  LevelEvents::OnProcessBooster(BoosterType::TNT, isBot);
  co_await NextFrame();
  co_await Until([] { return !LevelStop::Any(eStop::Fuse); });
  co_await NextFrame();
}

// ---- The computer's player has no stock

void LevelBoosters::BotUseBooster(BoosterType type, BaseGun* gun) {
  if (type == BoosterType::ColorBomb) {
    gun->SpawnBombBooster();
  } else if (type == BoosterType::Hammer) {
    StartRoutine(ActiveHammerBooster(true));
  } else if (type == BoosterType::Clock) {
    LevelEvents::OnActiveBooster(type, true);
    StartRoutine(ActiveClockBooster(true));
  } else if (type == BoosterType::TNT) {
    LevelEvents::OnActiveBooster(type, true);
    StartRoutine(CRProcessDrillBooster(true));
  }
}

// BombBooster.cpp: counts what matches bring for the next bomb, and loads it.
#include "level/boosters/BombBooster.h"

#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "level/boosters/LevelBoosters.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"
#include "player/levels/PuzzleData.h"

// ---- The counter

static bool IsColorBombUnlocked(int levelNumber) {
  // The level of a match is drawn by chance, so its number says nothing about the player's progress.
  if (Session()->levelMode == LevelMode::Pvp) return PuzzleData::I->IsBoosterUnlocked(BoosterType::ColorBomb);
  const auto& boosters = GameConfig::I ? GameConfig::I->BoosterConfig : nullptr;
  const BoosterConfigItem* bomb = boosters ? boosters->GetBoosterConfigItem(BoosterType::ColorBomb) : nullptr;
  return bomb && bomb->LevelUnlock <= levelNumber;
}

void BombBooster::BeginLevel(int level) {
  isBombUnlocked = IsColorBombUnlocked(level + 1);
  SetBombActivationCounter(0);
}

void BombBooster::AddBombActivationCounter(float points) {
  if (isBombUnlocked) SetBombActivationCounter(bombActivationCounter + points);
}

void BombBooster::SetBombActivationCounter(float points) {
  // While a booster lies in the gun, points are lost.
  if (Session()->BaseGun && Session()->BaseGun->IsCurrentIsBooster()) return;
  float full = float(RollixGlobalConfig::I->bombCounterTarget);
  bombActivationCounter = Clamp(points, 0.0f, full);
  LevelEvents::OnBombActivationCounterChanged(bombActivationCounter / full);
}

// ---- The bomb

bool BombBooster::IsFree() const { return !Session()->BaseGun->isLocked && !Session()->CurrentGun()->HasBooster(); }

void BombBooster::Begin() {
  RollixController& session = *Session();
  isBombEarned = bombActivationCounter >= float(RollixGlobalConfig::I->bombCounterTarget);
  if (isBombEarned) SetBombActivationCounter(0);
  else LevelBoosters::SaveBooster(BoosterType::ColorBomb);
  if (session.levelConfig->towerMoveType == GunType::GoldMiner) ReplaceMiner();
  session.CurrentGun()->SpawnBombBooster();
}

void BombBooster::GiveBomb() {
  Session()->CurrentGun()->SpawnBombBooster();
  LevelInput::OnDone(RecordEventType::Bomb, {});
}

// A miner has a hook and can't shoot. Another gun takes the miner's place until the bomb is shot; PutBombGunAway ends that.
void BombBooster::ReplaceMiner() {
  RollixController& session = *Session();
  Ref<BaseGun>& bombGun = session.AlternateGun;
  if (!bombGun) {
    const Object* miner = session.BaseGun->object;
    bombGun = LevelBuilder::SpawnGun(session.GetGunIndex());
    bombGun->object->SetPosition(miner->Position());
    bombGun->object->SetAngle(miner->Angle());
  }
  bombGun->object->SetLocalScale(1.0f);
  bombGun->InitEmpty();
  session.BaseGun->SetActive(false);
}

void BombBooster::PutBombGunAway() {
  RollixController& session = *Session();
  session.BaseGun->object->SetAngle(session.AlternateGun->object->Angle());
  session.BaseGun->SetActive(true);
  session.BaseGun->Init();
  GamePoolManager::OtherPool()->Despawn(session.AlternateGun->object);
  session.AlternateGun = nullptr;
}

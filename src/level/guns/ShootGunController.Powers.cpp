// ShootGunController.Powers.cpp: a bomb or arrows are loaded in front of the balls.
#include "level/guns/ShootGunController.h"

#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/boosters/LevelBoosters.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelView.h"
#include "level/session/RollixController.h"

// Degrees: how `content`, the part of a holder that turns, stands in the gun.
static constexpr float ANGLE_OF_BOMB = -90, ANGLE_OF_ARROW = 0;

BallController* ShootGunController::SpawnSpecialBall(BallStyle style) {
  BallController* ball = BallController::Spawn(object);
  FixedBallInfo info;
  info.style = info.clearStyle = style;
  ball->SetData(nullptr, info);
  ball->object->physicsLayer = LAYER_SHOOTING_BALL;
  ball->isDestroyByBot = isBot;
  return ball;
}

// ---- The bomb

void ShootGunController::SpawnBombBooster() {
  if (boosterBall) return;
  CoreGameSound::FromAfar opponent(isBot);
  CoreGameSoundExt::PlaySound("PowerFull");
  // Both sides would share this loop, and the first bomb that is fired ends it. So only the player's bomb chimes.
  if (!isBot) CoreGameSoundExt::PlaySoundLoopOne("PowerChimes");
  boosterBall = SpawnSpecialBall(BallStyle::Bomb);
  SetHolder(boosterBall, shootPos1, ANGLE_OF_BOMB);
  boosterBall->SetActive(false);
  canShoot = false;
  MakeRoomForBomb();
  LevelView::Now().PlayAnimSpawnBombBooster(object, boosterBall->content->Angle(), isBot, Do(this, [this] { OnBombDelivered(); }));
}

// What is loaded leaves the first seat while the bomb still flies, so the player sees at once that it can't be fired now. An
// arrow waits unseen until the bomb is fired, a ball waits in the second seat. The computer's ball appears there with the bomb.
void ShootGunController::MakeRoomForBomb() {
  if (!isBot) aimArrow->HideSprite();
  if (arrowBall) return arrowBall->SetActive(false);
  if (!currentBall) return;
  if (isBot) return currentBall->SetActive(false);
  const Vec3 firstSeat = currentBall->object->Position();
  SetBallHolders();
  ArriveFrom(firstSeat, currentBall);
}

void ShootGunController::OnBombDelivered() {
  constexpr int COLOR_OF_BOMB = COLOR_COUNT - 1;  // for the line: white
  canShoot = true;
  if (!boosterBall) return;
  aimArrow->UpdateColor(COLOR_OF_BOMB);
  ShowAim();
  boosterBall->SetActive(true);
  SetBallHolders();
  if (!isShock) PlayGunAnim("GunCannon_Swap");
  if (Object* fx = RollixGlobalConfig::I->rollixFx.BombSpawnedFx)
    GamePoolManager::SpawnFx(fx, object->Position())->SetParent(object);
}

void ShootGunController::ShootBomb(Vec3 direction) {
  BallController* bomb = boosterBall;
  boosterBall = nullptr;
  PutBeforeGun(bomb);
  bomb->boosterStop = LevelStop(eStop::Boosters);
  if (!isBot) CoreGameSoundExt::Stop("PowerChimes");
  bomb->Shoot(this, direction);

  const bool isGunForBombOnly = Session()->AlternateGun.Get() == this;
  if (isGunForBombOnly) {
    // This gun is put away now, so the session has to run the routine.
    Session()->StartRoutine(CRCheckResult());
    LevelBoosters::I->bomb.PutBombGunAway();
  } else if (arrowBall) {
    arrowBall->SetActive(true);
    aimArrow->HideSprite();
  } else if (currentBall) {
    SetBallHolders();
    ShowColors();
  }
}

// ---- Arrows

void ShootGunController::ActiveArrowBall() {
  constexpr int ARROWS = 2;
  const bool isLoaded = arrowCount >= 1;
  arrowCount = ARROWS;
  if (!isLoaded) SpawnArrowBall();
}

void ShootGunController::SpawnArrowBall() {
  arrowBall = SpawnSpecialBall(BallStyle::Arrow);
  SetHolder(arrowBall, shootPos1, ANGLE_OF_ARROW);
  if (boosterBall) arrowBall->SetActive(false);
  else aimArrow->HideSprite();
  SetBallHolders();
}

void ShootGunController::ShootArrowBall(Vec2 direction) {
  arrowCount--;
  BallController* arrow = arrowBall;
  arrowBall = nullptr;
  PutBeforeGun(arrow);
  arrow->Shoot(this, direction);
  if (arrowCount > 0) return SpawnArrowBall();
  SetBallHolders();
  aimArrow->ShowSprite();
  ShowColors();
}

void ShootGunController::DespawnArrowBall() {
  arrowCount = 0;
  if (!arrowBall) return;
  if (GamePoolManager::IsInstanceValid()) GamePoolManager::BallPool()->Despawn(arrowBall->object);
  arrowBall = nullptr;
  if (currentBall) SetBallHolders();
  ShowAim();
}

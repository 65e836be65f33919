// ShootGunController.cpp: the cannon is loaded with balls, aims and shoots.
#include "level/guns/ShootGunController.h"

#include "engine/core/Text.h"
#include "engine/physics/Physics.h"
#include "engine/text/TextRenderer.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallController.h"
#include "level/balls/BallStyle.h"
#include "level/balls/ColorBalls.h"
#include "level/boosters/LevelBoosters.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/GunColors.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelInput.h"
#include "level/session/LevelView.h"
#include "level/session/RollixController.h"
#include "startup/GameManager.h"

FIELDS_OF(ShootGunController, Optional(baseGun), Optional(normal), Optional(player), Optional(bot), shootPos1, shootPos2,
          Optional(firstBallContainTransform), aimArrow, Optional(shockFx), Optional(infinityTextObject), Optional(remainBallText),
          shootBallStartDst, Optional(animator), Optional(ballChangeRenderer), rotateSpeed)
METHODS_OF(ShootGunController, EndRotateAnim)

static constexpr float ANGLE_OF_BALL = 90;  // degrees: how `content`, the part of a holder that turns, stands in the gun

// ---- Set up

void ShootGunController::OnEnable() { currentBall = nextBall = nullptr; }

void ShootGunController::OnDisable() {
  currentBall = nullptr;
  if (arrowBall) DespawnArrowBall();
}

void ShootGunController::InitEmpty() {
  CachedStrikeCount = 1;
  DespawnArrowBall();
  Tweens::Kill(object);
  canShoot = true;
  currentBall = nextBall = boosterBall = arrowBall = nullptr;
  if (shockFx) shockFx->SetActive(false);
  aimArrow->SetActive(true);
  aimArrow->ShowSprite();
  if (baseGun) {
    const bool isMatch = Session()->levelMode == LevelMode::Pvp;
    baseGun->sprite = isMatch ? player : normal;
    baseGun->SetEnabled(isMatch);
  }
  BaseGun::Init();
}

void ShootGunController::Init() {
  InitEmpty();
  currentBall = SpawnBallInGun();
  nextBall = SpawnBallInGun();
  SetBallHolders();
  ShowColors();
  const RollixController* session = Session();
  if (remainBallText) {
    remainBallText->SetActive(session->isLimitShoot);
    remainBallText->text = std::to_string(session->RemainShoot);
  }
  if (infinityTextObject) infinityTextObject->SetActive(!session->isLimitShoot);
}

void ShootGunController::SetIsBot() {
  BaseGun::SetIsBot();
  if (baseGun) baseGun->sprite = bot;
}

// ---- Seats and looks

BallController* ShootGunController::SpawnBallInGun() {
  BallController* ball = GunColors::I->SpawnStartBall(this);
  DressForMatch(ball);
  return ball;
}

// In matches the chain may be a dragon. Then the loaded balls look like its scales.
void ShootGunController::DressForMatch(BallController* ball) {
  const bool isDragonMatch = Session()->levelConfig->towerMoveType == GunType::Pvp && GameManager::I->useDragonBallInPvp;
  if (!isDragonMatch) return;
  if (auto* normal = ball->mainObject->Get<NormalBall>()) normal->SetBallDragonInGun(ball->fixedBallInfo.clearStyle);
}

void ShootGunController::SetBallHolders() {
  if (nextBall) {
    SetHolder(nextBall, shootPos2, ANGLE_OF_BALL);
    nextBall->SetActive(!IsPowerLoaded());
  }
  if (!currentBall) return;
  SetHolder(currentBall, IsPowerLoaded() ? shootPos2.Get() : FirstSeat(), ANGLE_OF_BALL);
  currentBall->SetActive(true);
  if (IsPowerLoaded()) currentBall->ball->SetFrontFrame();
}

void ShootGunController::SetHolder(BallController* ball, Object* holder, float angle) {
  constexpr int LAYER_OF_LOADED_BALLS = 6;
  Tweens::Kill(ball->object);
  ball->object->SetParent(holder, eKeep::LocalPlace);
  ball->object->SetLocalPosition({});
  ball->object->SetLocalAngle(0);
  ball->object->SetLocalScale(1.0f);
  ball->content->SetLocalAngle(angle);
  ball->SetLayer(LAYER_OF_LOADED_BALLS);
}

// The ball sits in its new seat already. It is seen to come there from its old place, in an arc around the gun's face.
void ShootGunController::ArriveFrom(Vec3 place, BallController* ball) {
  constexpr float SECONDS = 0.14f;
  const Vec2 start = ball->object->Parent()->ToLocal(place);
  const Vec2 aside = Vec2(-start.y, start.x) * 0.5f;
  const Vec2 seat;
  ball->object->SetLocalPosition(start);
  Tweens::PathLocal(ball->object, {start * 0.5f + aside, seat}, SECONDS).SetEase(eEase::InOutSine);
}

void ShootGunController::ShowColors() {
  if (currentBall && !boosterBall) aimArrow->UpdateColor(int(currentBall->fixedBallInfo.clearStyle));
  if (!ballChangeRenderer || !nextBall) return;
  const auto& sprites = RollixGlobalConfig::I->ballChangeSprites;
  const auto color = size_t(nextBall->fixedBallInfo.clearStyle);
  if (color < sprites.size()) ballChangeRenderer->sprite = sprites[color];
}

void ShootGunController::PlayGunAnim(std::string_view name, float speed) {
  if (!animator) return;
  animator->SetFloat("speed", speed);
  animator->Play(name, true);
}

void ShootGunController::PlayStartAnimation() {
  LevelEvents::OnGunAppear();
  Session()->isGunRotating = bool(animator);
  PlayGunAnim("GunCannon_Start");
}

void ShootGunController::EndRotateAnim() { Session()->isGunRotating = false; }

void ShootGunController::Update() {
  if (baseGun) baseGun->object->SetAngle(0);  // The plate doesn't turn with the gun.
  EndAimClip();
  CheckShotColor();
  RollCurrentBall();
}

void ShootGunController::RollCurrentBall() {
  constexpr int FRAMES_OF_ROTATE_SPEED = 270;  // `rotateSpeed` is meant for a ball with so many frames.
  if (!currentBall || IsPowerLoaded() || !Session()->CanShoot() || !currentBall->ball) return;
  currentBall->ball->UpdateRotate(currentBall->distance);
  const int frames = RollixGlobalConfig::I->BallSpriteCount();
  const float speed = frames > 0 ? rotateSpeed * float(frames) / FRAMES_OF_ROTATE_SPEED : rotateSpeed;
  currentBall->distance += speed * CoreGameTime::deltaTime();
}

// ---- Aiming

void ShootGunController::Aim(Vec3 position) {
  if (!canShoot) return;
  BaseGun::Aim(position);
  framesUntilAimEnds = 2;
  if (animator && animator->IsIn("Idle") && animator->HasState("Aim")) animator->Play("Aim");
}

// While the player aims, each frame calls Aim. When these calls stop, the gun looks ahead again.
void ShootGunController::EndAimClip() {
  if (framesUntilAimEnds == 0) return;
  framesUntilAimEnds--;
  if (framesUntilAimEnds == 0 && animator && animator->IsIn("Aim")) animator->Play("Idle");
}

void ShootGunController::HideAim() { aimArrow->HideSprite(); }

void ShootGunController::ShowAim() {
  // An arrow flies through everything, so a line that ends at the first ball would be wrong for it.
  const bool isArrowNext = arrowBall && !boosterBall;
  if (canShoot && !Session()->IsEnd() && !isArrowNext) aimArrow->ShowSprite();
}

// ---- Shooting

bool ShootGunController::Release(Vec3 position, bool force) {
  constexpr float SHORTEST_AIM = 0.01f;  // Nearer to the gun a place gives no direction.
  const bool hasDirection = Vec2(position - object->Position()).Length() >= SHORTEST_AIM;
  if (!canShoot || isShock || !hasDirection) return false;
  if (!force && !MayShoot()) return false;
  RollixController* session = Session();
  // The level's goal is reached already. Another shot would only put off the result, for as long as the player goes on
  // tapping.
  if (session->IsDecided()) {
    session->CheckResult(isBot);
    return false;
  }
  session->StopCrCheckResult(isBot);
  if (session->IsWin()) return false;
  PlayGunAnim("GunCannon_Shoot_01");
  shootPosition = position;
  lastShootTime = Clock::Time();
  ShootBall();
  if (!isBot) LevelInput::OnDone(RecordEventType::Shoot, position);
  return true;
}

bool ShootGunController::MayShoot() const {
  constexpr float SECONDS_BETWEEN_SHOTS = 0.21f;
  const RollixController* session = Session();
  if (!session->CanShoot() || session->IsCurvePushing()) return false;
  const int remainingShots = isBot ? session->OpponentRemainShoot : session->RemainShoot;
  if (session->isLimitShoot && remainingShots < 1) return false;
  return Clock::Time() - lastShootTime >= SECONDS_BETWEEN_SHOTS - Clock::TOLERANCE;
}

void ShootGunController::ShootBall() {
  Session()->delayCheckLose = 0.3f;
  DecreaseShootRemain();
  StrikeCount = CachedStrikeCount;
  CachedStrikeCount = 1;
  const Vec3 direction = shootPosition - object->Position();
  if (boosterBall) ShootBomb(direction);
  else if (arrowBall) return ShootArrowBall(direction);  // An arrow asks for the level's result by itself.
  else ShootCurrentNormalBall(shootPosition);
  if (ActiveInTree()) StartRoutine(CRCheckResult());
}

Routine ShootGunController::CRCheckResult() {
  constexpr float SECONDS_AFTER_SHOT = 0.75f;
  co_await Seconds(SECONDS_AFTER_SHOT);
  Session()->CheckResult(isBot);
}

// Clips move the seats. A shot always begins at the same distance from the middle of the gun, so that it flies where the
// player aims.
void ShootGunController::PutBeforeGun(BallController* ball) {
  ball->object->SetParent(nullptr);
  ball->object->SetPosition(object->Position() + Vec3(Direction(object->Angle() + 90) * shootBallStartDst));
}

void ShootGunController::ShootCurrentNormalBall(Vec3 position) {
  Session()->ShotFailed = true;  // until the shot makes a match
  const Vec3 direction = position - object->Position();
  CheckShootSound(direction);
  BallController* shot = currentBall;
  Tweens::Kill(shot->object);
  const float angle = object->Angle();
  PutBeforeGun(shot);
  shot->object->SetLocalScale(1.0f);
  shot->object->SetAngle(0);
  shot->content->SetLocalAngle(angle + ANGLE_OF_BALL);
  shot->isDestroyByBot = isBot;
  currentBall = nextBall;
  shot->Shoot(this, direction);
  LoadNext();  // After the shot has begun, so that the new ball's color isn't chosen for balls which this shot will burst.
}

void ShootGunController::LoadNext() {
  constexpr float SECONDS_TO_GROW = 0.1f;
  nextBall = SpawnBallInGun();
  SetBallHolders();
  currentBall->object->SetLocalScale(0.0f);
  Tweens::Scale(currentBall->object, 1, SECONDS_TO_GROW);
  ShowColors();
}

void ShootGunController::CheckShootSound(Vec3 direction) {
  constexpr float FAR = 100;
  const RollixController* session = Session();
  const Vec2 way = Vec2(direction).Normalized();
  const Vec2 start = Vec2(shootPos1->Position()) + way * session->ballSize;
  const CastHit hit = ShotRays::FirstHit(start, way, FAR);
  const bool willHit = hit && hit.GetObject()->physicsLayer != LAYER_OBSTACLE;  // a ball, a boss or the head of a chain
  CoreGameSound::FromAfar opponent(isBot);
  if (willHit) CoreGameSound::I->PlayRandom("shootHit");
  else CoreGameSoundExt::PlaySound("shootMiss");
}

// ---- The two balls change places

void ShootGunController::SwapBall() {
  if (IsPowerLoaded() || !currentBall || !nextBall) return;
  if (!isBot) LevelInput::OnDone(RecordEventType::Swap, {});
  CoreGameSound::FromAfar opponent(isBot);
  CoreGameSoundExt::PlaySound("swap");
  const Vec3 front = currentBall->object->Position();
  const Vec3 back = nextBall->object->Position();
  std::swap(currentBall, nextBall);
  SetBallHolders();
  ArriveFrom(back, currentBall);
  ArriveFrom(front, nextBall);
  if (!isShock) PlayGunAnim("GunCannon_Swap");
  ShowColors();
  nextBall->ball->SetFrontFrame();
}

// ---- A loaded color is no longer in the level

// As soon as no ball of a loaded color is left on the paths, that ball becomes one of another color.
void ShootGunController::CheckShotColor() {
  if (!Session()->CanShoot()) return;
  for (BallController* ball : {currentBall.Get(), nextBall.Get()}) {
    const bool isUseless = ball && ball->IsColorBall() && GunColors::I->IsGone(ball->fixedBallInfo.style, this);
    if (isUseless) Exchange(ball, GunColors::I->GetRandomStartBallStyle(this));
  }
}

// The player may be about to fire the first ball. So it bursts, and the new one grows in its place with a sound: that can't
// be missed. The second ball changes quietly.
void ShootGunController::Exchange(BallController* ball, BallStyle color) {
  constexpr float SECONDS_OF_FIRST = 0.35f, SECONDS_OF_SECOND = 0.2f, START_SCALE_OF_SECOND = 0.6f;
  const bool isSeen = ball->object->ActiveSelf();
  const bool isFirst = ball == currentBall;
  if (isSeen && isFirst) ball->ball->ShowDestroyFX();
  GiveColor(ball, color);
  if (!isFirst) ball->ball->SetFrontFrame();
  SetBallHolders();
  if (!isSeen) return;
  if (!isFirst) {
    ball->content->SetLocalScale(START_SCALE_OF_SECOND);
    Tweens::Scale(ball->content, 1, SECONDS_OF_SECOND).SetEase(eEase::OutSine);
    return;
  }
  ball->content->SetLocalScale(0.0f);
  Tweens::Scale(ball->content, 1, SECONDS_OF_FIRST).SetEase(eEase::OutBack);
  CoreGameSound::FromAfar opponent(isBot);
  CoreGameSoundExt::PlaySound("swap");
}

void ShootGunController::GiveColor(BallController* ball, BallStyle color) {
  const bool wasHidden = !ball->object->ActiveSelf();
  FixedBallInfo info = ball->fixedBallInfo;
  info.style = info.clearStyle = color;
  ball->SetData(nullptr, info);
  DressForMatch(ball);
  ball->object->physicsLayer = LAYER_SHOOTING_BALL;
  if (wasHidden) ball->SetActive(false);
  ShowColors();
}

// ---- The gun is stunned

Routine ShootGunController::CRShocking() {
  constexpr float SECONDS_OF_STUN = 3;
  if (animator) animator->Play("Stun", true);
  if (shockFx) shockFx->SetActive(true);
  aimArrow->SetActive(false);
  isShock = true;
  co_await LevelSeconds(SECONDS_OF_STUN);
  isShock = false;
  if (shockFx) shockFx->SetActive(false);
  aimArrow->SetActive(true);
  if (animator) animator->Play("Idle", true);
}

// GoldMiningGunController.cpp: the miner throws the hook, and what happens where it hits.
#include "level/guns/GoldMiningGunController.h"

#include "engine/animation/Skeleton.h"
#include "engine/physics/Physics.h"
#include "engine/render/LineRenderer.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"

FIELDS_OF(GoldMiningGunController, min, max, speedForward, speedNormalBack, speedLightBack, elasticTime, elasticDistance,
          elasticEase, line, head, goldMiner, hock, frameHooked, Optional(bounceFx), Optional(wishFx))

// ---- Rope and hook

void GoldMiningGunController::Awake() {
  currentLength = min;
  UpdateLength();
}

void GoldMiningGunController::UpdateLength() {
  head->SetLocalPosition({0, currentLength, 0});
  line->points = {{}, head->LocalPosition()};
}

void GoldMiningGunController::Rest() {
  isShooting = isLocked = hasShownWish = false;
  goldMiner->Play("Idle", true);
  hock->Play("Idle", true);
}

void GoldMiningGunController::Init() {
  BaseGun::Init();
  currentLength = min;
  currentBall = nullptr;
  UpdateLength();
  Rest();
}

// ---- Throwing

void GoldMiningGunController::Aim(Vec3 position) {
  if (!isShooting) BaseGun::Aim(position);
}

bool GoldMiningGunController::Release(Vec3 position, bool force) {
  RollixController* session = Session();
  if (!force) {
    // Unlike the cannon, the miner may throw once more when no shots are left.
    const int remainingShots = isBot ? session->OpponentRemainShoot : session->RemainShoot;
    const bool hasNoShots = session->isLimitShoot && remainingShots < 0;
    if (!session->CanShoot() || session->IsCurvePushing() || hasNoShots) return false;
  }
  if (isLocked) return false;
  if (!isBot) LevelInput::OnDone(RecordEventType::Shoot, position);
  BaseGun::Release(position, force);
  currentLength = min;
  UpdateLength();
  StartRoutine(CRShoot());
  session->CheckResult(isBot);
  return true;
}

void GoldMiningGunController::PlayWinAnimation() { goldMiner->Play("Rotate", true); }

void GoldMiningGunController::Cancel() { TurnBack(speedLightBack); }

void GoldMiningGunController::TurnBack(float speed) {
  isMoveTo = false;
  currentBackSpeed = speed;
}

Routine GoldMiningGunController::CRShoot() {
  isLocked = isShooting = isMoveTo = true;
  isHome = false;
  goldMiner->Play("Rotate", true);
  hock->Play("Attack", true);
  CoreGameSoundExt::PlaySound("shootMiss");
  while (!isHome) {
    if (!RollixController::IsCovered()) {
      if (isMoveTo) MoveOut();
      else MoveBack();
    }
    co_await NextFrame();
  }
  // The rope becomes a little shorter still, and then has its usual length again.
  co_await Tweens::Field<&GoldMiningGunController::currentLength>(this, currentLength - elasticDistance, elasticTime)
      .SetLoops(2, eLoopType::Yoyo)
      .SetEase(elasticEase)
      .OnUpdate(Do(this, [this] { UpdateLength(); }));
  currentLength = min;
  UpdateLength();
  Rest();
}

void GoldMiningGunController::MoveOut() {
  currentLength = std::min(currentLength + CoreGameTime::deltaTime() * speedForward, max);
  UpdateLength();
  if (currentLength >= max) Cancel();
  CheckHitBall();
}

void GoldMiningGunController::MoveBack() {
  constexpr float SPEED_FACTOR = 1.8f;  // for all speeds on the way back
  currentLength = std::max(currentLength - CoreGameTime::deltaTime() * currentBackSpeed * SPEED_FACTOR, min);
  isHome = currentLength <= min;
  if (isHome) DeliverBall();
  UpdateLength();
}

void GoldMiningGunController::DeliverBall() {
  BallController* ball = currentBall;
  currentBall = nullptr;
  if (!ball) return;
  const Vec3 place = ball->object->Position();
  ball->DestroyHolder(true);
  CoreGameSoundExt::PlaySound("PickCoin");
  Session()->Collect(BallStyle::Coin, BallStyle::Orange, place, false);
}

// ---- What the hook meets

// Whatever is at the hook turns it back.
void GoldMiningGunController::CheckHitBall() {
  constexpr float RADIUS = 0.2f;
  const std::vector<CastHit> hits = Physics::CircleCastAll(head->Position(), RADIUS, {}, 0, Session()->ballAndObstacleMask);
  const auto hit = std::ranges::find_if(hits, [](const CastHit& each) { return ShotRays::CanBeHit(each.GetObject()); });
  if (hit == hits.end()) return;
  if (auto* dragon = hit->GetObject()->GetInParents<DragonHead>()) {
    dragon->pathController->SetStun();
    return TurnBack(speedNormalBack);
  }
  auto* ball = hit->Get<BallController>();
  const bool isCoin = ball && ball->fixedBallInfo.style == BallStyle::Coin;
  if (isCoin) Grab(ball);
  else Bounce(ball);
}

// The hook comes back slowly. A power ball that it has hit goes off.
void GoldMiningGunController::Bounce(BallController* ball) {
  constexpr float SPEED_FACTOR = 0.4f;
  hock->Play("Hit");
  if (bounceFx) GamePoolManager::SpawnFx(bounceFx, head->Position());
  if (!hasShownWish) ShowWish();
  if (ball && ball->ball->isPower) {
    PathController* path = ball->PathController;
    const int index = ball->IndexOnPath;
    ball->DestroyBall({.by = BallStyle::Bomb, .isBot = isBot});
    path->CloseUp(isBot, index);
  }
  CoreGameSoundExt::PlaySound("Error");
  TurnBack(speedNormalBack * SPEED_FACTOR);
}

// The miner wanted a coin: his face and a thought bubble show it.
void GoldMiningGunController::ShowWish() {
  hasShownWish = true;
  goldMiner->Play("Miss");
  if (!wishFx) return;
  Object* wish = GamePoolManager::SpawnFx(wishFx, object->Position());
  const bool isNearRightEdge = object->Position().x > 0.5f;  // There the bubble opens to the left.
  wish->SetLocalScale({isNearRightEdge ? -1.0f : 1.0f, 1, 1});
}

void GoldMiningGunController::Grab(BallController* ball) {
  constexpr int LAYER_ON_HOOK = 120;  // between the rope and the claws
  CoreGameSoundExt::PlaySoundOne("CommonGetCoin");
  hock->Play("Idle");  // The claws close.
  currentBall = ball;
  PathController* path = ball->PathController;
  const int index = ball->IndexOnPath;
  path->RemoveBall(ball);
  ball->PathController = nullptr;
  ball->object->SetParent(head);
  ball->object->physicsLayer = LAYER_SHOOTING_BALL;
  ball->object->SetLocalPosition({});
  ball->SetLayer(LAYER_ON_HOOK);
  ball->ball->isRotate = false;
  ball->ball->SetFrame(frameHooked);
  path->CloseUp(isBot, index);  // DeliverBall counts the coin, and the level's result follows from that.
  TurnBack(speedNormalBack);
}

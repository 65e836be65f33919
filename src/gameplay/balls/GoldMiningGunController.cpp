/*
 * Throws a hook on a rope and pulls it back, with currentLength as the one value that places both
 * the hook and the line. Release checks whether a throw is allowed and starts CRShoot, which
 * lengthens the rope frame by frame until something is met or max is reached, and then shortens it
 * to min. A coin taken by Grab hangs on the head meanwhile, and DeliverBall counts it at home.
 * isLocked bars another throw until Rest runs at the end.
 */
#include "gameplay/balls/GoldMiningGunController.h"

#include "engine/animation/Skeleton.h"
#include "engine/animation/Tween.h"
#include "engine/physics/Physics.h"
#include "engine/render/LineRenderer.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelInput.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(GoldMiningGunController, min, max, speedForward, speedNormalBack, speedLightBack, elasticTime, elasticDistance,
          elasticEase, line, head, goldMiner, hock, frameHooked, Optional(bounceFx), Optional(wishFx))

static constexpr int ON_HOOK = 120;  // between the rope and the claws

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
  isShooting = isLocked = isWishing = false;
  goldMiner->Play("Idle", true);
  hock->Play("Idle", true);
}

void GoldMiningGunController::Init() {
  BaseGun::Init();
  currentLength = min;
  currentBall = nullptr;
  UpdateLength();
  step = 0;
  Rest();
}

// ---- Throwing

void GoldMiningGunController::Aim(Vec3 position) {
  if (!isShooting) BaseGun::Aim(position);
}

void GoldMiningGunController::Release(Vec3 position, bool force) {
  RollixController* session = Session();
  // A forced throw skips these checks, but not the lock below. With limited shots, a count of 0
  // still passes and only one below 0 refuses.
  if (!force) {
    int left = isBot ? session->OpponentRemainShoot : session->RemainShoot;
    if (!session->CanShoot() || session->IsCurvePushing() || (session->isLimitShoot && left < 0)) return;
  }
  if (isLocked) return;
  if (!isBot) LevelInput::OnDone(RecordEventType::Shoot, position);
  BaseGun::Release(position, force);
  currentLength = min;
  UpdateLength();
  StartRoutine(CRShoot());
  session->CheckResult(isBot);
}

void GoldMiningGunController::PlayWinAnimation() { goldMiner->Play("Rotate", true); }

// CRShoot reads isMoveTo anew in each round, so a throw under way turns back without being
// restarted.
void GoldMiningGunController::Cancel() {
  isMoveTo = false;
  currentBackSpeed = speedLightBack;
}

Routine GoldMiningGunController::CRShoot() {
  constexpr float BACK = 1.8f;
  isLocked = isShooting = isMoveTo = true;
  goldMiner->Play("Rotate", true);
  hock->Play("Attack", true);
  CoreGameSoundExt::PlaySound("shootMiss");
  // The wait stands in the loop's step, so `continue` also waits a frame while the game is
  // covered, instead of spinning.
  for (step = 0; step < 2; co_await NextFrame()) {
    if (RollixController::IsCovered()) continue;
    float time = CoreGameTime::deltaTime();
    if (isMoveTo) {
      currentLength += time * speedForward;
      if (currentLength >= max) {
        currentLength = max;
        // The hit check still follows in this round, so a coin at the rope's very end can be
        // caught.
        step++;
        Cancel();
      }
      UpdateLength();
      // A bounce returns false because it has already set its own slower speed, which
      // speedNormalBack would overwrite here.
      if (CheckHitBall()) {
        isMoveTo = false;
        currentBackSpeed = speedNormalBack;
      }
    } else {
      // With the default speed of 5 a catch comes home at 5 * 1.8 = 9 units a second, and after a
      // bounce at 5 * 0.4 * 1.8 = 3.6.
      currentLength -= time * currentBackSpeed * BACK;
      if (currentLength <= min) {
        currentLength = min;
        // Set outright, not counted up: a hook that turned before max arrives with step still at
        // 0.
        step = 2;
        DeliverBall();
      }
    }
    UpdateLength();
  }
  // Two loops of a yoyo go in and out again: with the defaults from 0.6 to 0.1 and back, 0.1
  // seconds each way.
  co_await Tweens::Field<&GoldMiningGunController::currentLength>(this, currentLength - elasticDistance, elasticTime)
      .SetLoops(2, eLoopType::Yoyo)
      .SetEase(elasticEase)
      .OnUpdate(Do(this, [this] { UpdateLength(); }));
  currentLength = min;
  UpdateLength();
  Rest();
}

void GoldMiningGunController::DeliverBall() {
  BallController* ball = currentBall;
  currentBall = nullptr;
  if (!ball || ball->fixedBallInfo.style != BallStyle::Coin) return;
  // The place is read before the ball is destroyed, since Collect needs it afterwards.
  Vec3 place = ball->object->Position();
  ball->DestroyHolder(true);
  CoreGameSoundExt::PlaySound("PickCoin");
  Session()->Collect(BallStyle::Coin, BallStyle::Orange, place, false);
}

// ---- What the hook meets

// Did it catch something?
bool GoldMiningGunController::CheckHitBall() {
  constexpr float RADIUS = 0.2f;
  // The cast has no length, so it only asks what the circle touches where the hook is now.
  std::vector<CastHit> hits = Physics::CircleCastAll(head->Position(), RADIUS, {}, 0, Session()->ballAndObstacleMask);
  auto hit = std::ranges::find_if(hits, [](const CastHit& each) { return RollixController::CanBeHit(each.GetObject()); });
  if (hit == hits.end()) return false;
  if (auto* dragon = hit->GetObject()->GetInParents<DragonHead>()) {
    dragon->pathController->SetStun();
    return true;
  }
  auto* ball = hit->Get<BallController>();
  if (!ball || ball->fixedBallInfo.style != BallStyle::Coin) {
    Bounce(ball);
    return false;
  }
  Grab(ball);
  return true;
}

void GoldMiningGunController::Bounce(BallController* ball) {
  hock->Play("Hit");
  if (bounceFx) GamePoolManager::SpawnFx(bounceFx, head->Position());
  if (!isWishing) ShowWish();
  if (ball && ball->ball->isPower) {
    // Path and index are taken before the ball is destroyed, because CloseUp needs to know where
    // the gap is.
    PathController* path = ball->PathController;
    int index = ball->IndexOnPath;
    ball->DestroyBall({.by = BallStyle::Bomb, .isBot = isBot});
    path->CloseUp(isBot, index);
  }
  CoreGameSoundExt::PlaySound("Error");
  isMoveTo = false;
  currentBackSpeed = speedNormalBack * 0.4f;
}

// He wanted a coin: one sees it in his face and in his thoughts, which keep away from the nearer edge of the screen.
void GoldMiningGunController::ShowWish() {
  isWishing = true;
  goldMiner->Play("Miss");
  if (!wishFx) return;
  Object* wish = GamePoolManager::SpawnFx(wishFx, object->Position());
  wish->SetLocalScale({object->Position().x > 0.5f ? -1.0f : 1.0f, 1, 1});
}

void GoldMiningGunController::Grab(BallController* ball) {
  CoreGameSoundExt::PlaySoundOne("CommonGetCoin");
  hock->Play("Idle");  // it closes
  currentBall = ball;
  PathController* path = ball->PathController;
  int index = ball->IndexOnPath;
  // The ball leaves its chain before it is hung on the hook; the saved path and index then serve
  // to close the gap it has left.
  path->RemoveBall(ball);
  ball->PathController = nullptr;
  ball->object->SetParent(head);
  ball->object->physicsLayer = LAYER_SHOOTING_BALL;
  ball->object->SetLocalPosition({});
  ball->SetLayer(ON_HOOK);
  ball->ball->isRotate = false;
  ball->ball->SetFrame(frameHooked);
  path->CloseUp(isBot, index);  // the verdict comes when the coin is home
}

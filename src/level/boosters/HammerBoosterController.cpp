// HammerBoosterController.cpp: the hammer flies out, strikes, and flies back.
#include "level/boosters/HammerBoosterController.h"

#include "engine/animation/Skeleton.h"
#include "engine/physics/Physics.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/boosters/BoosterLayer.h"
#include "level/bosses/BaseBoss.h"
#include "level/bosses/BossFight.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/effects/CameraShake.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/BaseGun.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelView.h"
#include "level/session/RollixController.h"
#include "player/levels/PaidHelp.h"

FIELDS_OF(HammerBoosterController, moveStartDuration, moveEndDuration, radius, Optional(fx), figure, checkLayer)

static bool CanBeSmashed(const BallController* ball) {
  return ball && ball->PathController && ball->IndexOnPath >= 0 && ball->fixedBallInfo.style != BallStyle::Stone;
}

bool HammerBoosterController::IsShowing(bool isBot) {
  return BoosterAtWork::Is(BoosterType::Hammer, eBoosterStep::Working, isBot) ||
         BoosterAtWork::Is(BoosterType::Hammer, eBoosterStep::Leaving, isBot);
}

void HammerBoosterController::Init(Vec3 targetPoint, bool byBot) {
  isBot = byBot;
  step = BoosterAtWork(BoosterType::Hammer, eBoosterStep::Working, isBot);
  if (auto* layer = Get<BoosterLayer>()) layer->isBot = isBot;
  if (Session()->levelConfig->towerMoveType != GunType::Pvp) boosters = LevelStop(eStop::Boosters);
  CoreGameSound::FromAfar(isBot)->PlaySound("Target_woosh");
  constexpr float SUM_OF_HEIGHTS = 3;  // The computer's hammer comes from above, as far as the player's comes from below.
  Vec3 start = LevelView::Now().BoosterPosition(BoosterType::Hammer);
  if (isBot) start.y = SUM_OF_HEIGHTS - start.y;
  const Vec3 target = ChooseTarget(targetPoint);
  const bool isTargetOnRight = target.x > 0;  // Its handle points to the middle of the screen.
  figure->object->SetLocalScale({isTargetOnRight ? -1.0f : 1.0f, isBot ? -1.0f : 1.0f, 1});
  object->SetPosition(start);
  figure->Play("normal");
  Tweens::Move(object, target, moveStartDuration).SetEase(eEase::InOutQuad);
  StartRoutine(CRActive(start));
}

// The hammer comes down on the middle of what the player has pointed at. A protected boss has no collider, so it is looked
// for first.
Vec3 HammerBoosterController::ChooseTarget(Vec3 targetPoint) {
  boss = BossFight::ProtectedAt(targetPoint);
  const Collider* target = boss ? boss->box.Get() : FindTarget(targetPoint);
  if (!target) return {targetPoint.x, targetPoint.y, 0};
  boss = target->GetInParents<BaseBoss>();
  const Vec3 middle = target->object->Position();
  return {middle.x, middle.y, 0};
}

void HammerBoosterController::OnDisable() {
  step = {};
  boosters = {};
  Tweens::Kill(object);
}

Routine HammerBoosterController::CRActive(Vec3 start) {
  constexpr float SECONDS_OF_REST = 0.3f, SECONDS_TO_LEAVE = 1;
  RollixController* session = Session();
  LevelEvents::OnProcessBooster(BoosterType::Hammer, isBot);
  {
    // The player has paid for the blow, so the level isn't lost before it. Nor can the player shoot until then.
    const SpecialAction verdictWaits = SpecialAction::Begin();
    LevelStop shots;
    if (boosters) shots = LevelStop(eStop::Shots);
    object->SetLocalScale(0.0f);
    Tweens::Scale(object, 1, moveStartDuration);
    co_await Seconds(moveStartDuration);
    while (boss && boss->MakeWeaponWait(*object)) co_await NextFrame();
    figure->Play("animation");
    CoreGameSound::FromAfar(isBot)->PlaySound("PropHammer");
    constexpr float SECONDS_OF_SWING = 0.2f;
    co_await Seconds(SECONDS_OF_SWING);
  }
  Collider* target = FindTarget(object->Position());
  if (target) Strike(*target);
  else if (!isBot) PaidHelp::I->GiveBackUnused(BoosterType::Hammer);
  step = BoosterAtWork(BoosterType::Hammer, eBoosterStep::Leaving, isBot);  // The player may shoot while the hammer leaves.
  if (fx) GamePoolManager::SpawnFx(fx, object->Position());
  CameraShake::I->TriggerShake();
  co_await Seconds(SECONDS_OF_REST);
  boosters = {};
  figure->Play("normal");
  Tweens::Scale(object, 0, moveEndDuration);
  Tweens::Move(object, start, moveEndDuration).SetEase(eEase::InQuad);
  co_await Seconds(SECONDS_TO_LEAVE);
  session->CheckResult(isBot);
  GamePoolManager::FxPool()->Despawn(object);
}

// The nearest thing that the hammer can strike.
Collider* HammerBoosterController::FindTarget(Vec3 point) const {
  for (Collider* each : Physics::OverlapCircle(point, radius, checkLayer)) {
    const bool isBossOrHead = each->GetInParents<BaseBoss>() || each->GetInParents<DragonHead>();
    if (isBossOrHead || CanBeSmashed(each->Get<BallController>())) return each;
  }
  return nullptr;
}

void HammerBoosterController::Strike(Collider& target) {
  if (!isBot) {
    PaidHelp::I->UseByStrike(BoosterType::Hammer);
    OnHit();
  }
  LevelEvents::OnBoosterActiveCompleted(isBot, BoosterType::Hammer, object->Position());
  if (auto* struckBoss = target.GetInParents<BaseBoss>()) return struckBoss->OnHit();
  if (auto* head = target.GetInParents<DragonHead>()) return head->pathController->SetStun();
  auto* ball = target.Get<BallController>();
  PathController* path = ball->PathController;
  const int index = ball->IndexOnPath;
  ball->DestroyBall({.by = BallStyle::Bomb, .isHit = true, .isBot = isBot});
  path->CloseUp(isBot, index);  // CRActive asks for the verdict on the level when the hammer has left.
}

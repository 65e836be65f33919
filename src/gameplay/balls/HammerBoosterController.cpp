/*
 * Carries one hammer blow to its target and back. Init fixes the landing point and starts the
 * flight together with CRActive, which announces the booster, waits out the fall and a boss who
 * still lures the hammer, and then calls Strike. Strike searches again where the hammer stands by
 * then. BoosterAtWork tells others the step, from working to leaving at the blow, and OnDisable
 * clears it along with the booster stop and the tweens.
 */
#include "gameplay/balls/HammerBoosterController.h"

#include "engine/animation/Skeleton.h"
#include "engine/animation/Tween.h"
#include "engine/physics/Physics.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/BoosterLayer.h"
#include "gameplay/balls/CameraShake.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelView.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(HammerBoosterController, moveStartDuration, moveEndDuration, radius, Optional(fx), figure, checkLayer)

namespace {
bool CanBeSmashed(const BallController* ball) {
  // Strike relies on this: a ball that passes has a chain and an index, and both are needed to
  // close the gap.
  return ball && ball->PathController && ball->IndexOnPath >= 0 && ball->fixedBallInfo.style != BallStyle::Stone;
}
}  // namespace

bool HammerBoosterController::IsShowing(bool isBot) {
  return BoosterAtWork::Is(BoosterType::Hammer, eBoosterStep::Working, isBot) ||
         BoosterAtWork::Is(BoosterType::Hammer, eBoosterStep::Leaving, isBot);
}

void HammerBoosterController::Init(Vec3 targetPoint, bool byBot) {
  isBot = byBot;
  step = BoosterAtWork(BoosterType::Hammer, eBoosterStep::Working, isBot);
  if (auto* layer = Get<BoosterLayer>()) layer->isBot = isBot;
  // In a match no stop is taken, and CRActive then leaves shots free as well.
  if (Session()->levelConfig->towerMoveType != GunType::Pvp) boosters = LevelStop(eStop::Boosters);
  CoreGameSound::FromAfar(isBot)->PlaySound("Target_woosh");
  Vec3 start = LevelView::Now().BoosterPosition(BoosterType::Hammer);
  // Mirrors the height about 1.5: a start at -4 becomes 7.
  if (isBot) start.y = 3 - start.y;
  // It comes down on the thing itself, its handle towards the middle of the screen.
  boss = BaseBoss::BlinkingAt(targetPoint);
  // A blinking boss goes before anything else near the point. If nothing is found, the hammer
  // comes down on the point itself.
  if (Collider* target = boss ? boss->box.Get() : FindTarget(targetPoint)) {
    targetPoint = target->object->Position();
    // A boss found by the search is kept too, so CRActive waits for him in the same way.
    boss = target->GetInParents<BaseBoss>();
  }
  targetPoint.z = 0;
  figure->object->SetLocalScale({targetPoint.x > 0 ? -1.0f : 1.0f, isBot ? -1.0f : 1.0f, 1});
  object->SetPosition(start);
  figure->Play("normal");
  Tweens::Move(object, targetPoint, moveStartDuration).SetEase(eEase::InOutQuad);
  StartRoutine(CRActive(start));
}

void HammerBoosterController::OnDisable() {
  step = {};
  boosters = {};
  Tweens::Kill(object);
}

Routine HammerBoosterController::CRActive(Vec3 pos) {
  constexpr float SWING = 0.2f, REST = 0.3f;
  RollixController* session = Session();
  LevelEvents::OnProcessBooster(BoosterType::Hammer, isBot);
  {
    SpecialAction falling = SpecialAction::Begin();  // it is paid for: time that runs out meanwhile waits for its blow
    // Like `falling`, this ends with the block, just before Strike.
    LevelStop shots;
    if (boosters) shots = LevelStop(eStop::Shots);
    object->SetLocalScale(0.0f);
    Tweens::Scale(object, 1, moveStartDuration);
    co_await Seconds(moveStartDuration);
    // Raised over a boss until he can be hit, wherever he turns up meanwhile.
    while (boss && boss->Lures(*object)) co_await NextFrame();
    figure->Play("animation");
    CoreGameSound::FromAfar(isBot)->PlaySound("PropHammer");
    co_await Seconds(SWING);
  }
  Strike();
  step = BoosterAtWork(BoosterType::Hammer, eBoosterStep::Leaving, isBot);  // the gap that it has made wants a shot at once
  LevelEvents::OnBoosterActiveCompleted(isBot, BoosterType::Hammer, object->Position());
  if (fx) GamePoolManager::SpawnFx(fx, object->Position());
  CameraShake::I->TriggerShake();
  co_await Seconds(REST);
  // The booster stop outlasts the blow by REST, 0.3 seconds.
  boosters = {};
  figure->Play("normal");
  Tweens::Scale(object, 0, moveEndDuration);
  Tweens::Move(object, pos, moveEndDuration).SetEase(eEase::InQuad);
  // Long enough for the default way back of 0.5 seconds; a moveEndDuration above 1 would be cut
  // short by the Despawn.
  co_await Seconds(1);
  session->CheckResult(isBot);
  GamePoolManager::FxPool()->Despawn(object);
}

// The nearest thing that a hammer can hit.
Collider* HammerBoosterController::FindTarget(Vec3 point) const {
  // The first fitting hit is returned, so the order that OverlapCircle gives decides between
  // several.
  for (Collider* each : Physics::OverlapCircle(point, radius, checkLayer))
    if (each->GetInParents<BaseBoss>() || each->GetInParents<DragonHead>() || CanBeSmashed(each->Get<BallController>()))
      return each;
  return nullptr;
}

void HammerBoosterController::Strike() {
  // Chains move during the fall, so this can be another thing than the one Init aimed at, or
  // nothing.
  Collider* target = FindTarget(object->Position());
  if (!target) return;
  if (!isBot) OnHit();
  if (auto* boss = target->GetInParents<BaseBoss>()) return boss->OnHit();
  if (auto* head = target->GetInParents<DragonHead>()) return head->pathController->SetStun();
  // Neither boss nor head, so FindTarget has let it through as a ball that can be smashed: ball
  // and path aren't null.
  auto* ball = target->Get<BallController>();
  PathController* path = ball->PathController;
  int index = ball->IndexOnPath;
  ball->DestroyBall({.by = BallStyle::Bomb, .isHit = true, .isBot = isBot});
  path->CloseUp(isBot, index);  // the verdict waits until it is put away
}

#include "gameplay/balls/DrillObject.h"

#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(DrillObject, drill, Optional(picture), Optional(line), Optional(trailFx), Optional(destroyFx), Optional(movePoints))

void DrillObject::OnEnable() { RollixController::OnProcessBooster.Add(this, &DrillObject::OnProcessBooster); }

void DrillObject::OnDisable() {
  RollixController::OnProcessBooster.Remove(this, &DrillObject::OnProcessBooster);
  fuse = {};
}

void DrillObject::OnProcessBooster(BoosterType, bool isBot) {
  if (fuse || movePoints.empty()) return;
  fuse = LevelStop(eStop::Fuse);
  StartRoutine(CRRun(isBot));
}

Routine DrillObject::CRRun(bool isBot) {
  constexpr float SPEED = 10;
  if (trailFx) trailFx->Play();
  if (line) line->SetActive(false);
  Vec2 before = drill->object->Position();
  Tween run = drill->Run(movePoints, SPEED, false);
  while (run.Running()) {
    co_await NextFrame();
    Vec2 now = drill->object->Position();
    if ((now - before).Length() > 0) drill->object->SetAngle(AngleOf(before - now));
    before = now;
  }
  if (destroyFx) destroyFx->SetActive(true);
  if (picture) picture->SetActive(false);
  if (trailFx) trailFx->Stop();
  co_await RealSeconds(0.5);
  RollixController::I->CheckResult(isBot);
  GamePoolManager::OtherPool()->Despawn(object);
}

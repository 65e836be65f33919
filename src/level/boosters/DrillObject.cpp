// DrillObject.cpp: the drill waits at the start of its line, and runs along it when a booster is used.
#include "level/boosters/DrillObject.h"

#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

FIELDS_OF(DrillObject, drill, Optional(picture), Optional(line), Optional(trailFx), Optional(destroyFx), Optional(movePoints))

// A pooled drill still looks as its last run has left it.
void DrillObject::OnEnable() {
  Listen(LevelEvents::OnProcessBooster, &DrillObject::OnProcessBooster);
  if (picture) picture->SetActive(true);
  if (destroyFx) destroyFx->SetActive(false);
  if (movePoints.size() < 2) return;
  drill->object->SetLocalPosition(movePoints[0]);
  Face(movePoints[1] - movePoints[0]);
  if (!line) return;
  line->SetActive(true);
  line->points.assign(movePoints.begin(), movePoints.end());
}

void DrillObject::OnDisable() { fuse = {}; }

// The drill points to the left in its picture.
void DrillObject::Face(Vec2 direction) { drill->object->SetLocalAngle(AngleOf(-direction)); }

void DrillObject::OnProcessBooster(BoosterType booster, bool isBot) {
  const bool isRunning = bool(fuse);
  if (isRunning || movePoints.empty()) return;
  drill->setOffBy = isBot ? BoosterType::None : booster;
  fuse = LevelStop(eStop::Fuse);
  StartRoutine(CRRun(isBot));
}

Routine DrillObject::CRRun(bool isBot) {
  constexpr float SPEED = 10;  // units a second
  constexpr double SECONDS_UNTIL_VERDICT = 0.5;
  if (trailFx) trailFx->Play();
  if (line) line->SetActive(false);
  std::vector<Vec3> pointsInWorld;
  for (Vec3 point : movePoints) pointsInWorld.push_back(Vec3(object->ToWorld(point)));
  Vec2 lastPlace = drill->object->Position();
  const Tween run = drill->Run(std::move(pointsInWorld), SPEED, /*isBot*/ false);
  while (run.Running()) {
    co_await NextFrame();
    const Vec2 place = drill->object->Position();
    const bool hasMoved = (place - lastPlace).Length() > 0;
    if (hasMoved) drill->object->SetAngle(AngleOf(lastPlace - place));
    lastPlace = place;
  }
  if (destroyFx) destroyFx->SetActive(true);
  if (picture) picture->SetActive(false);
  if (trailFx) trailFx->Stop();
  co_await RealSeconds(SECONDS_UNTIL_VERDICT);
  RollixController::I->CheckResult(isBot);
  GamePoolManager::OtherPool()->Despawn(object);
}

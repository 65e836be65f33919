/*
 * Sends a drill along a fixed list of points once a booster is used. Enabling puts it on the first
 * point and lets the line show the way; the booster event starts CRRun, which turns the drill
 * along its path, then asks for the verdict and gives the object back to its pool.
 */
#include "gameplay/balls/DrillObject.h"

#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(DrillObject, drill, Optional(picture), Optional(line), Optional(trailFx), Optional(destroyFx), Optional(movePoints))

// It may come from the pool, where its last run has left it.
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

// Its picture looks to the left.
void DrillObject::Face(Vec2 way) { drill->object->SetLocalAngle(AngleOf(-way)); }

void DrillObject::OnProcessBooster(BoosterType, bool isBot) {
  // A held fuse means that the drill already runs, so a second booster can't start it again.
  if (fuse || movePoints.empty()) return;
  fuse = LevelStop(eStop::Fuse);
  StartRoutine(CRRun(isBot));
}

Routine DrillObject::CRRun(bool isBot) {
  constexpr float SPEED = 10;
  if (trailFx) trailFx->Play();
  if (line) line->SetActive(false);
  Vec2 before = drill->object->Position();
  std::vector<Vec3> way;
  for (Vec3 point : movePoints) way.push_back(Vec3(object->ToWorld(point)));
  Tween run = drill->Run(std::move(way), SPEED, false);
  while (run.Running()) {
    co_await NextFrame();
    Vec2 now = drill->object->Position();
    // A frame without movement has no direction, so the last angle stays. A step to the right, (1,
    // 0), gives AngleOf (-1, 0), since the picture looks left.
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

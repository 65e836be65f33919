/*
 * Moves the session's gun from holder to holder and draws a rail between the first two. StartGun
 * lays the rail, then starts a routine that waits for play and moves the gun frame by frame,
 * noting its recent places in the trail. Both the preload and the end of a level stop that routine
 * and empty the trail.
 */
#include "gameplay/balls/SlideGunController.h"

#include "engine/render/SpriteRenderer.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(SlideGunController, speed, slideLine)

void SlideGunController::Awake() {
  line = Instantiate(slideLine.Get(), object)->Get<SpriteRenderer>();
  line->SetActive(false);
  LevelEvents::OnLevelPreLoad.Add(this, &SlideGunController::Stop);
  LevelEvents::OnEndLevel.Add(this, &SlideGunController::Stop);
}

void SlideGunController::Stop() {
  crMoveGun.Stop();
  trail.clear();
}

void SlideGunController::GetGunHolders() {
  constexpr float WIDTH = 0.175f;
  bool slides = Session()->levelConfig->towerMoveType == GunType::Slide;
  line->SetActive(slides);
  gunHolders.clear();
  if (!slides) return;
  gunHolders = Session()->gunHolders;
  for (const Ref<Object>& holder : gunHolders) holder->SetActive(false);
  if (gunHolders.size() < 2) return line->SetActive(false);
  Vec3 from = gunHolders[0]->Position(), to = gunHolders[1]->Position();
  line->size = {WIDTH, (to - from).Length()};
  line->object->SetPosition((from + to) * 0.5f);
  line->object->SetAngle(GetLineRotation(to, from));
}

// The rail's length lies along its local y, hence the quarter turn: from (0, 0) to (4, 0) the way
// points at 0 degrees and the rail gets 90.
float SlideGunController::GetLineRotation(Vec3 posA, Vec3 posB) {
  Vec2 way = posA - posB;
  return (way.Length() < 1e-5f ? 0 : AngleOf(way)) + 90;
}

void SlideGunController::StartGun() {
  // Runs for other gun types too, because it also hides the rail and drops the holders of an
  // earlier level.
  GetGunHolders();
  if (Session()->levelConfig->towerMoveType != GunType::Slide) return;
  crMoveGun.Stop();
  crMoveGun = StartRoutine(CRMoveGun());
}

Routine SlideGunController::CRMoveGun() {
  constexpr float NEAR = 0.05f, REACTION = 0.4f;
  constexpr int STEPS = 4;
  float sinceStep = 0;
  Ref<BaseGun> gun = Session()->BaseGun;
  size_t target = 0;
  co_await Until([] { return Session()->IsPlaying() && !Session()->IsCurvePushing(); });
  for (; gun && gunHolders.size() >= 2; co_await NextFrame()) {
    if (Session()->IsStopped() || Session()->IsEnd()) continue;  // it takes its bow where it stands
    Vec2 way = gunHolders[target]->Position() - gun->object->Position();
    if (way.Length() < NEAR) {
      target = (target + 1) % gunHolders.size();
      continue;
    }
    // One place per 0.1 seconds of gliding (0.4 / 4), at most four, the oldest dropped first.
    if ((sinceStep += CoreGameTime::deltaTime()) >= REACTION / STEPS) {
      sinceStep = 0;
      if (trail.size() >= STEPS) trail.erase(trail.begin());
      trail.push_back(gun->object->Position());
    }
    // The step is cut to the way that is left, so a long frame can't carry the gun past its
    // holder.
    gun->object->SetPosition(gun->object->Position() +
                             Vec3(way.Normalized() * std::min(way.Length(), speed * CoreGameTime::deltaTime())));
    gun->KeepAim();
  }
}

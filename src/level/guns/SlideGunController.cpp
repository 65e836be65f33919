// SlideGunController.cpp: the gun glides along its rail.
#include "level/guns/SlideGunController.h"

#include "engine/render/SpriteRenderer.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Moves the gun from holder to holder in an endless round, and lays a rail between the first two.
// Starting the gun hides the holders, which still serve as the places to go to, and begins a
// routine that takes one step a frame. Each step also notes where the gun was, for the trail.
// Clearing the level stops the routine and empties the trail, until the gun is started again.
FIELDS_OF(SlideGunController, speed, slideLine)

void SlideGunController::Awake() {
  line = Instantiate(slideLine.Get(), object)->Get<SpriteRenderer>();
  line->SetActive(false);
  LevelEvents::OnClearLevel.Add(this, &SlideGunController::Stop);  // A lost level may go on, and the gun with it.
}

void SlideGunController::Stop() {
  crMoveGun.Stop();
  trail.clear();
  secondsSinceNote = 0;
}

void SlideGunController::GetGunHolders() {
  constexpr float WIDTH = 0.175f;
  // Rail and holders are reset before the type of the level is asked, so nothing of an earlier
  // level stays behind on one where the gun stands still.
  line->SetActive(false);
  gunHolders.clear();
  const bool isGliding = Session()->levelConfig->towerMoveType == GunType::Slide;
  if (!isGliding) return;
  gunHolders = Session()->gunHolders;
  for (const Ref<Object>& holder : gunHolders) holder->SetActive(false);
  if (gunHolders.size() < 2) return;
  const Vec3 start = gunHolders[0]->Position();
  const Vec3 end = gunHolders[1]->Position();
  line->SetActive(true);
  line->size = {WIDTH, (end - start).Length()};
  line->object->SetPosition((start + end) * 0.5f);
  line->object->SetAngle(GetLineRotation(end, start));
}

float SlideGunController::GetLineRotation(Vec3 posA, Vec3 posB) {
  constexpr float SHORTEST = 1e-5f;  // A shorter line has no direction.
  const Vec2 way = posA - posB;
  const float direction = way.Length() < SHORTEST ? 0 : AngleOf(way);
  // The rail's length is the height of its picture, which therefore stands upright at angle 0. A
  // level rail has direction 0 and needs 90 degrees.
  return direction + 90;
}

void SlideGunController::StartGun() {
  GetGunHolders();
  if (Session()->levelConfig->towerMoveType != GunType::Slide) return;
  // Two routines at once would both move the gun in each frame.
  crMoveGun.Stop();
  crMoveGun = StartRoutine(CRMoveGun());
}

Routine SlideGunController::CRMoveGun() {
  const Ref<BaseGun> gun = Session()->BaseGun;
  size_t target = 0;
  co_await Until([] { return Session()->IsPlaying() && !Session()->IsCurvePushing(); });
  while (gun && gunHolders.size() >= 2) {
    // A stop only pauses the gun: the loop goes on, and the target stays the same.
    const bool mayMove = !Session()->IsStopped() && !Session()->IsEnd();
    if (mayMove) {
      const bool hasArrived = MoveToward(gunHolders[target]->Position(), *gun);
      if (hasArrived) target = (target + 1) % gunHolders.size();
    }
    co_await NextFrame();
  }
}

// One frame of the gun's way to a holder. Returns true if the gun is there already; then it doesn't move.
bool SlideGunController::MoveToward(Vec2 holder, BaseGun& gun) {
  constexpr float ARRIVED = 0.05f;
  const Vec2 way = holder - Vec2(gun.object->Position());
  if (way.Length() < ARRIVED) return true;
  const float seconds = CoreGameTime::deltaTime();
  NotePlace(gun.object->Position(), seconds);
  // Never goes past the holder. At speed 10 a frame of 0.02 seconds allows 0.2 units, but with
  // 0.12 left the step is 0.12.
  const float step = std::min(way.Length(), speed * seconds);
  gun.object->SetPosition(gun.object->Position() + Vec3(way.Normalized() * step));
  gun.KeepAim();
  return false;
}

void SlideGunController::NotePlace(Vec2 place, float seconds) {
  constexpr float SECONDS_OF_TRAIL = 0.4f;
  constexpr int PLACES = 4;
  secondsSinceNote += seconds;
  // One place is noted per 0.1 seconds (0.4 / 4) of gliding, and the oldest goes when a fifth
  // would come. Time in which the gun stands isn't counted.
  if (secondsSinceNote < SECONDS_OF_TRAIL / PLACES) return;
  secondsSinceNote = 0;
  if (trail.size() >= PLACES) trail.erase(trail.begin());
  trail.push_back(place);
}

/*
 * Each frame, turns the pointer's state into at most one course for the gun. A press moves the gun
 * to another holder, swaps its balls or begins an aim, tried in that order; holding then steers
 * the aim, and lifting fires. isAim links these steps, so only a press that began an aim can end
 * in a shot, while isOnGun marks one spent on the gun itself and starts a short rest when it is
 * lifted.
 */
#include "gameplay/balls/CoreInputController.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Pointer.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/balls/SlideGunController.h"
#include "gameplay/balls/StreakStartLevel.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelInput.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(CoreInputController)

static Vec3 InWorld(Vec2 pixel) {
  // Without any camera the result is the world's origin.
  Camera* camera = RollixController::MainCamera ? RollixController::MainCamera.Get() : Camera::Main();
  return camera ? Vec3(camera->ScreenToWorld(pixel)) : Vec3();
}

Vec3 CoreInputController::GetMousePosition() { return InWorld(Input::PointerPosition()); }

Vec3 CoreInputController::GetPressPosition() {
  const Touch* touch = Input::FindTouch(0);
  return InWorld(touch ? touch->pressPosition : Input::PointerPosition());
}

static bool IsOverButton() {
  const Object* under = Pointer::Hit(Input::PointerPosition());
  // Looks through the parents too, so a label or picture inside a button counts as the button.
  return under && under->GetInParents<Button>();
}

// A press on the interface is none on the level, and the plates around its buttons catch what misses these. Who has begun to aim
// may go on over them.
void CoreInputController::Update() {
  RollixController* session = RollixController::I;
  LevelInput::OnTouches();
  // During a replay the live finger steers nothing below, though OnTouches has still run.
  if (LevelReplay::Now()) return;
  bool onLevel = !session->isAutoPlay && session->IsPlaying() && !session->isTutorialRunning() &&
                 !StreakStartLevel::IsStreakShowing && !LevelBoosters::IsHammerAimed() &&
                 !BoosterAtWork::Is(BoosterType::Hammer, eBoosterStep::Due);  // who taps a ball means to smash it, not to shoot
  if (Input::PointerDown()) {
    isAim = false;
    bool onGround = !Input::PointerOverInterface();
    if (onGround && onLevel) Press(GetPressPosition());
    isEarly = onGround && session->Phase() < eLevelPhase::Play && !session->IsPlayingOpeningSequence() &&
              !session->isTutorialRunning();
  }
  // Carries out an early press once the level accepts it, at the finger's present place. If the
  // finger is up by then, the press is forgotten.
  if (isEarly && onLevel) {
    isEarly = false;
    if (Input::PointerHeld()) Press(GetMousePosition());
  }
  // Over a button the aim only pauses: isAim stays set, so sliding off again goes on steering.
  if (isAim && onLevel) onLevel = !IsOverButton();
  BaseGun* gun = session->CurrentGun();
  if (Input::PointerHeld() && isAim && onLevel && gun) gun->Aim(GetMousePosition());
  if (!Input::PointerUp()) return;
  constexpr float SLOW = 0.4f;
  // The rest counts from the lift: lifted at 10.1, the gun ignores taps until 10.5.
  if (std::exchange(isOnGun, false)) gunRestsUntil = CoreGameTime::time() + SLOW;
  // Whatever ends a touch ends its aim. A finger that is lifted over a button does not shoot.
  bool shoots = std::exchange(isAim, false) && onLevel && gun && !LevelBoosters::IsUseHammer();
  if (!shoots) return;
  gunRestsUntil = 0;
  gun->Aim(GetMousePosition());
  gun->Release(GetMousePosition(), false);
  LevelEvents::OnShoot();
}

void CoreInputController::Press(Vec2 finger) {
  Object* holder = CheckChangeShootPosition(finger);
  if (!holder) return CheckMouseDown(finger);
  // A locked gun stays where it is, but the press is used up all the same and doesn't aim.
  PlaceGun(holder);
  isOnGun = true;
}

void CoreInputController::PlaceGun(Object* holder) {
  BaseGun* gun = RollixController::I->CurrentGun();
  if (!gun || gun->isLocked) return;
  LevelInput::OnDone(RecordEventType::Place, holder->Position());
  CoreGameSoundExt::PlaySound("SwitchMask");
  // CheckChangeShootPosition skips the gun's current holder, so this also makes the old place
  // selectable again.
  gun->holder = holder;
  gun->object->SetPosition(holder->Position());
  gun->KeepAim();
  LevelEvents::OnGunPosChanged();
}

// Where a gliding gun was a moment ago still counts.
bool CoreInputController::IsOnGun(Vec2 finger) const {
  const BaseGun* gun = RollixController::I->BaseGun;
  auto isOn = [gun](Vec2 point) {
    const Collider* hit = Physics::OverlapPoint(point, LayerMask(LAYER_GUN));
    return hit && hit->object == gun->object;
  };
  if (!gun) return false;
  Vec2 now = gun->object->Position();
  // Shifts the finger by what the gun has moved since: gun now at 3, earlier at 2, finger at 2.1
  // is tested at 3.1.
  return isOn(finger) ||
         std::ranges::any_of(Get<SlideGunController>()->Trail(), [&](Vec2 was) { return isOn(finger + now - was); });
}

void CoreInputController::CheckMouseDown(Vec2 finger) {
  RollixController* session = RollixController::I;
  bool onGun = IsOnGun(finger);
  if (onGun && CoreGameTime::time() < gunRestsUntil) return;  // a slow hand touches twice, also where the gun has just hopped
  // A press on the gun also aims while swapping is not allowed: after a win or before the start
  // push is done.
  if (!onGun || session->IsWin() || !session->IsStartPushDone()) return BeginAim();
  session->BaseGun->SwapBall();
  isOnGun = true;
}

Object* CoreInputController::CheckChangeShootPosition(Vec2 finger) const {
  constexpr float NEAR = 0.8f;
  RollixController* session = RollixController::I;
  GunType type = session->levelConfig->towerMoveType;
  if (session->gunHolders.size() < 2 || (type != GunType::Static && type != GunType::GoldMiner)) return nullptr;
  // The first holder in the list within 0.8 is taken, not the nearest.
  for (const Ref<Object>& holder : session->gunHolders)
    if (holder.Get() != session->BaseGun->holder.Get() && (Vec2(holder->Position()) - finger).Length() < NEAR) return holder;
  return nullptr;
}

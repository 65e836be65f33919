// CoreInputController.cpp: which touches are meant for the level, and what each of them does.
#include "level/guns/CoreInputController.h"

#include "engine/input/Input.h"
#include "engine/input/Pointer.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "level/boosters/LevelBoosters.h"
#include "level/guns/BaseGun.h"
#include "level/guns/SlideGunController.h"
#include "level/powers/StreakStartLevel.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"

FIELDS_OF(CoreInputController)

static Vec3 InWorld(Vec2 pixel) {
  const Camera* camera = RollixController::MainCamera ? RollixController::MainCamera.Get() : Camera::Main();
  return camera ? Vec3(camera->ScreenToWorld(pixel)) : Vec3();
}

Vec3 CoreInputController::GetMousePosition() { return InWorld(Input::PointerPosition()); }

Vec3 CoreInputController::GetPressPosition() {
  const Touch* touch = Input::FindTouch(0);
  return InWorld(touch ? touch->pressPosition : Input::PointerPosition());
}

static bool IsOverButton() {
  const Object* under = Pointer::Hit(Input::PointerPosition());
  return under && under->GetInParents<Button>();
}

void CoreInputController::Update() {
  LevelInput::OnTouches();
  if (LevelReplay::Now()) return;
  const bool isLevelTouchable = IsLevelTouchable();
  if (Input::PointerDown()) BeginTouch(isLevelTouchable);
  if (touch == eTouch::Early && isLevelTouchable) {
    touch = eTouch::None;
    if (Input::PointerHeld()) Press(GetMousePosition());
  }
  // A player who has begun to aim may go on over the interface, except over a button: lifting the finger there doesn't
  // shoot.
  BaseGun* gun = RollixController::I->CurrentGun();  // A power may have brought its own. Only BaseGun swaps its balls.
  const bool isAiming = touch == eTouch::Aiming && isLevelTouchable && gun && !IsOverButton();
  if (isAiming && Input::PointerHeld()) gun->Aim(GetMousePosition());
  if (Input::PointerUp()) EndTouch(isAiming ? gun : nullptr);
}

// The player has chosen the hammer, so a touch shows it what to strike.
static bool IsTouchForHammer() {
  return LevelBoosters::IsHammerAimed() || BoosterAtWork::Is(BoosterType::Hammer, eBoosterStep::Due);
}

bool CoreInputController::IsLevelTouchable() {
  const RollixController* session = RollixController::I;
  const bool isOthersTurn = session->isAutoPlay || session->isTutorialRunning() || StreakStartLevel::IsStreakShowing;
  return session->IsPlaying() && !isOthersTurn && !IsTouchForHammer();
}

void CoreInputController::BeginTouch(bool isLevelTouchable) {
  const RollixController* session = RollixController::I;
  touch = eTouch::None;
  if (Input::PointerOverInterface()) return;
  if (isLevelTouchable) return Press(GetPressPosition());
  const bool isJustBeforePlay = session->Phase() < eLevelPhase::Play && !session->IsPlayingOpeningSequence();
  if (isJustBeforePlay && !session->isTutorialRunning()) touch = eTouch::Early;
}

// `aimingGun`: the gun that the player was aiming with until now; null if the touch wasn't for that.
void CoreInputController::EndTouch(BaseGun* aimingGun) {
  constexpr float SECONDS_OF_SLOW_TAP = 0.4f;  // A slow hand touches twice within this time, and means one tap.
  if (touch == eTouch::OnGun) gunRestsUntil = CoreGameTime::time() + SECONDS_OF_SLOW_TAP;
  touch = eTouch::None;
  if (!aimingGun || LevelBoosters::IsUseHammer()) return;
  gunRestsUntil = 0;
  aimingGun->Aim(GetMousePosition());
  const bool hasShot = aimingGun->Release(GetMousePosition(), false);
  if (hasShot) LevelEvents::OnShoot();
}

void CoreInputController::Press(Vec2 finger) {
  Object* holder = CheckChangeShootPosition(finger);
  if (!holder) return CheckMouseDown(finger);
  PlaceGun(holder);
  touch = eTouch::OnGun;  // Also if the gun is locked where it is: the finger doesn't aim.
}

void CoreInputController::PlaceGun(Object* holder) {
  BaseGun* gun = RollixController::I->CurrentGun();
  if (!gun || gun->isLocked) return;
  LevelInput::OnDone(RecordEventType::Place, holder->Position());
  gun->MoveTo(holder);
}

// On some levels the gun glides. Then a touch also counts where the gun was a moment ago, since the player has aimed the
// finger there.
bool CoreInputController::IsOnGun(Vec2 finger) const {
  const BaseGun* gun = RollixController::I->BaseGun;
  if (!gun) return false;
  auto isGunAt = [gun](Vec2 point) {
    const Collider* hit = Physics::OverlapPoint(point, LayerMask(LAYER_GUN));
    return hit && hit->object == gun->object;
  };
  if (isGunAt(finger)) return true;
  const Vec2 place = gun->object->Position();
  for (Vec2 earlierPlace : Get<SlideGunController>()->Trail())
    if (isGunAt(finger + place - earlierPlace)) return true;
  return false;
}

// The gun swaps its balls if the finger lies on it. Otherwise the player begins to aim.
void CoreInputController::CheckMouseDown(Vec2 finger) {
  const RollixController* session = RollixController::I;
  const bool isTouchingGun = IsOnGun(finger);
  if (isTouchingGun && CoreGameTime::time() < gunRestsUntil) return;
  const bool canSwap = !session->IsWin() && session->IsStartPushDone();
  if (!isTouchingGun || !canSwap) return BeginAim();
  session->BaseGun->SwapBall();
  touch = eTouch::OnGun;
}

// The free holder that the finger touches, if the player may move the gun on this level. Null otherwise.
Object* CoreInputController::CheckChangeShootPosition(Vec2 finger) const {
  constexpr float NEAR = 0.8f;
  const RollixController* session = RollixController::I;
  const GunType type = session->levelConfig->towerMoveType;
  const bool canMoveGun = type == GunType::Static || type == GunType::GoldMiner;
  if (!canMoveGun || session->gunHolders.size() < 2) return nullptr;
  for (const Ref<Object>& holder : session->gunHolders) {
    const bool isFree = holder.Get() != session->BaseGun->holder.Get();
    if (isFree && (Vec2(holder->Position()) - finger).Length() < NEAR) return holder;
  }
  return nullptr;
}

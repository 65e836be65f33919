// BaseGun.cpp: how all guns aim and count their shots, and the holders that they stand on.
#include "level/guns/BaseGun.h"

#include "engine/data/Resources.h"
#include "engine/pictures/Sprite.h"
#include "engine/render/Renderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallController.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "player/levels/PaidHelp.h"

// Turns a gun toward a point, remembers that point while the gun changes holders, and takes each
// shot off the player's or the opponent's count. MoveTo stores the new holder before it raises
// OnGunPosChanged. The holders listen to that event from Awake on and compare the stored holder
// with their own object, to show or hide the invitation to move. Init clears isBot and the
// remembered aim, so a gun has to be marked as the computer's after it.
FIELDS_OF(BaseGun, offsetAngle, listEyes, isShock)
FIELDS_OF(GunHolder, normalHolderObject, Optional(minerHolderObject), Optional(dock_Change))

void BaseGun::Init() {
  isBot = isShock = isLocked = false;
  aimedAt.reset();
  if (SortingGroup* group = Get<SortingGroup>()) group->SetEnabled(false);
}

// The point is remembered even if it lies on the gun itself and gives no direction; the angle then
// stays. For a point straight above, 90 - 90 leaves 0, so only offsetAngle turns the picture.
void BaseGun::Aim(Vec3 position) {
  aimedAt = Vec2(position);
  const Vec2 direction = Vec2(position) - Vec2(object->Position());
  const bool hasDirection = direction.LengthSquared() > 1e-6f;
  if (hasDirection) object->SetAngle(AngleOf(direction) - 90 + float(offsetAngle));
}

void BaseGun::KeepAim() {
  constexpr float NEAR = 1;  // The gun would turn wildly for a place that lies so near.
  // Names BaseGun::Aim outright, so an override such as the miner's, which ignores aiming while
  // the hook is out, is passed over.
  if (aimedAt && (*aimedAt - Vec2(object->Position())).Length() > NEAR) BaseGun::Aim(*aimedAt);
}

void BaseGun::MoveTo(Object* newHolder) {
  CoreGameSoundExt::PlaySound("SwitchMask");
  holder = newHolder;
  object->SetPosition(newHolder->Position());
  // Needs the new position, since the angle is worked out from where the gun stands.
  KeepAim();
  LevelEvents::OnGunPosChanged();
}

void BaseGun::DecreaseShootRemain() {
  constexpr int SHOTS_AT_REMINDER = 5;
  RollixController* session = RollixController::I;
  // The opponent's count falls even on levels without a shot limit, and no paid help is used up.
  if (isBot) {
    session->OpponentRemainShoot--;
    return;
  }
  PaidHelp::I->Use();
  if (session->isLimitShoot) {
    session->RemainShoot--;
    // Equality makes the sound play once on the way down, at the step from 6 to 5.
    if (session->RemainShoot == SHOTS_AT_REMINDER) CoreGameSoundExt::PlaySound("RemindMoves");
  }
  LevelEvents::OnRemainShootChanged();
}

bool BaseGun::IsLoadedWith(const std::vector<BallStyle>& colors) const {
  for (const BallController* ball : {GetCurrentBall(), GetNextBall()}) {
    if (!ball) continue;
    const bool isPower = !ball->IsColorBall();
    if (isPower || std::ranges::count(colors, ball->fixedBallInfo.clearStyle) > 0) return true;
  }
  return false;
}

Routine BaseGun::CRShocking() { co_await NextFrame(); }
Routine BaseGun::CRShootRemainBalls(int) { co_await NextFrame(); }

// ---- GunHolder

void GunHolder::Awake() {
  LevelEvents::OnGunAppear.Add(this, &GunHolder::OnGunAppear);
  LevelEvents::OnGunPosChanged.Add(this, &GunHolder::OnGunAppear);
}

void GunHolder::OnEnable() {
  ChangeHolder();
  if (dock_Change) dock_Change->SetActive(false);
}

void GunHolder::ChangeHolder() {
  const auto level = RollixController::I->levelConfig;
  // Without a miner's look, the normal one stays visible even on a miner level.
  const bool isMiner = level && level->towerMoveType == GunType::GoldMiner && minerHolderObject;
  normalHolderObject->SetActive(!isMiner);
  if (minerHolderObject) minerHolderObject->SetActive(isMiner);
  if (!level || isMiner) return;

  // The holder is made of the same stone as the gates of the level's landscape.
  const std::string landscape = level->customBg.empty() ? "Jungle" : level->customBg;
  const Res<Sprite> stone = Resources::Load<Sprite>("Guns/Holder_" + landscape);
  auto* renderer = normalHolderObject->Get<SpriteRenderer>();
  // If no picture exists for this landscape, the holder keeps the one it has.
  if (stone && renderer) renderer->sprite = stone;
}

void GunHolder::OnGunAppear() {
  if (!ActiveInTree() || !dock_Change) return;
  const RollixController* session = RollixController::I;
  const bool canGunMove = session->gunHolders.size() >= 2 && session->levelConfig->towerMoveType == GunType::Static;
  if (!canGunMove) return;
  const bool isGunHere = session->BaseGun && session->BaseGun->holder.Get() == object;
  dock_Change->SetActive(!isGunHere);
  if (isGunHere) return;
  constexpr float FULL_SCALE = 0.65f, SECONDS = 0.2f;
  // Starting from zero lets the invitation grow anew at each event.
  dock_Change->SetLocalScale(0.0f);
  Tweens::Scale(dock_Change, FULL_SCALE, SECONDS);
}

/*
 * Turns a gun towards a point, books each shot on the side that fired it, and decides which stand
 * a gun holder shows. Aim remembers its point, KeepAim turns the gun back to it after a move, and
 * Init forgets it. Holders react to the gun's events and read the session for the level and the
 * current gun.
 */
#include "gameplay/balls/BaseGun.h"

#include "engine/animation/Tween.h"
#include "engine/data/Resources.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/BallController.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "player/PaidHelp.h"

FIELDS_OF(BaseGun, offsetAngle, listEyes, isShock)
FIELDS_OF(GunHolder, normalHolderObject, Optional(minerHolderObject), Optional(dock_Change))

void BaseGun::Init() {
  isBot = isShock = isLocked = false;
  aimedAt.reset();
  if (SortingGroup* group = Get<SortingGroup>()) group->SetEnabled(false);
}

void BaseGun::Aim(Vec3 position) {
  aimedAt = Vec2(position);
  Vec2 direction = Vec2(position) - Vec2(object->Position());
  // A point on the gun itself gives no direction, so the old angle stays. An AngleOf of 90 comes
  // out as 0, plus offsetAngle.
  if (direction.LengthSquared() > 1e-6f) object->SetAngle(AngleOf(direction) - 90 + float(offsetAngle));
}

void BaseGun::DecreaseShootRemain() {
  RollixController* session = RollixController::I;
  // The computer's shots lower its own counter alone: no paid help is used, no reminder sounds and
  // no event is sent.
  if (isBot) {
    session->OpponentRemainShoot--;
    return;
  }
  PaidHelp::I->Use();
  // Without a shot limit the counter isn't touched. The test is for equality, so the reminder
  // sounds on the step from 6 to 5 and not at each shot after it.
  if (session->isLimitShoot && --session->RemainShoot == 5) CoreGameSoundExt::PlaySound("RemindMoves");
  LevelEvents::OnRemainShootChanged();
}

void BaseGun::KeepAim() {
  constexpr float NEAR = 1;  // it would turn away from what lies there
  // Named with its class, so an override of Aim in a derived gun doesn't run: this only turns the
  // gun.
  if (aimedAt && (*aimedAt - Vec2(object->Position())).Length() > NEAR) BaseGun::Aim(*aimedAt);
}

// Power balls fit anything.
bool BaseGun::IsLoadedWith(const std::vector<BallStyle>& colors) const {
  return std::ranges::any_of(std::array{GetCurrentBall(), GetNextBall()}, [&](const BallController* ball) {
    return ball && (!ball->IsColorBall() || std::ranges::count(colors, ball->fixedBallInfo.clearStyle) > 0);
  });
}

// The wait is what makes this body a coroutine; an empty one would return no Routine.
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
  auto level = RollixController::I->levelConfig;
  // Without a miner stand of its own, a holder shows the normal one even in a GoldMiner level.
  bool miner = level && level->towerMoveType == GunType::GoldMiner && minerHolderObject;
  normalHolderObject->SetActive(!miner);
  if (level && !miner)  // of the same stone as the gates
    if (Res<Sprite> own = Resources::Load<Sprite>("Guns/Holder_" + (level->customBg.empty() ? "Jungle" : level->customBg)))
      if (SpriteRenderer* renderer = normalHolderObject->Get<SpriteRenderer>()) renderer->sprite = own;
  if (minerHolderObject) minerHolderObject->SetActive(miner);
}

void GunHolder::OnGunAppear() {
  RollixController* session = RollixController::I;
  if (!ActiveInTree() || !dock_Change || session->gunHolders.size() < 2 || session->levelConfig->towerMoveType != GunType::Static)
    return;
  // The marker shows on free holders only. It grows from nothing to 0.65 in 0.2 seconds.
  bool taken = session->BaseGun && session->BaseGun->holder.Get() == object;
  dock_Change->SetActive(!taken);
  if (taken) return;
  dock_Change->SetLocalScale(0.0f);
  Tweens::Scale(dock_Change, 0.65f, 0.2f);
}

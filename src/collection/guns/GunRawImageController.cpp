// GunRawImageController.cpp: puts a gun on its stage, without its part in the game.
#include "collection/guns/GunRawImageController.h"

#include "engine/animation/Animator.h"
#include "engine/data/Resources.h"
#include "engine/render/Camera.h"
#include "level/balls/BallController.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseAnimBall.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/guns/ShootGunController.h"
#include "levelscreens/effects/DangerMood.h"
#include "player/collection/GunConfig.h"

FIELDS_OF(GunRawImageController, useCamera, gunContainTransform, gunAnimationName)

// Puts a ball into the gun.
static void LoadBall(Object* seat, BallStyle color) {
  auto* ball = Object::Create("Ball", seat)->Add<BallRenderer>();
  // Takes the first sprite of the color, so the colors used here need at least one.
  ball->sprite = RollixGlobalConfig::I->currentSpriteBalls[size_t(color)].sprites.front();
  ball->gloss = Resources::Load<Sprite>("Balls/Gloss");
  ball->sortingOrder = 6;
  ball->object->SetLocalAngle(90);
}

void GunRawImageController::UpdateGun(int gunIndex) {
  constexpr int SIZE = 640;  // Pixels of the picture.
  // Clearing comes first, so an unknown gun, or one without a template, leaves an empty stage with
  // the camera off.
  ClearData();
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  if (!gun || !gun->gunTemplate) return;
  // Made once and kept, so a picture that already shows this texture follows when the gun changes.
  if (!useCamera->targetTexture) useCamera->targetTexture = Texture::Target(SIZE, SIZE);
  useCamera->SetActive(true);
  Object* shown = Instantiate(gun->gunTemplate.Get(), gunContainTransform);
  shown->SetLocalPosition({});
  // The gun must not aim or shoot here, nor react to danger.
  if (auto* shooter = shown->Get<ShootGunController>()) {
    shooter->aimArrow->SetActive(false);
    shooter->SetEnabled(false);
    LoadBall(shooter->shootPos1, BallStyle::Red);
    LoadBall(shooter->shootPos2, BallStyle::Blue);
  }
  if (auto* mood = shown->Get<DangerMood>()) mood->SetEnabled(false);
  Cheer();
}

// Looks for the animator anew, since the gun under the container changes. With an empty stage or
// an empty name, nothing happens.
void GunRawImageController::Play(const std::string& state) {
  auto* animator = gunContainTransform->GetInChildren<Animator>();
  if (animator && !state.empty()) animator->Play(state);
}

void GunRawImageController::ClearData() {
  useCamera->SetActive(false);
  // A list of its own, so that destroying the children can't disturb the loop.
  std::vector<Object*> shown = gunContainTransform->Children();
  for (Object* each : shown) Destroy(each);
}

// Can be null before UpdateGun has shown a first gun, so GunPicture asks for it after UpdateGun.
Res<Texture> GunRawImageController::Picture() const { return useCamera->targetTexture; }

// LevelScreen.cpp: the size of the camera, and the size and place of the ground.
#include "level/session/LevelScreen.h"

#include "engine/pictures/Sprite.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scene.h"
#include "framework/screen/WideScene.h"
#include "level/map/MapItem.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

static constexpr float PHONE_ASPECT = 0.5625f;  // 9 to 16

void LevelScreen::Begin(const Camera& camera) {
  sizeOfScene = camera.orthographicSize;
  FitCamera();
  fittedAspect = camera.Aspect();
}

void LevelScreen::Update() {
  if (!RollixController::MainCamera) return;
  FollowWindow();
  CoverScreen();
}

// ---- The camera

float LevelScreen::FittedSize() const { return sizeForWindow * session.levelConfig->cameraScale; }

void LevelScreen::FitCamera() {
  if (!RollixController::MainCamera) return;
  Camera& camera = *RollixController::MainCamera;
  sizeForWindow = sizeOfScene * std::max(PHONE_ASPECT / camera.Aspect(), 1.0f);
  if (session.isLevelLoaded() && session.levelConfig) camera.orthographicSize = FittedSize() + room;
}

void LevelScreen::SetRoom(float units) {
  room = units;
  FitCamera();
}

bool LevelScreen::IsInSight(Vec2 place) const {
  const float halfHeight = RollixController::MainCamera->orthographicSize;
  const float halfWidth = halfHeight * RollixController::MainCamera->Aspect();
  return std::abs(place.x) < halfWidth + session.ballSize && std::abs(place.y) < halfHeight + session.ballSize;
}

void LevelScreen::FollowWindow() {
  // The interface needs a frame to find its measures, so its listeners are told one frame later.
  if (hasWindowChanged) {
    hasWindowChanged = false;
    LevelEvents::OnScreenChanged();
  }
  const float aspect = RollixController::MainCamera->Aspect();
  if (aspect == fittedAspect) return;
  fittedAspect = aspect;
  hasWindowChanged = true;
  FitCamera();
  for (MapItem* item : FindAll<MapItem>()) item->Fit();
}

// ---- The ground

// The picture of the ground is moved by `groundOffset`, as far as it still covers the screen then. It grows only if it is
// too small. Where side pictures go on beside it, it needs to cover no more than a phone shows.
void LevelScreen::CoverScreen() {
  constexpr float SHAKE = 0.08f;  // The camera may shake as far as this.
  SpriteRenderer* ground = session.background;
  if (!ground || !ground->sprite) return;
  const Camera& camera = *RollixController::MainCamera;
  const Rect picture = ground->sprite->Bounds();
  const bool hasSide = ground->Get<WideScene>()->HasSide();
  const float aspect = hasSide ? std::min(camera.Aspect(), PHONE_ASPECT) : camera.Aspect();
  const float halfHeight = camera.orthographicSize + SHAKE;
  const float halfWidth = camera.orthographicSize * aspect + SHAKE;
  const float scale = std::max({1.0f, halfWidth * 2 / picture.width, halfHeight * 2 / picture.height});
  const float spareHeight = std::max(0.0f, picture.height * scale / 2 - halfHeight);
  const Vec3 place = {0, Clamp(groundOffset, -spareHeight, spareHeight), 0};

  // If nothing changes, nothing is set, or all that moves in the ground would be placed anew.
  Object* object = ground->object;
  if (object->LocalScale().x == scale && object->LocalPosition() == place) return;
  object->SetLocalScale(scale);
  object->SetLocalPosition(place);
}

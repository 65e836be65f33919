// GunRawImageController.h: draws one gun, alive, into a picture for menus. It stands far away from every level.
#pragma once
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

class Camera;

class GunRawImageController : public Component {
  FIELDS(GunRawImageController)
  Ref<Camera> useCamera;
  Ref<Object> gunContainTransform;
  std::string gunAnimationName = "Cheer";  // what it does when it comes

  void UpdateGun(int gunIndex);
  void ClearData();
  void Cheer() { Play(gunAnimationName); }
  void Play(const std::string& state);
  Res<Texture> Picture() const;
};

// GunRawImageController.h: draws one gun, alive, into a picture for menus. It stands far away from every level.
#pragma once
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

class Camera;

class GunRawImageController : public Component {
  FIELDS(GunRawImageController)
  Ref<Camera> _useCamera;
  Ref<Object> _gunContainTransform;
  std::string _gunAnimationName = "Cheer";  // what it does when it comes

  void UpdateGun(int gunIndex);
  void ClearData();
  void Cheer() { Play(_gunAnimationName); }
  void Play(const std::string& state);
  Res<Texture> Picture() const;
};

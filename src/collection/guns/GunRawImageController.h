// GunRawImageController.h: a small stage with one gun, whose camera draws the gun into a picture for menus. The stage
// stands far away from every level. GunPicture uses it; CollectionGunInfoPopup has one, too.
#pragma once
#include "engine/pictures/Texture.h"
#include "engine/scene/Component.h"

class Camera;

class GunRawImageController : public Component {
  FIELDS(GunRawImageController)
  Ref<Camera> useCamera;
  Ref<Object> gunContainTransform;
  std::string gunAnimationName = "Cheer";  // The clip that a gun plays when it appears.

  void UpdateGun(int gunIndex);
  // Removes the gun, and stops drawing.
  void ClearData();
  void Cheer() { Play(gunAnimationName); }
  void Play(const std::string& state);
  Res<Texture> Picture() const;
};

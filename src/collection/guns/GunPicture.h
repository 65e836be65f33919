// GunPicture.h: a moving picture of a gun in a menu. The gun is a real object on a small stage of its own, far from
// everything else, and a camera draws it into the picture. Several such pictures can be shown at once.
//
//   <GunPicture name="player" with="RawImage" stage="Prefabs/Guns/WideStage" size="640,640"/>
#pragma once
#include "engine/scene/Component.h"

class BaseGun;
class GunRawImageController;

class GunPicture : public Component {
  FIELDS(GunPicture)
  Ref<Object> stage;  // The template of the stage.

  void Show(int gunIndex);
  // Shows the same kind of gun as this one in the level.
  void ShowLike(const BaseGun* gun);
  // Plays a clip of the gun, such as "Cheer", "GunCannon_Win" or "Worried".
  void Play(const std::string& state);

  void OnDisable() override;
  void OnDestroy() override;

 private:
  Ref<GunRawImageController> shown;  // The stage; null until the first gun is shown.
};

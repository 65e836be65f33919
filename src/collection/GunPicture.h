// GunPicture.h: a living gun in a menu. Each has a stage of its own, so several can be seen at once.
//
//   <GunPicture name="player" with="RawImage" stage="Prefabs/Guns/WideStage" size="640,640"/>
#pragma once
#include "engine/scene/Component.h"

class BaseGun;
class GunRawImageController;

class GunPicture : public Component {
  FIELDS(GunPicture)
  Ref<Object> stage;  // the template

  void Show(int gunIndex);
  // The same kind as one in the level.
  void ShowLike(const BaseGun* gun);
  // A state of its clips: "Cheer", "GunCannon_Win", "Worried" …
  void Play(const std::string& state);

  void OnDisable() override;
  void OnDestroy() override;

 private:
  Ref<GunRawImageController> shown;
};

// ChosenGun.h: shows in menus with which gun the player plays now, even if they only try it. Its layout is Parts/ChosenGun.
#pragma once
#include "engine/scene/Component.h"

class Image;

class ChosenGun : public Component {
  FIELDS(ChosenGun)
  Ref<Object> pip, other;  // One of them is shown: Pip, the gun of new players, or any other gun.
  Ref<Image> picture;      // The picture of the other gun.

  void OnEnable() override { Update(); }
  void Update() override;

 private:
  int shown = -1;  // The number of the gun that is shown.
};

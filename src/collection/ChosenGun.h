// ChosenGun.h: the gun with which the player plays, also one that is lent, in menus: Parts/ChosenGun.
#pragma once
#include "engine/scene/Component.h"

class Image;

class ChosenGun : public Component {
  FIELDS(ChosenGun)
  Ref<Object> pip, other;  // one of them is shown
  Ref<Image> picture;      // of the other one

  void OnEnable() override { Update(); }
  void Update() override;

 private:
  int shown = -1;
};

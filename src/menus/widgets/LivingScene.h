// LivingScene.h: a picture of a scene in which one figure moves. For the scene "Scenes/StarterPack" there is a second
// picture "Scenes/StarterPack_Hero" with the figure alone. It is as large as the scene, and its pivot is where the figure
// stands. make_event_scenes.py draws both. A scene without a second picture doesn't move.
//
//   <Image with="LivingScene" sprite="Scenes/StarterPack"/>
#pragma once
#include "framework/ui/BaseUIComp.h"

class Image;
class Sprite;

class LivingScene : public BaseUIComp {
  FIELDS(LivingScene)
  void OnEnable() override { Follow(); }
  void Update() override { Follow(); }

 private:
  // Looks in each frame whether the image has another scene by now, and takes the figure that belongs to it.
  void Follow();

  Res<Sprite> scene;  // the scene to which the figure belongs
  Ref<Image> hero;    // the figure; made for the first scene that has one
};

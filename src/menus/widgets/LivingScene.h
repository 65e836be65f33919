// LivingScene.h: a scene whose hero moves. Beside "Scenes/StarterPack" lies "Scenes/StarterPack_Hero", as large as the scene, with its
// pivot where he stands; make_event_scenes.py draws both. Pictures without a hero just stand there.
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
  void Follow();  // the scene may change at any time

  Res<Sprite> scene;
  Ref<Image> hero;
};

#include "menus/widgets/LivingScene.h"

#include "engine/data/Layouts.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(LivingScene)

void LivingScene::Follow() {
  const Res<Sprite>& shown = Get<Image>()->sprite;
  if (shown == scene) return;
  scene = shown;
  Res<Sprite> picture = scene ? Atlas::Find(scene->name + "_Hero") : nullptr;
  if (!hero && picture) hero = Instantiate(Layouts::Load("UI/Parts/SceneHero")->Get<Image>(), object);
  if (!hero) return;
  hero->SetActive(bool(picture));
  if (!picture) return;
  hero->SetSprite(picture);
  hero->object->SetPivot(picture->pivot);
}

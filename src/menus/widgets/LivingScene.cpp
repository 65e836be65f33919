/*
 * Compares the image's sprite with the last one seen, and looks up the figure only when it has
 * changed.
 */
#include "menus/widgets/LivingScene.h"

#include "engine/layouts/Layouts.h"
#include "engine/pictures/Atlas.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(LivingScene)

void LivingScene::Follow() {
  const Res<Sprite>& shown = Get<Image>()->sprite;
  if (shown == scene) return;
  scene = shown;
  const Res<Sprite> figure = scene ? Atlas::Find(scene->name + "_Hero") : nullptr;
  if (!hero && figure) hero = Instantiate(Layouts::Load("UI/Parts/SceneHero")->Get<Image>(), object);
  if (!hero) return;
  // A figure made for an earlier scene is hidden, not destroyed, when the new scene has none.
  hero->SetActive(bool(figure));
  if (!figure) return;
  hero->SetSprite(figure);
  hero->object->SetPivot(figure->pivot);
}

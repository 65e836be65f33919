/*
 * Places the layer at its start plus the list's movement times `speed`, along one axis: 100 at 0.5
 * gives 50.
 */
#include "menus/widgets/EffectParallaxScrolling.h"

FIELDS_OF(EffectParallaxScrolling, speed, isHorizontal)

void EffectParallaxScrolling::UpdatePos(Vec2 moved) {
  Vec2 place = object->AnchoredPosition();
  if (isHorizontal) place.x = moved.x * speed + backupPos.x;
  else place.y = moved.y * speed + backupPos.y;
  object->SetAnchoredPosition(place);
}

// MapItem.h: a thing that belongs to the ground of a level's map, such as a stone or a bush. The level's record says where
// it lies.
#pragma once
#include "engine/scene/Component.h"

class SpriteRenderer;

class MapItem : public Component {
  FIELDS(MapItem)
  int configIndex = -1;  // in the level's record
  void SetData(int index);
  void Fit();  // to the screen

 private:
  void SetOrderInLayer(int layer);
};

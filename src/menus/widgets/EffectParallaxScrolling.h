// EffectParallaxScrolling.h: a layer behind a list. It scrolls along, but more slowly, as if it were far away.
#pragma once
#include "framework/ui/BaseUIComp.h"

class EffectParallaxScrolling : public BaseUIComp {
  FIELDS(EffectParallaxScrolling)
  float speed = 0.5f;  // of the list's movement
  bool isHorizontal = false;

  // `moved`: how far the list's content is from its start.
  void UpdatePos(Vec2 moved);
  void Awake() override { backupPos = object->AnchoredPosition(); }

 private:
  Vec2 backupPos;
};

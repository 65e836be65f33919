// CanvasGroup.h: fades and switches everything on its object and below.
#pragma once
#include "engine/scene/Component.h"

class CanvasGroup : public Component {
  FIELDS(CanvasGroup)
  float alpha = 1;
  bool interactable = true;         // Buttons and the like react.
  bool blocksTouches = true;        // Its widgets catch touches; else these go to what lies behind them.
  bool ignoreParentGroups = false;  // Groups further up have no effect here.

  // What all groups of an object and above it do to it together.
  struct Effect {
    float alpha = 1;
    bool interactable = true;
    bool blocksTouches = true;
  };
  static Effect EffectOn(const Object* object);
};

#include "framework/ui/LateTaps.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(LateTaps)

void LateTaps::Catch() {
  constexpr float SEEN = 0.8f;  // by then the player has noticed what is there now
  React(false);
  Tweens::DelayedCall(SEEN, Do(this, [this] { React(); })).SetTarget(this);
}

void LateTaps::React(bool reacts) {
  Tweens::Kill(this);
  object->GetOrAdd<CanvasGroup>()->interactable = reacts;
}

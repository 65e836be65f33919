#include "framework/ui/LateTaps.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(LateTaps)

void LateTaps::Awake() { group = object->GetOrAdd<CanvasGroup>(); }

void LateTaps::Catch() {
  constexpr float SEEN = 0.8f;  // by then the player has noticed what is there now
  Tweens::Kill(this);
  group->interactable = false;
  Tweens::DelayedCall(SEEN, Do(this, [this] { group->interactable = true; })).SetTarget(this);
}

void LateTaps::OnDisable() {
  Tweens::Kill(this);
  group->interactable = true;
}

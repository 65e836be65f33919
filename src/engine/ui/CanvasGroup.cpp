/*
 * Combines the groups from an object upward: alphas multiply, 0.5 in 0.5 giving 0.25, and one
 * false wins.
 */
#include "engine/ui/CanvasGroup.h"

FIELDS_OF(CanvasGroup, alpha, interactable, blocksTouches, ignoreParentGroups)

CanvasGroup::Effect CanvasGroup::EffectOn(const Object* object) {
  Effect effect;
  for (; object; object = object->Parent()) {
    auto* group = object->Get<CanvasGroup>();
    if (!group || !group->Enabled()) continue;
    effect.alpha *= group->alpha;
    effect.interactable = effect.interactable && group->interactable;
    effect.blocksTouches = effect.blocksTouches && group->blocksTouches;
    // Comes after its own values are counted, so only groups above are left out.
    if (group->ignoreParentGroups) break;
  }
  return effect;
}

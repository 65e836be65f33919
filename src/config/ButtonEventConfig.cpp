/*
 * Picks an event's template from a map, and falls back to the one under None.
 */
#include "config/ButtonEventConfig.h"

#include "engine/scene/Object.h"

FIELDS_OF(ButtonEventConfig, ButtonMains, HashTags)

Object* ButtonEventConfig::Find(const Map<eButtonMainType, Ref<Object>>& templates, eButtonMainType type) {
  Object* found = templates.Get(type).Get();
  return found ? found : templates.Get(eButtonMainType::None).Get();
}

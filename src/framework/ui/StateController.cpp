/*
 * Applies a named set of property changes to objects. ApplyState goes through the valueList of one
 * state in order, and Apply writes each value, read from its text, into the target. A change that
 * fails is logged and the rest still go on; nothing is undone.
 */
#include "framework/ui/StateController.h"

#include "engine/core/Log.h"

FIELDS_OF(PropertiesBase, target, property, value)
FIELDS_OF(StateController::State, id, name, valueList)
FIELDS_OF(StateController, states)
METHODS_OF(StateController, ApplyState)

static bool Apply(const PropertiesBase& change) {
  // "active" belongs to the object itself, not to a component, so it has no dot and is handled
  // first.
  if (change.property == "active") {
    bool active = false;
    bool good = FromText(change.value, active);
    if (good) change.target->SetActive(active);
    return good;
  }
  size_t dot = change.property.find('.');
  for (Component* component : change.target->Components()) {
    // Splits at the first dot: "Image.color" looks for a component of type Image and its value
    // color. Without a dot no component fits.
    if (dot == std::string::npos || component->Type().name != change.property.substr(0, dot)) continue;
    ValuePlace place = FindValue(component->Type(), component, change.property.substr(dot + 1));
    // Only the first component of that type is tried. False means either no such value or a text
    // that can't be read as its type.
    return place && FromText(change.value, *place.type, place.value);
  }
  return false;
}

void StateController::ApplyState(int index) {
  for (const PropertiesBase& change : states.at(size_t(index)).valueList)
    if (!Apply(change)) Log::Warning("Not found property " + change.property);
}

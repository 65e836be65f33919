/*
 * Applies a chosen state by writing its texts into fields that are found by name at run time.
 * ApplyState goes through the state's changes in order, and Apply makes each one and reports
 * whether it worked.
 */
#include "framework/spare/StateController.h"

#include "engine/core/Log.h"

FIELDS_OF(PropertiesBase, target, property, value)
FIELDS_OF(StateController::State, id, name, valueList)
FIELDS_OF(StateController, states)
METHODS_OF(StateController, ApplyState)

// Sets one field. False if there is no such field, or if the value doesn't fit.
static bool Apply(const PropertiesBase& change) {
  if (change.property == "active") {
    bool isActive = false;
    if (!FromText(change.value, isActive)) return false;
    change.target->SetActive(isActive);
    return true;
  }
  const size_t dot = change.property.find('.');
  if (dot == std::string::npos) return false;
  // Splits at the first dot: "Label.color" gives the type "Label" and the field "color".
  const std::string type = change.property.substr(0, dot), field = change.property.substr(dot + 1);
  for (Component* component : change.target->Components()) {
    if (component->Type().name != type) continue;
    const ValuePlace place = FindValue(component->Type(), component, field);
    // The first component of this type decides; later ones of the same type aren't tried.
    return place && FromText(change.value, *place.type, place.value);
  }
  return false;
}

void StateController::ApplyState(int index) {
  // A change that fails is logged, and the others still apply. An index outside the list throws.
  for (const PropertiesBase& change : states.at(size_t(index)).valueList)
    if (!Apply(change)) Log::Warning("Not found property " + change.property);
}

// ButtonEventConfig.h: templates of the main menu's event buttons and of their small tags. The entry None serves all types
// without one of their own.
#pragma once
#include "config/eButtonMainType.h"
#include "engine/core/Fields.h"

class ButtonEventConfig : public Resource {
  FIELDS(ButtonEventConfig)
  Map<eButtonMainType, Ref<Object>> ButtonMains, HashTags;

  Object* GetButtonMainTemplate(eButtonMainType type) const { return Find(ButtonMains, type); }
  Object* GetHashTagTemplate(eButtonMainType type) const { return Find(HashTags, type); }

 private:
  static Object* Find(const Map<eButtonMainType, Ref<Object>>& templates, eButtonMainType type);
};

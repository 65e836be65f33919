// ButtonEventConfig.h: templates for the event buttons of the main menu, and for the small tags above the popups of a
// level (HashTags.h). Only the tags are used. Events without a template of their own use the one of type None.
#pragma once
#include "config/eButtonMainType.h"
#include "engine/types/Fields.h"

class ButtonEventConfig : public Resource {
  FIELDS(ButtonEventConfig)
  Map<eButtonMainType, Ref<Object>> ButtonMains, HashTags;

  Object* GetButtonMainTemplate(eButtonMainType type) const { return Find(ButtonMains, type); }
  Object* GetHashTagTemplate(eButtonMainType type) const { return Find(HashTags, type); }

 private:
  static Object* Find(const Map<eButtonMainType, Ref<Object>>& templates, eButtonMainType type);
};

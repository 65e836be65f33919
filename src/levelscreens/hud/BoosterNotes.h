// BoosterNotes.h: the notes that are seen while the player aims a booster. For the hammer the note says what to do, and a copy of
// its button lets the player put it away. For dynamite the note asks whether to light it. The notes stand where they cover
// nothing important.
#pragma once
#include "config/BoosterType.h"
#include "engine/scene/Component.h"

class IngameMenu_BoosterButtonObj;

class BoosterNotes : public Component {
  FIELDS(BoosterNotes)
  Ref<Object> drill, hammer;  // the notes for dynamite and for the hammer
  Ref<Object> question, tooEarly;  // What the note for dynamite says: "Light it?", or that it would hit nothing yet.
  Ref<IngameMenu_BoosterButtonObj> boosterButton;  // the copy of the hammer's button, in front of the dark layer

  void Show(BoosterType aimed);
  void Place(BoosterType aimed);  // finds a place for the note

  void Awake() override;

 private:
  void PlaceQuestion();
  void PlaceHammer();
  float noteHeight = 0;  // where the notes stand if nothing is in their way
};

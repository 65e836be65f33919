// LevelHints.h: hints that stand in a level while the player plays on, and can ignore them. SwitchGunTutorial is one.
#pragma once
#include "engine/scene/Component.h"

// UniqueTutorial: base of the hints.
class UniqueTutorial : public Component {
  FIELDS(UniqueTutorial)
  virtual bool CanShow() const { return true; }  // on this level. The template is asked, before there is a hint.
};

class LevelHints {
 public:
  LevelHints() = default;
  LevelHints(const LevelHints&) = delete;  // Its routine needs this very object.
  // A level begins. Shows the first of these panels that fits it, as soon as the level is quiet. `screen` runs the routine, and
  // becomes the parent of the hint.
  void Begin(Component& screen, const std::vector<std::string>& names);
  void DespawnAllUniqueTutorials();

 private:
  Routine CRUniqueTutorial(const Object* hint, Object* parent);
  std::vector<Ref<Object>> listUniqueTutorial;  // hints that are shown now
};

// LevelHints.cpp: chooses a hint for a level, and takes it away with the level.
#include "levelscreens/lessons/LevelHints.h"

#include "engine/layouts/Layouts.h"
#include "level/session/CoreGame.h"
#include "levelscreens/lessons/QuietMoment.h"

FIELDS_OF(UniqueTutorial)

// The template of a hint for this level; null if there is none.
static const Object* GetCanShowUniqueTutorial(const std::vector<std::string>& names) {
  for (const std::string& name : names) {
    const Object* hint = Layouts::Load("Tutorial/" + name);
    const auto* tutorial = hint ? hint->Get<UniqueTutorial>() : nullptr;
    if (tutorial && tutorial->CanShow()) return hint;
  }
  return nullptr;
}

void LevelHints::Begin(Component& screen, const std::vector<std::string>& names) {
  const Object* hint = GetCanShowUniqueTutorial(names);
  if (hint) screen.StartRoutine(CRUniqueTutorial(hint, screen.object));
}

Routine LevelHints::CRUniqueTutorial(const Object* hint, Object* parent) {
  co_await Until(&QuietMoment::IsQuiet);
  listUniqueTutorial.push_back(GamePoolManager::OtherPool()->Spawn(hint, parent));
}

void LevelHints::DespawnAllUniqueTutorials() {
  const std::vector<Ref<Object>> hints = std::move(listUniqueTutorial);
  listUniqueTutorial.clear();
  for (const Ref<Object>& hint : hints)
    if (hint && GamePoolManager::IsInstanceValid()) GamePoolManager::OtherPool()->Despawn(hint);
}

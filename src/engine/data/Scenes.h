// Scenes.h: scenes from assets/Scenes/<name>.xml, written like layouts. The children of <Scene> are the objects at its
// top; all exist before the first one wakes, and they wake in the file's order.
#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Scene.h"

namespace Scenes {
constexpr const char* FIRST = "Start";  // where the program begins

// In place of all others, or beside them. Objects that were kept (Scene::Keep) survive. None and a log line when missing.
Scene* Load(std::string_view name, bool beside = false);
// The same in a later frame: co_await it, or start it and ask Done.
Task<> LoadAsync(std::string name, bool beside = false);
Scene* Find(std::string_view name);
}  // namespace Scenes

// Scenes.h: loads scenes from assets/Scenes/<name>.xml. They are written like layouts (see Layouts.h).
//
// The children of <Scene> become the top objects of the scene. All of them exist before the first one wakes, and they wake in the
// order of the file.
#pragma once
#include "engine/routines/Routine.h"
#include "engine/scene/Scene.h"

namespace Scenes {
constexpr const char* FIRST = "Start";  // where the program begins

// Closes all other scenes first, unless `beside` is set. Objects that Scene::Keep has kept survive. Null, with a line in the log,
// when there is no such scene.
Scene* Load(std::string_view name, bool beside = false);
// The same in the next frame.
Task<> LoadAsync(std::string name, bool beside = false);
// The loaded scene of this name; null when it isn't loaded.
Scene* Find(std::string_view name);
}  // namespace Scenes

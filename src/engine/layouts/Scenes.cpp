/*
 * Reads a scene's file, moves the children of its top object into a new Scene and destroys the
 * emptied top.
 */
#include "engine/layouts/Scenes.h"

#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/layouts/LayoutFile.h"

Scene* Scenes::Load(std::string_view name, bool beside) {
  std::string path = "Scenes/" + std::string(name);
  if (!Resources::Exists(path, ".xml")) {
    Log::Error("missing: scene \"" + std::string(name) + "\"");
    return nullptr;
  }
  // Read instead of Find, since the tree is taken apart and can't be a shared template.
  LayoutFile file = LayoutFile::Read(path, Resources::Read(path, ".xml"));
  // Checked before anything is closed, so a broken file leaves the open scenes as they are.
  if (!file.top) return nullptr;
  if (!beside) Scene::CloseAll();
  Scene* scene = Scene::Open(std::string(name));
  scene->TakeChildren(file.top, file.lasting);
  DestroyNow(file.top);  // the children have moved to the scene
  return scene;
}

Task<> Scenes::LoadAsync(std::string name, bool beside) {
  co_await NextFrame();
  Load(name, beside);
}

Scene* Scenes::Find(std::string_view name) {
  for (const auto& scene : Scene::All())
    if (scene->name == name) return scene.get();
  return nullptr;
}

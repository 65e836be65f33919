// Scene.h: the parts of the world that are loaded. A scene is a list of objects that have no parent.
//
//   Shop* shop = FindFirst<Shop>();      // the first active one, wherever it is
//
// Scenes come from files: see engine/layouts/Scenes.h.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Scene {
 public:
  std::string name;
  const std::vector<Object*>& Roots() const { return roots; }

  // The scene that was opened last. New objects without a parent go there. There always is one.
  static Scene* Current();
  static const std::vector<std::unique_ptr<Scene>>& All();
  // Adds an empty scene, which becomes the current one.
  static Scene* Open(std::string name);
  // Destroys all objects of the scene at once.
  static void Close(Scene* scene);
  // Closes all scenes, but not the one for which Keep is.
  static void CloseAll();
  // Takes an object out of its parent and lets it survive every change of scene.
  static void Keep(Object* object);
  // The one where such objects are.
  static Scene* Lasting() { return All().front().get(); }
  // Moves all children of a template here, but those in `lasting` to the scene that is never closed. All of them are in
  // place before the first one wakes.
  void TakeChildren(Object* holder, const std::vector<Object*>& lasting);

 private:
  friend class Object;
  friend struct ObjectTree;
  std::vector<Object*> roots;
};

// The first active component of this type in all scenes; null when there is none.
template <class T>
T* FindFirst() {
  for (const auto& scene : Scene::All())
    for (Object* root : scene->Roots())
      if (T* found = root->GetInChildren<T>()) return found;
  return nullptr;
}

template <class T>
std::vector<T*> FindAll(bool includeInactive = false) {
  std::vector<T*> all;
  for (const auto& scene : Scene::All())
    for (Object* root : scene->Roots())
      for (T* found : root->GetAllInChildren<T>(includeInactive)) all.push_back(found);
  return all;
}

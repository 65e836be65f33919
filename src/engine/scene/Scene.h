// Scene.h: the loaded parts of the world. Objects at the top of a scene wake in their order.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Scene {
 public:
  std::string name;
  const std::vector<Object*>& Roots() const { return roots; }

  // The scene that new objects go to; there always is one.
  static Scene* Current();
  static const std::vector<std::unique_ptr<Scene>>& All();
  // An empty scene beside the others, which becomes the current one.
  static Scene* Open(std::string name);
  // Destroys what is in it at once, but for lasting objects.
  static void Close(Scene* scene);
  static void CloseAll();
  // Moves an object out of its parent into the scene of those that survive every change of scene.
  static void Keep(Object* object);

 private:
  friend class Object;
  friend struct LifeCycle;
  std::vector<Object*> roots;
};

// The first active one in the loaded scenes.
template <class T>
T* FindFirst() {
  for (const auto& scene : Scene::All())
    for (Object* root : scene->Roots())
      if (T* found = root->GetInChildren<T>()) return found;
  return nullptr;
}

template <class T>
std::vector<T*> FindAll(bool inactive = false) {
  std::vector<T*> all;
  for (const auto& scene : Scene::All())
    for (Object* root : scene->Roots())
      for (T* found : root->GetAllInChildren<T>(inactive)) all.push_back(found);
  return all;
}

#include "engine/scene/Scene.h"

#include "engine/scene/LifeCycle.h"
#include "engine/scene/ObjectTree.h"

namespace {
// The first scene is the one that is never closed: it holds what survives every change of scene. The last one is the current
// one.
std::vector<std::unique_ptr<Scene>>& Scenes() {
  static std::vector<std::unique_ptr<Scene>> scenes = [] {
    std::vector<std::unique_ptr<Scene>> made;
    made.push_back(std::make_unique<Scene>());
    made.back()->name = "Lasting";
    made.push_back(std::make_unique<Scene>());
    made.back()->name = "Empty";
    return made;
  }();
  return scenes;
}

bool IsOpen(const Scene* scene) {
  return std::ranges::any_of(Scenes(), [&](const auto& each) { return each.get() == scene; });
}

void MoveToLasting(Object* object) {
  ObjectTree::Leave(object);
  ObjectTree::JoinScene(object, Scene::Lasting());
}
}  // namespace

Scene* Scene::Current() { return Scenes().back().get(); }
const std::vector<std::unique_ptr<Scene>>& Scene::All() { return Scenes(); }

Scene* Scene::Open(std::string name) {
  Scenes().push_back(std::make_unique<Scene>());
  Current()->name = std::move(name);
  return Current();
}

void Scene::Close(Scene* scene) {
  // Handlers that run here may close this scene, too, or open others.
  while (IsOpen(scene) && !scene->roots.empty()) {
    Object* last = scene->roots.back();
    // If the scene is closed by a handler of an object that is just ending, that object goes on to its end elsewhere.
    if (last->closed) MoveToLasting(last);
    else DestroyNow(last);
  }
  constexpr size_t LEAST_SCENES = 2;  // the lasting one, and a current one
  if (IsOpen(scene) && Scenes().size() > LEAST_SCENES)
    std::erase_if(Scenes(), [&](const auto& each) { return each.get() == scene; });
}

void Scene::CloseAll() {
  std::vector<Scene*> closing;
  for (const auto& scene : Scenes())
    if (scene.get() != Lasting()) closing.insert(closing.begin(), scene.get());  // the newest one first
  for (Scene* scene : closing) Close(scene);
}

void Scene::Keep(Object* object) {
  object->SetParent(nullptr);
  MoveToLasting(object);
}

void Scene::TakeChildren(Object* holder, const std::vector<Object*>& lasting) {
  const std::vector<Object*> tops = std::exchange(holder->children, {});
  for (Object* top : tops) {
    const bool isLasting = std::ranges::find(lasting, top) != lasting.end();
    ObjectTree::JoinScene(top, isLasting ? Lasting() : this);
  }
  const std::vector<Ref<Object>> placed(tops.begin(), tops.end());  // Handlers may destroy some of them.
  for (const Ref<Object>& top : placed)
    if (top) LifeCycle::Refresh(top);
}

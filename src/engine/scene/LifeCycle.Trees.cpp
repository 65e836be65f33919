// How trees of objects are built: moved, copied, and filled from files. None of this decides which components run; it calls Refresh in
// LifeCycle.cpp for that.
#include "engine/scene/LifeCycle.h"

#include "engine/core/Log.h"
#include "engine/scene/CallHandler.h"
#include "engine/scene/Scene.h"

// ---- Changes of the tree

void LifeCycle::Attach(Component* component, Object* object, const TypeInfo& type) {
  component->object = object;
  component->type = &type;
  object->components.push_back(component);
}

void LifeCycle::SetTree(Object* object, Scene* scene, bool isTemplate) {
  object->scene = scene;
  object->isTemplate = isTemplate;
  for (Object* child : object->children) SetTree(child, scene, isTemplate);
}

void LifeCycle::Detach(Object* object) {
  if (!object->parent && !object->scene) return;  // the top of a template
  std::vector<Object*>& siblings = object->parent ? object->parent->children : object->scene->roots;
  // The search begins at the end, since most objects that leave have come late.
  const auto found = std::find(siblings.rbegin(), siblings.rend(), object);
  if (found != siblings.rend()) siblings.erase(std::next(found).base());
}

void LifeCycle::MoveToLasting(Object* top) {
  Detach(top);
  Scene* lasting = Scene::All().front().get();
  SetTree(top, lasting, false);
  lasting->roots.push_back(top);
}

void LifeCycle::MarkEnding(Object* object) {
  ForEachInTree(object, [](Object* at) { at->ending = at->destroyed || (at->parent && at->parent->ending); });
}

// ---- Copies

namespace {
// While a tree is copied: the copy of each part, by the slot of the original part. Other slots are empty.
std::vector<Handle> copies;

void NoteCopy(const Tracked* original, const Tracked* copy) {
  const uint32_t slot = original->GetHandle().slot;
  if (copies.size() <= slot) copies.resize(RefTable::Slots().size() + slot);
  copies[slot] = copy->GetHandle();
}
void ForgetCopy(const Tracked* original) {
  const uint32_t slot = original->GetHandle().slot;
  if (slot < copies.size()) copies[slot] = {};
}

// A reference to a part of the original becomes one to the same part of the copy.
void PointToCopy(Handle& ref) {
  // The target may be gone, and its slot may belong to something else that has been copied. Such a reference stays as it is.
  if (!RefTable::Find(ref)) return;
  const bool isInside = ref.slot < copies.size() && copies[ref.slot] != Handle();
  if (isInside) ref = copies[ref.slot];
}
}  // namespace

Object* Instantiate(const Object* original, Object* parent) {
  if (!original) throw MissingReference("Object");
  Object* copy = LifeCycle::CopyWhole(original);
  copy->name += "(Clone)";
  LifeCycle::Place(copy, parent);
  return copy;
}

Object* LifeCycle::CloneAsleep(const Object* original, Object* parent) {
  Object* copy = CopyWhole(original);
  copy->name += "(Clone)";
  copy->activeSelf = false;
  Place(copy, parent);
  return copy;
}

Object* LifeCycle::CopyWhole(const Object* original) {
  Object* copy = Copy(original, nullptr);
  ForEachInTree(copy, [](Object* at) {
    for (Component* component : at->components) {
      const TypeInfo& type = component->Type();
      for (uint32_t index : type.refFields) {
        const FieldInfo& field = type.fields[index];
        VisitRefs(*field.type, field.In(component), &PointToCopy);
      }
    }
  });
  const auto forget = [](const auto& self, const Object* at) -> void {
    ForgetCopy(at);
    for (Component* component : at->components) ForgetCopy(component);
    for (Object* child : at->children)
      if (!child->ending) self(self, child);
  };
  forget(forget, original);
  return copy;
}

// Copies all but what is about to be destroyed. References still point to the original's parts.
Object* LifeCycle::Copy(const Object* original, Object* parent) {
  auto* copy = new Object();
  NoteCopy(original, copy);
  copy->name = original->name;
  copy->tag = original->tag;
  copy->physicsLayer = original->physicsLayer;
  copy->activeSelf = original->activeSelf;
  PlaceLike(copy, original);
  copy->parent = parent;
  copy->components.reserve(original->components.size());
  for (Component* from : original->components) {
    if (from->ending) continue;
    Component* to = from->type->createComponent();
    NoteCopy(from, to);
    Attach(to, copy, *from->type);
    to->enabled = from->enabled;
    CopyFields(*from->type, to, from);
  }
  copy->children.reserve(original->children.size());
  for (const Object* child : original->children)
    if (!child->ending) copy->children.push_back(Copy(child, copy));
  return copy;
}

void LifeCycle::PlaceLike(Object* object, const Object* original) {
  object->localPosition = original->localPosition;
  object->localAngles = original->localAngles;
  object->localScale = original->localScale;
  if (original->layout) {
    object->layout = std::make_unique<LayoutRect>(*original->layout);
    object->layout->root = nullptr;  // a canvas sets its own when it is enabled
  }
  object->MarkMoved();
}

void LifeCycle::Place(Object* copy, Object* parent) {
  copy->parent = parent;
  Scene* scene = parent ? parent->scene : Scene::Current();
  std::vector<Object*>& siblings = parent ? parent->children : scene->roots;
  siblings.push_back(copy);
  SetTree(copy, scene, parent && parent->isTemplate);
  TellLoaded(copy);
  Refresh(copy);
}

// ---- Trees from files

void LifeCycle::TellLoaded(Object* top) {
  ForEachInTree(top, [](Object* at) {
    // OnLoaded may add components. No file has set their fields, so they aren't told.
    const size_t count = at->components.size();
    for (size_t i = 0; i < std::min(count, at->components.size()); i++) {
      Component* component = at->components[i];
      CallHandler(component, "OnLoaded", [&] { component->OnLoaded(); });
    }
  });
}

void LifeCycle::JoinTemplate(Object* copy, Object* parent) {
  copy->parent = parent;
  if (parent) parent->children.push_back(copy);
  SetTree(copy, nullptr, true);
}

void LifeCycle::FillScene(Scene* scene, Object* holder, const std::vector<Object*>& lasting) {
  Scene* lastingScene = Scene::All().front().get();
  const std::vector<Object*> tops = std::move(holder->children);
  holder->children.clear();
  std::vector<Ref<Object>> placed;
  for (Object* top : tops) {
    const bool isLasting = std::find(lasting.begin(), lasting.end(), top) != lasting.end();
    Scene* home = isLasting ? lastingScene : scene;
    top->parent = nullptr;
    SetTree(top, home, false);
    home->roots.push_back(top);
    placed.push_back(top);
  }
  for (const Ref<Object>& top : placed)
    if (top) Refresh(top);
}

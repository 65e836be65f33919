/*
 * Creates objects, switches them on and off, orders and searches their tree, and adds components.
 * Whatever is new is first linked in by ObjectTree and only then shown to LifeCycle, which decides
 * from the parent or scene whether it may wake. The searches by name follow the child lists
 * downwards and give null when nothing fits.
 */
#include "engine/scene/Object.h"

#include "engine/core/Log.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/ObjectTree.h"
#include "engine/scene/Scene.h"

Object* Object::Create(std::string name, Object* parent) {
  auto* object = new Object();
  object->name = std::move(name);
  ObjectTree::Join(object, parent);
  LifeCycle::Refresh(object);
  return object;
}

Object* Object::CreateRect(std::string name, Object* parent) {
  Object* object = Create(std::move(name), parent);
  object->MakeRect();
  return object;
}

// Without a Refresh here, nothing in the template is woken.
Object* Object::CreateTemplate(std::string name) {
  auto* object = new Object();
  object->name = std::move(name);
  ObjectTree::BecomeTemplate(object);
  return object;
}

Object::~Object() = default;

// ---- Activity and tree. Changes of these decide which components run, so each one ends with LifeCycle::Refresh.

void Object::SetActive(bool active) {
  if (activeSelf == active) return;
  // Set before Refresh, which reads it. Below an inactive parent, switching on runs no handler
  // yet; the parent's own Refresh reaches this object later.
  activeSelf = active;
  LifeCycle::Refresh(this);
}

int Object::SiblingIndex() const {
  if (!parent && !scene) return 0;  // the top of a template
  const auto& siblings = parent ? parent->children : scene->roots;
  auto found = std::find(siblings.begin(), siblings.end(), this);
  return found == siblings.end() ? 0 : int(found - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
  if (!parent && !scene) return;  // the top of a template
  std::vector<Object*>& siblings = parent ? parent->children : scene->roots;
  const int from = SiblingIndex();
  const int to = Clamp(index, 0, int(siblings.size()) - 1);
  // Those between the two places move by one.
  const auto begin = siblings.begin();
  // With A B C D, moving B from 1 to 3 rotates the last three places and gives A C D B. Moving D
  // from 3 to 1 gives A D B C.
  if (from < to) std::rotate(begin + from, begin + from + 1, begin + to + 1);
  else std::rotate(begin + to, begin + from, begin + from + 1);
}

bool Object::IsChildOf(const Object* other) const {
  for (const Object* at = this; at; at = at->parent)
    if (at == other) return true;
  return false;
}

static Object* FindChild(const Object* parent, std::string_view name) {
  for (Object* child : parent->Children())
    if (child->name == name && !child->Ending()) return child;
  return nullptr;
}

Object* Object::Find(std::string_view path) const {
  const size_t slash = path.find('/');
  const std::string_view first = path.substr(0, slash);
  // Each call resolves one name and leaves the rest to the object found. At the top of the tree
  // ".." gives null, which ends the search.
  Object* found = first == ".." ? parent : FindChild(this, first);
  const bool isLast = slash == std::string_view::npos;
  return found && !isLast ? found->Find(path.substr(slash + 1)) : found;
}

Object* Object::FindDeep(std::string_view wanted) const {
  // Depth first: a match deep below the first child wins over the second child itself.
  for (Object* child : children) {
    if (child->name == wanted && !child->ending) return child;
    if (Object* found = child->FindDeep(wanted)) return found;
  }
  return nullptr;
}

std::string Object::Path() const { return parent ? parent->Path() + "/" + name : name; }

Component* Object::AddByType(const TypeInfo& type) {
  if (!type.createComponent) throw std::runtime_error(type.name + " can't be added: it is not a complete component");
  Component* component = type.createComponent();
  // Attached before Wake, which reads the component's object. If that is inactive, the component
  // sleeps until a later Refresh collects it.
  ObjectTree::Attach(component, this, type);
  // Only the new one wakes here: others of this object may be in the middle of their own Awake.
  if (activeInTree) LifeCycle::Wake({component});
  return component;
}

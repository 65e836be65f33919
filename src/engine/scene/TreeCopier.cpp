#include "engine/scene/TreeCopier.h"

#include "engine/scene/CallHandler.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/ObjectTree.h"

// While a tree is copied: the copy of each part, by the slot of the original part. All others are empty. There is one table
// for all trees, since a new one would be as long as the list of everything that lives.
static std::vector<Handle> copies;

TreeCopier::~TreeCopier() {
  for (uint32_t slot : copiedSlots) copies[slot] = {};
}

void TreeCopier::Note(const Tracked* original, const Tracked* copy) {
  const uint32_t slot = original->GetHandle().slot;
  if (copies.size() <= slot) copies.resize(RefTable::Slots().size());
  copies[slot] = copy->GetHandle();
  copiedSlots.push_back(slot);
}

// A reference to a part of the original becomes one to the same part of the copy.
void TreeCopier::PointToCopy(Handle& ref) {
  // The target may be gone, and its slot may belong to something else that has been copied. Such a reference stays as it is.
  if (!RefTable::Find(ref)) return;
  const bool isInside = ref.slot < copies.size() && copies[ref.slot] != Handle();
  if (isInside) ref = copies[ref.slot];
}

Object* TreeCopier::Copy(const Object* original) {
  TreeCopier copier;
  Object* copy = copier.CopyTree(original, nullptr);
  ForEachInTree(copy, [](Object* at) {
    for (Component* component : at->components) {
      const TypeInfo& type = component->Type();
      for (uint32_t index : type.refFields) {
        const FieldInfo& field = type.fields[index];
        VisitRefs(*field.type, field.In(component), &PointToCopy);
      }
    }
  });
  return copy;
}

// References still point to the original's parts.
Object* TreeCopier::CopyTree(const Object* original, Object* parent) {
  auto* copy = new Object();
  Note(original, copy);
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
    Note(from, to);
    ObjectTree::Attach(to, copy, *from->type);
    to->enabled = from->enabled;
    CopyFields(*from->type, to, from);
  }
  copy->children.reserve(original->children.size());
  for (const Object* child : original->children)
    if (!child->ending) copy->children.push_back(CopyTree(child, copy));
  return copy;
}

void TreeCopier::PlaceLike(Object* object, const Object* original) {
  object->localPosition = original->localPosition;
  object->localAngles = original->localAngles;
  object->localScale = original->localScale;
  if (original->layout) {
    object->layout = std::make_unique<LayoutRect>(*original->layout);
    object->layout->root = nullptr;  // a canvas sets its own when it is enabled
  }
  object->MarkMoved();
}

// ---- Clones

static Object* Place(Object* clone, Object* parent) {
  clone->name += "(Clone)";
  ObjectTree::Join(clone, parent);
  LifeCycle::TellLoaded(clone);
  LifeCycle::Refresh(clone);
  return clone;
}

Object* Instantiate(const Object* original, Object* parent) {
  if (!original) throw MissingReference("Object");
  return Place(TreeCopier::Copy(original), parent);
}

Object* TreeCopier::CloneAsleep(const Object* original, Object* parent) {
  Object* clone = Copy(original);
  clone->activeSelf = false;
  return Place(clone, parent);
}

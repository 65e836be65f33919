#include "engine/data/LayoutLinks.h"

std::vector<LayoutFile::Unbound> LayoutLinks::Connect(Object* top) {
  for (const Link& link : links) Follow(link, top);

  const std::vector<Object*> all = AllInTree(top);
  std::vector<LayoutFile::Unbound> unbound;
  const auto bind = [&](const Name& name, eOrigin origin) {
    if (Bind(name, origin)) return;
    const auto place = std::find(all.begin(), all.end(), name.object) - all.begin();
    const bool isTop = place == 0;  // its name says nothing to a file that uses this one
    if (!isTop) unbound.push_back({int(place), name.key});
  };
  for (const Name& name : names) bind(name, eOrigin::File);
  for (const Name& name : namesInParts) bind(name, eOrigin::Part);
  return unbound;
}

// ---- Links

static Object* FindByPath(const std::string& path, Object* from, Object* top) {
  if (path == ".") return from;
  if (path == "/") return top;
  if (path[0] == '/') return top->Find(std::string_view(path).substr(1));
  return from->Find(path);
}

void LayoutLinks::Follow(const Link& link, Object* top) {
  if (link.path.empty()) return;
  Object* target = FindByPath(link.path, link.from.object, top);
  if (!target) target = link.from.object->FindDeep(link.path);
  if (!target)
    if (const LayoutFile* other = LayoutFile::Find(link.path)) target = other->top;
  if (!target) return faults.Report(link.from.node, "nothing is at \"" + link.path + "\" for " + link.field.Name());
  const LayoutField field = link.field.FindAgain();
  if (field) Point(link.from.node, field, target);
}

// The component of this object, or of the first one below it that has one.
static Component* FindComponent(const Object* object, const TypeInfo& type) {
  for (Component* component : object->Components())
    if (component->Type().Is(type)) return component;
  for (Object* child : object->Children())
    if (Component* found = FindComponent(child, type)) return found;
  return nullptr;
}

// Sets a Ref to the object, or to the component that it wants.
void LayoutLinks::Point(pugi::xml_node node, const LayoutField& field, Object* target) {
  const std::string_view wanted = field.Type().target;
  Tracked* found = target;
  if (wanted != "Object") {
    const TypeInfo* type = TypeInfo::Find(wanted);
    found = type ? FindComponent(target, *type) : nullptr;
  }
  if (found) *static_cast<Handle*>(field.Value()) = found->GetHandle();
  else faults.Report(node, field.Name() + " takes a " + std::string(wanted) + ", and \"" + target->name + "\" has none");
}

// ---- Names

// Gives false when no parent has a field of this name.
bool LayoutLinks::Bind(const Name& name, eOrigin origin) {
  for (Object* at = name.object->Parent(); at; at = at->Parent())
    for (Component* component : at->Components()) {
      const LayoutField field(component, name.object->name);
      if (field && BindTo(field, name, origin)) return true;
    }
  return false;
}

static bool IsFilled(const LayoutField& ref) { return RefTable::Find(*static_cast<Handle*>(ref.Value())) != nullptr; }

// Gives false when the field can't take the object, so that the search goes on.
bool LayoutLinks::BindTo(const LayoutField& field, const Name& name, eOrigin origin) {
  const ValueType& type = field.Type();
  const bool isRef = type.kind == eKind::Ref;
  const bool mayJoinLists = origin == eOrigin::File;
  if (!isRef && !mayJoinLists) return false;
  switch (type.kind) {
    case eKind::Ref:
      // If an attribute has filled the field, or the file that this one uses, it stays as it is.
      if (!IsFilled(field)) Point(name.node, field, name.object);
      else if (origin == eOrigin::File && filledByName.contains(field))
        faults.Report(name.node, "a second \"" + name.object->name + "\"");
      filledByName.insert(field);
      return true;
    case eKind::List: {
      if (!HoldsLinks(type)) return false;
      const size_t count = type.count(field.Value());
      type.resize(field.Value(), count + 1);
      Point(name.node, field.Item(count), name.object);
      return true;
    }
    case eKind::Array:
      if (!HoldsLinks(type)) return false;
      for (size_t i = 0; i < type.count(field.Value()); i++) {
        const LayoutField item = field.Item(i);
        if (IsFilled(item)) continue;
        Point(name.node, item, name.object);
        return true;
      }
      faults.Report(name.node, field.Name() + " is full");
      return true;
    case eKind::Map: {
      if (!HoldsLinks(*type.item)) return false;
      const int entry = InsertKey(field, name.key, name.node, faults);
      if (entry >= 0) BindTo(field.Item(size_t(entry)), name, origin);
      return true;
    }
    default: return false;
  }
}

/*
 * Works off what was gathered while the tree of a layout was built: links that attributes wrote as
 * paths, and objects that have names. Connect runs when the tree is complete, since a target may
 * stand further down in the file than the field that wants it. Both ways end in Point, which
 * writes a handle into the Ref. What finds no target is reported with its node, while a name
 * without a field is handed back, so that a file that uses this one can try it again.
 */
#include "engine/layouts/LayoutLinks.h"

std::vector<LayoutFile::Unbound> LayoutLinks::Connect(Object* top) {
  // Links go first, then the file's own names, then those in parts. Fill leaves a filled Ref
  // alone, so this order decides who wins.
  for (const Link& link : links) Follow(link, top);

  const std::vector<Object*> all = AllInTree(top);
  std::vector<LayoutFile::Unbound> unbound;
  const auto bind = [&](const Name& name, eOrigin origin) {
    if (Bind(name, origin)) return;
    // The place is the index in AllInTree. It is 0 for the top, which is left out.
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
  // The text is tried as a path first, then as a name at any depth below the object, and at last
  // as the name of another file, whose template becomes the target.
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
    // A type that isn't known is treated like a missing component: the field keeps its value and
    // the fault is reported.
    const TypeInfo* type = TypeInfo::Find(wanted);
    found = type ? FindComponent(target, *type) : nullptr;
  }
  if (found) *static_cast<Handle*>(field.Value()) = found->GetHandle();
  else faults.Report(node, field.Name() + " takes a " + std::string(wanted) + ", and \"" + target->name + "\" has none");
}

// ---- Names

// Gives false when no parent has a field of this name.
bool LayoutLinks::Bind(const Name& name, eOrigin origin) {
  // The search begins at the parent, so an object never binds to a field of its own components. A
  // field that can't take the object doesn't end the search; a parent further up may still have a
  // fitting one.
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
  if (type.kind == eKind::Ref) {
    Fill(field, name, origin);
    return true;
  }
  const bool isOfMany = type.kind == eKind::List || type.kind == eKind::Array || type.kind == eKind::Map;
  // A list of numbers called like the object is passed over, and so is each list for a name from a
  // part.
  const bool mayJoin = isOfMany && HoldsLinks(*type.item) && origin == eOrigin::File;
  if (!mayJoin) return false;
  if (type.kind == eKind::List) JoinList(field, name);
  else if (type.kind == eKind::Array) JoinArray(field, name);
  else JoinMap(field, name);
  return true;
}

// If an attribute has filled the field, or the file that this one uses, it stays as it is.
void LayoutLinks::Fill(const LayoutField& field, const Name& name, eOrigin origin) {
  // This must be asked before the insert below, else the first name would already count as a
  // second one. Names in parts give way silently.
  const bool isSecond = origin == eOrigin::File && filledByName.contains(field);
  if (!IsFilled(field)) Point(name.node, field, name.object);
  else if (isSecond) faults.Report(name.node, "a second \"" + name.object->name + "\"");
  filledByName.insert(field);
}

void LayoutLinks::JoinList(const LayoutField& list, const Name& name) {
  // With 2 items the list grows to 3, and the new one has index 2, the old count.
  const size_t count = list.Type().count(list.Value());
  list.Type().resize(list.Value(), count + 1);
  Point(name.node, list.Item(count), name.object);
}

void LayoutLinks::JoinArray(const LayoutField& array, const Name& name) {
  const size_t count = array.Type().count(array.Value());
  // The size of an array is fixed, so the first empty place is taken.
  for (size_t i = 0; i < count; i++) {
    const LayoutField item = array.Item(i);
    if (!IsFilled(item)) return Point(name.node, item, name.object);
  }
  faults.Report(name.node, array.Name() + " is full");
}

void LayoutLinks::JoinMap(const LayoutField& map, const Name& name) {
  const int entry = InsertKey(map, name.key, name.node, faults);
  // The item of a map may be a Ref or itself a list, so BindTo decides again. A negative entry
  // means that there is no place to fill.
  if (entry >= 0) BindTo(map.Item(size_t(entry)), name, eOrigin::File);
}

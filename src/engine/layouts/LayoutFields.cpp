/*
 * Turns the texts and child elements of a layout into values of component fields. Find picks the
 * component and field that a name means. Set writes a value that stands in one text, while
 * SetFromElement starts from a child element and goes through SetItems, SetItem and SetRecord,
 * which call each other for nested values and end in Set. Refs are not filled in here but handed
 * to the links, and texts that don't fit are reported and left out.
 */
#include "engine/layouts/LayoutFields.h"

#include "engine/core/Text.h"
#include "engine/scene/MethodCall.h"

// ---- Finding fields

// In one component, which the name may begin with.
static LayoutField FindIn(Component* component, std::string_view name) {
  // For "Image.color" on an Image, the path is "color". If the part before the dot names no type
  // of this component, the whole name is the path, as in "prizes.0.icon".
  const size_t dot = name.find('.');
  const TypeInfo* named = dot == name.npos ? nullptr : TypeInfo::Find(name.substr(0, dot));
  const bool isNamed = named && component->Type().Is(*named);
  return {component, std::string(isNamed ? name.substr(dot + 1) : name)};
}

LayoutField LayoutFields::Find(const LayoutSpot& spot, std::string_view name) {
  // Components of the element's own tag are asked first, so their field wins when another
  // component has one of the same name.
  const TypeInfo* tag = TypeInfo::Find(spot.node.name());
  const auto isOfTag = [&](const Component* component) { return tag && component->Type().Is(*tag); };
  for (Component* component : spot.object->Components())
    if (isOfTag(component))
      if (LayoutField found = FindIn(component, name)) return found;
  for (Component* component : spot.object->Components())
    if (!isOfTag(component))
      if (LayoutField found = FindIn(component, name)) return found;
  return {};
}

// ---- Values in one text

void LayoutFields::Set(const LayoutSpot& spot, const LayoutField& field, std::string_view text) {
  const ValueType& type = field.Type();
  // The object that a link names may come later in the file, so LayoutBuilder::Build connects the
  // links once the whole tree stands.
  if (type.kind == eKind::Ref) {
    links.AddLink(spot, field, std::string(text));
  } else if (HoldsLinks(type)) {
    // A semicolon anywhere makes it the only mark at this level. For a list of lists, "a,b;c"
    // gives "a,b" and "c", and the call for each item then splits "a,b" at its comma.
    const char mark = text.find(';') == text.npos ? ',' : ';';
    const std::vector<std::string> paths = Text::Split(text, mark);
    if (type.resize) type.resize(field.Value(), paths.size());
    // Item looks up its place anew in each round, after the resizing, which may have moved the
    // values. Where the type can't be resized, paths beyond its count are left out.
    for (size_t i = 0; i < paths.size() && i < type.count(field.Value()); i++) Set(spot, field.Item(i), Text::Trim(paths[i]));
  } else if (type.kind == eKind::Record && &type.record() == &MethodCall::StaticType()) {
    *static_cast<MethodCall*>(field.Value()) = MethodCall::Parse(text);
  } else if (!FromText(text, type, field.Value())) {
    const std::string value = "\"" + std::string(text) + "\"";
    const bool isMissing = type.kind == eKind::Resource;
    faults.Report(spot.node,
                  isMissing ? "there is no " + std::string(type.target) + " " + value : value + " does not fit " + field.Name());
  }
}

// ---- Values as elements

std::string LayoutFields::NoField(std::string_view type, std::string_view name) {
  return std::string(type) + " has no field \"" + std::string(name) + "\". Is it in FIELDS_OF?";
}

void LayoutFields::SetFromElement(const LayoutSpot& spot, pugi::xml_node element) {
  const std::string_view name = std::string_view(element.name()).substr(PREFIX.size());
  const LayoutField field = Find(spot, name);
  // The element takes the place of the spot's node, so that faults are reported where the value
  // stands, while links still start from the same object.
  if (field) SetItems({element, spot.object}, field);
  else faults.Report(element, NoField(spot.node.name(), name));
}

// The element's children are the items of a list, array or map. Other values stand in the element itself.
void LayoutFields::SetItems(const LayoutSpot& element, const LayoutField& field) {
  const ValueType& type = field.Type();
  const auto children = element.node.children();
  const auto count = size_t(std::distance(children.begin(), children.end()));
  switch (type.kind) {
    case eKind::List: type.resize(field.Value(), count); break;
    case eKind::Array:
      if (count > type.count(field.Value())) return faults.Report(element.node, "too many items in " + field.Name());
      break;
    case eKind::Map: break;
    default: return SetItem(element, field);
  }
  int index = 0;
  for (const pugi::xml_node child : children) {
    // A map's entry needn't stand at the position its element has in the file, so its index comes
    // from InsertKey. At -1 the fault is already reported, and only this child is skipped.
    const int place = type.kind == eKind::Map ? InsertKey(field, child.attribute("key").value(), child, faults) : index;
    if (place >= 0) SetItem({child, element.object}, field.Item(size_t(place)));
    index++;
  }
}

// A record takes its fields from attributes and child elements, any other value its text or the attribute `value`.
void LayoutFields::SetItem(const LayoutSpot& item, const LayoutField& field) {
  const ValueType& type = field.Type();
  const bool isPointer = type.kind == eKind::Shared || type.kind == eKind::Optional;
  // An empty pointer gets a value first, so that there is something to write into. One that is
  // already filled keeps its value, and the element changes only what it mentions.
  if (isPointer && type.count(field.Value()) == 0) type.resize(field.Value(), 1);
  const ValueType& inner = isPointer ? *type.item : type;
  if (inner.kind == eKind::Record) return SetRecord(item, field, inner.record());
  const pugi::xml_attribute value = item.node.attribute("value");
  Set(item, field, value ? value.value() : item.node.text().get());
}

void LayoutFields::SetRecord(const LayoutSpot& item, const LayoutField& field, const TypeInfo& record) {
  const auto findMember = [&](std::string_view name) {
    LayoutField found = field.Member(name);
    if (!found) faults.Report(item.node, NoField(record.name, name));
    return found;
  };
  for (const pugi::xml_attribute attribute : item.node.attributes()) {
    // In a map's element, `key` names the entry and was read by SetItems. It counts as a member
    // only if the record has a field of that name.
    const bool isKeyOfMap = std::string_view(attribute.name()) == "key" && !record.FindField("key");
    if (isKeyOfMap) continue;
    if (const LayoutField found = findMember(attribute.name())) Set(item, found, attribute.value());
  }
  for (const pugi::xml_node child : item.node.children()) {
    std::string_view name = child.name();
    // Within a record the prefix may be left out, since child elements here can only be fields.
    if (name.starts_with(PREFIX)) name.remove_prefix(PREFIX.size());
    if (const LayoutField found = findMember(name)) SetItems({child, item.object}, found);
  }
}

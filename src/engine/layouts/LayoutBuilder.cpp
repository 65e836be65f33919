#include "engine/layouts/LayoutBuilder.h"

#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/input/Pointer.h"
#include "engine/layouts/LayoutAttributes.h"
#include "engine/layouts/LayoutPlace.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/ObjectTree.h"
#include "engine/scene/TreeCopier.h"
#include "engine/ui/Graphic.h"

// The first element that lies too deep for the functions below, which call themselves for each child. This one must not do
// so.
static pugi::xml_node FindTooDeep(pugi::xml_node top) {
  constexpr int DEEPEST = 200;
  int depth = 0;
  for (pugi::xml_node at = top; at;) {
    if (depth > DEEPEST) return at;
    if (const pugi::xml_node child = at.first_child()) {
      at = child;
      depth++;
      continue;
    }
    while (at != top && !at.next_sibling()) {
      at = at.parent();
      depth--;
    }
    if (at == top) break;
    at = at.next_sibling();
  }
  return {};
}

LayoutFile LayoutBuilder::Build() {
  pugi::xml_document document;
  if (!faults.Load(document)) return std::move(file);
  const pugi::xml_node node = document.document_element();
  if (const pugi::xml_node deep = FindTooDeep(node)) {
    faults.Report(deep, "objects lie too deep in each other");
    return std::move(file);
  }
  Object* top = Create(node, nullptr);
  file.top = top;
  if (!node.attribute("name")) top->name = file.name.substr(file.name.rfind('/') + 1);
  file.unbound = links.Connect(top);
  LifeCycle::TellLoaded(top);
  return std::move(file);
}

// ---- Objects

// A picture is as large as it was drawn, unless it grows with its parent.
static void TakeSizeOfPicture(Object* object) {
  Image* image = object->HasRect() ? object->Get<Image>() : nullptr;
  const bool hasFixedSize = image && object->Layout().anchorMin == object->Layout().anchorMax;
  if (hasFixedSize) ChangeInPlace(object, [&] { image->SetNativeSize(); });
}

// The object of this element, with all that the element holds.
Object* LayoutBuilder::Create(pugi::xml_node node, Object* parent) {
  const bool usesFile = bool(node.attribute("use"));
  const std::string name = node.attribute("name").as_string(node.name());
  Object* object = usesFile ? CopyFile(node, parent, node.attribute("use").value()) : nullptr;
  if (!object) {
    object = parent ? Object::Create(name, parent) : Object::CreateTemplate(name);
    if (NeedsRect(node, parent)) object->MakeRect();
  }
  object->name = name;
  const LayoutSpot spot = {node, object};
  if (node.attribute("name")) links.AddName(spot);

  AddComponents(spot);
  SetAttributes(spot);
  const bool hasOwnSize = usesFile || node.attribute("size");
  if (!hasOwnSize) TakeSizeOfPicture(object);

  Object* content = usesFile ? object->FindDeep("content") : nullptr;
  for (const pugi::xml_node child : node.children()) {
    if (child.type() != pugi::node_element) continue;
    const bool isField = std::string_view(child.name()).starts_with(LayoutFields::PREFIX);
    if (isField) fields.SetFromElement(spot, child);
    else Create(child, content ? content : object);
  }
  return object;
}

// For use="…". Null when there is no such file.
Object* LayoutBuilder::CopyFile(pugi::xml_node node, Object* parent, const std::string& name) {
  const LayoutFile* part = LayoutFile::Find(name);
  if (!part || !part->top) {
    faults.Report(node, "there is no layout \"" + name + "\"");
    return nullptr;
  }
  file.parts.push_back(part->name);
  file.parts.insert(file.parts.end(), part->parts.begin(), part->parts.end());
  Object* copy = TreeCopier::Copy(part->top);
  if (parent) ObjectTree::Join(copy, parent);
  else ObjectTree::BecomeTemplate(copy);
  const std::vector<Object*> all = AllInTree(copy);
  for (const LayoutFile::Unbound& each : part->unbound) links.AddNameInPart({node, all[size_t(each.place)]}, each.key);
  return copy;
}

bool LayoutBuilder::NeedsRect(pugi::xml_node node, const Object* parent) const {
  static const TypeInfo* canvas = TypeInfo::Find("Canvas");
  const bool isInMenu = parent ? parent->HasRect() : file.name.starts_with("UI/");
  if (isInMenu) return true;
  const TypeInfo* type = TypeInfo::Find(node.name());
  return type && canvas && type->Is(*canvas);
}

// ---- Components

static bool TakesTouches(const Object* object) {
  return std::ranges::any_of(object->Components(), [](Component* component) {
    return ComponentAs<IPointerDown>(component) || ComponentAs<IPointerClick>(component) || ComponentAs<IDrag>(component);
  });
}

void LayoutBuilder::AddComponents(const LayoutSpot& spot) {
  const std::string_view tag = spot.node.name();
  if (tag != "Object" && tag != "Scene") AddComponent(spot, tag);
  for (const std::string& type : Text::Split(spot.node.attribute("with").value(), ','))
    if (!Text::Trim(type).empty()) AddComponent(spot, Text::Trim(type));
}

void LayoutBuilder::AddComponent(const LayoutSpot& spot, std::string_view name) {
  const TypeInfo* type = TypeInfo::Find(name);
  if (!type || !type->createComponent) return faults.Report(spot.node, "there is no component \"" + std::string(name) + "\"");
  for (Component* component : spot.object->Components())
    if (component->Type().Is(*type)) return;  // it came with the file that this object uses
  Component* added = spot.object->AddByType(*type);

  // Pictures and texts let touches through, unless the object also has a component that takes them, such as a button.
  if (auto* seen = ComponentAs<Graphic>(added)) seen->catchesTouches = false;
  auto* graphic = spot.object->Get<Graphic>();
  if (graphic && TakesTouches(spot.object)) graphic->catchesTouches = true;
}

// ---- Attributes

// Styles come first, so that the other attributes can differ from them. Anchors do, too, since they decide what a size means.
static bool ComesFirst(std::string_view attribute) {
  const std::string_view last = attribute.substr(attribute.rfind('.') + 1);
  return last == "at" || last == "style";
}

// Create has read these already.
static bool IsForCreate(std::string_view attribute) {
  return attribute == "name" || attribute == "key" || attribute == "use" || attribute == "with";
}

void LayoutBuilder::SetAttributes(const LayoutSpot& spot) {
  for (const pugi::xml_attribute attribute : spot.node.attributes())
    if (ComesFirst(attribute.name())) Set(spot, attribute.name(), attribute.value());
  for (const pugi::xml_attribute attribute : spot.node.attributes())
    if (!ComesFirst(attribute.name()) && !IsForCreate(attribute.name())) Set(spot, attribute.name(), attribute.value());
}

// Finds out what the name means, and sets it: an attribute of the object itself, a field of a component, an attribute or
// field of a part ("title.term"), or the switch of a component ("enabled", "Image.enabled").
void LayoutBuilder::Set(const LayoutSpot& spot, std::string_view name, std::string_view value) {
  const auto checkFit = [&](bool fits) {
    if (!fits) faults.Report(spot.node, "\"" + std::string(value) + "\" does not fit " + std::string(name));
  };
  if (name == "style") return checkFit(SetStyle(spot, value));
  if (name == "lasting") return checkFit(SetLasting(spot.object, value));
  // Pictures outside menus have no rectangle, but a field `size` of their own.
  const bool isSizeOfPicture = name == "size" && !spot.object->HasRect() && LayoutFields::Find(spot, name);
  if (LayoutAttributes::Has(name) && !isSizeOfPicture) return checkFit(LayoutAttributes::Set(spot.object, name, value));

  if (const LayoutField field = LayoutFields::Find(spot, name)) return fields.Set(spot, field, value);
  const size_t dot = name.find('.');
  Object* part = dot == name.npos ? nullptr : spot.object->FindDeep(name.substr(0, dot));
  if (part) return Set({spot.node, part}, name.substr(dot + 1), value);
  if (name == "enabled") return checkFit(SetEnabled(spot, spot.node.name(), value));
  if (name.ends_with(".enabled")) return checkFit(SetEnabled(spot, name.substr(0, dot), value));
  faults.Report(spot.node, LayoutFields::NoField(spot.node.name(), name));
}

// Sets the attributes that the text of this name has in the file of styles. Gives false if there is no such text.
bool LayoutBuilder::SetStyle(const LayoutSpot& spot, std::string_view name) {
  static const std::string STYLES = "UI/Parts/TextStyles";
  if (!styles.first_child()) {
    styles.load_string(Resources::Read(STYLES, ".xml").c_str());
    file.parts.push_back(STYLES);
  }
  const pugi::xml_node style = styles.first_child().find_child_by_attribute("name", std::string(name).c_str());
  for (const pugi::xml_attribute attribute : style.attributes())
    if (std::string_view(attribute.name()) != "name") Set(spot, attribute.name(), attribute.value());
  return bool(style);
}

bool LayoutBuilder::SetLasting(Object* object, std::string_view value) {
  bool isLasting = false;
  if (!FromText(value, isLasting)) return false;
  if (isLasting) file.lasting.push_back(object);
  return true;
}

// A component's own switch.
bool LayoutBuilder::SetEnabled(const LayoutSpot& spot, std::string_view type, std::string_view value) {
  bool isEnabled = true;
  if (!FromText(value, isEnabled)) return false;
  const std::vector<Component*>& components = spot.object->Components();
  const auto found = std::ranges::find_if(components, [&](const Component* each) { return each->Type().name == type; });
  if (found != components.end()) (*found)->SetEnabled(isEnabled);
  else faults.Report(spot.node, "there is no component to switch off");
  return true;
}

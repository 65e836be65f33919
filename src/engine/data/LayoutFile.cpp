// Builds the template from the XML of a layout. Layouts.h explains all words that may stand in such a file.
#include "engine/data/LayoutFile.h"

#include "engine/core/Text.h"
#include "engine/data/LayoutField.h"
#include "engine/data/LayoutLinks.h"
#include "engine/data/LayoutPlace.h"
#include "engine/data/Resources.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/MethodCall.h"
#include "engine/scene/ObjectTree.h"
#include "engine/scene/TreeCopier.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace {
using Node = pugi::xml_node;
constexpr std::string_view FIELD_PREFIX = "field.";  // of elements that hold a list, map or record

std::string Misfit(std::string_view name, std::string_view value) {
  return "\"" + std::string(value) + "\" does not fit " + std::string(name);
}
std::string NoField(std::string_view type, std::string_view name) {
  return std::string(type) + " has no field \"" + std::string(name) + "\". Is it in FIELDS_OF?";
}

// Builds a LayoutFile from one XML text. Build parses it and checks its depth, then Create makes
// an object for an element and calls itself for the elements below it: components first, then
// attributes, then children. Links are only gathered on the way and connected at the end. A
// builder serves for one file, since Build moves the result out of it.
class LayoutBuilder {
 public:
  // faults keeps references to both strings, so they must outlive the builder.
  LayoutBuilder(const std::string& name, const std::string& xml) : xml(xml), faults(name, xml) { file.name = name; }

  LayoutFile Build() {
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
    if (!result) {
      faults.ReportAt(result.offset, result.description());
      return std::move(file);
    }
    const Node node = document.document_element();
    if (const Node deep = FindTooDeep(node)) {
      faults.Report(deep, "objects lie too deep in each other");
      return std::move(file);
    }
    Object* top = Create(node, nullptr);
    file.top = top;
    // UI/Shop/Card gives the name Card. Without a slash, rfind gives npos, which becomes 0 when 1
    // is added, so the whole name stays.
    if (!node.attribute("name")) top->name = file.name.substr(file.name.rfind('/') + 1);
    // Connecting waits until the whole tree stands, so that a link can lead to an object further
    // down in the file. The tree is told that it is loaded only after that.
    file.unbound = links.Connect(top);
    LifeCycle::TellLoaded(top);
    return std::move(file);
  }

 private:
  // The first element that lies too deep for the functions below, which call themselves for each child. This one must not do
  // so.
  static Node FindTooDeep(Node top) {
    constexpr int DEEPEST = 200;
    int depth = 0;
    for (Node at = top; at;) {
      // The top has depth 0, so a node at depth 200 still passes and one at 201 is given back.
      if (depth > DEEPEST) return at;
      if (const Node child = at.first_child()) {
        at = child;
        depth++;
        continue;
      }
      // Climbs from a node without children until there is a sibling to go on with. Stopping at
      // the top keeps the walk inside this tree.
      while (at != top && !at.next_sibling()) {
        at = at.parent();
        depth--;
      }
      if (at == top) break;
      at = at.next_sibling();
    }
    return {};
  }

  // ---- Objects

  Object* Create(Node node, Object* parent) {
    const bool usesFile = bool(node.attribute("use"));
    const std::string name = node.attribute("name").as_string(node.name());
    // CopyFile gives null once it has reported a missing layout. A new object then takes the place
    // of the copy, so that the attributes and children of this element are still read and their
    // faults reported too.
    Object* object = usesFile ? CopyFile(node, parent, node.attribute("use").value()) : nullptr;
    if (!object) {
      object = parent ? Object::Create(name, parent) : Object::CreateTemplate(name);
      if (NeedsRect(node, parent)) object->MakeRect();
    }
    object->name = name;
    if (node.attribute("name")) links.AddName(node, object);

    // Attributes can set fields of components, so the components must be there first. The size of
    // the picture comes after both, since attributes may choose the picture and the anchors.
    AddComponents(node, object);
    SetAttributes(node, object);
    const bool hasOwnSize = usesFile || node.attribute("size");
    if (!hasOwnSize) TakeSizeOfPicture(object);

    // Elements written inside one that uses a layout go into the object named content of that
    // layout, or straight under the copy if it has none.
    Object* content = usesFile ? object->FindDeep("content") : nullptr;
    for (const Node child : node.children()) {
      if (child.type() != pugi::node_element) continue;
      const std::string_view tag = child.name();
      if (tag.starts_with(FIELD_PREFIX)) SetFieldElement(node, object, child, tag.substr(FIELD_PREFIX.size()));
      else Create(child, content ? content : object);
    }
    return object;
  }

  // For use="…". Null when there is no such file.
  Object* CopyFile(Node node, Object* parent, const std::string& name) {
    const LayoutFile* part = LayoutFile::Find(name);
    if (!part || !part->top) {
      faults.Report(node, "there is no layout \"" + name + "\"");
      return nullptr;
    }
    // Takes over the parts of the part as well, so that files used only indirectly are listed too.
    // A layout that is used twice is listed twice.
    file.parts.push_back(part->name);
    file.parts.insert(file.parts.end(), part->parts.begin(), part->parts.end());
    Object* copy = TreeCopier::Copy(part->top);
    if (parent) ObjectTree::Join(copy, parent);
    else ObjectTree::BecomeTemplate(copy);
    // place counts objects in the order of AllInTree, so 0 is the top of the copy. This must
    // happen before Create adds children to the copy, because they would shift the numbers.
    const std::vector<Object*> all = AllInTree(copy);
    for (const LayoutFile::Unbound& each : part->unbound) links.AddNameInPart(node, all[size_t(each.place)], each.key);
    return copy;
  }

  // A child follows its parent: below a rectangle, new objects get one too. For a top object the
  // folder decides, so UI/Shop has a rectangle and Levels/First has none. A Canvas element gets
  // one anywhere.
  bool NeedsRect(Node node, const Object* parent) const {
    static const TypeInfo* canvas = TypeInfo::Find("Canvas");
    const bool isInMenu = parent ? parent->HasRect() : file.name.starts_with("UI/");
    if (isInMenu) return true;
    const TypeInfo* type = TypeInfo::Find(node.name());
    return type && canvas && type->Is(*canvas);
  }

  void AddComponents(Node node, Object* object) {
    const std::string_view tag = node.name();
    if (tag != "Object" && tag != "Scene") AddComponent(node, object, tag);
    for (const std::string& type : Text::Split(node.attribute("with").value(), ','))
      if (!Text::Trim(type).empty()) AddComponent(node, object, Text::Trim(type));
  }

  void AddComponent(Node node, Object* object, std::string_view name) {
    const TypeInfo* type = TypeInfo::Find(name);
    if (!type || !type->createComponent) return faults.Report(node, "there is no component \"" + std::string(name) + "\"");
    for (Component* component : object->Components())
      if (component->Type().Is(*type)) return;  // it came with the file that this object uses
    Component* added = object->AddByType(*type);

    // Pictures and texts let touches through, unless the object also has a component that takes them, such as a button.
    if (auto* seen = ComponentAs<Graphic>(added)) seen->catchesTouches = false;
    // This looks at the whole object after each component that is added, so their order doesn't
    // matter. If an image comes first, it is set to false; when a button follows, the image is
    // found here again and set to true.
    auto* graphic = object->Get<Graphic>();
    if (graphic && TakesTouches(object)) graphic->catchesTouches = true;
  }

  static bool TakesTouches(const Object* object) {
    return std::ranges::any_of(object->Components(), [](Component* component) {
      return ComponentAs<IPointerDown>(component) || ComponentAs<IPointerClick>(component) || ComponentAs<IDrag>(component);
    });
  }

  // A picture is as large as it was drawn, unless it grows with its parent.
  static void TakeSizeOfPicture(Object* object) {
    Image* image = object->HasRect() ? object->Get<Image>() : nullptr;
    // Equal anchors mean that the object doesn't grow with its parent. If they differ in x or y
    // alone, the picture's size is already left out.
    const bool hasFixedSize = image && object->Layout().anchorMin == object->Layout().anchorMax;
    if (hasFixedSize) ChangeInPlace(object, [&] { image->SetNativeSize(); });
  }

  // ---- Attributes

  void SetAttributes(Node node, Object* object) {
    const auto isForCreate = [](std::string_view name) {
      return name == "name" || name == "key" || name == "use" || name == "with";
    };
    // Styles come first, so that the other attributes can differ from them. Anchors do, too, since they decide what a size
    // means.
    const auto comesFirst = [](std::string_view name) {
      // Only the part behind the last dot counts, so title.style comes early as well. Without a
      // dot, npos + 1 is 0 and the whole name is compared.
      const std::string_view last = name.substr(name.rfind('.') + 1);
      return last == "at" || last == "style";
    };
    for (const pugi::xml_attribute attribute : node.attributes())
      if (comesFirst(attribute.name())) Set(node, object, attribute.name(), attribute.value());
    for (const pugi::xml_attribute attribute : node.attributes())
      if (!comesFirst(attribute.name()) && !isForCreate(attribute.name())) Set(node, object, attribute.name(), attribute.value());
  }

  // The name may be one of the object's own attributes, a field of a component, or lead to a part: "title.term".
  void Set(Node node, Object* object, std::string_view name, std::string_view value) {
    // The first meaning that fits wins: the object's own attribute, a field, an object below, then
    // the switch of a component. For title.term, if no component has such a field, FindDeep looks
    // for the object title and term is set on that one, by the same steps. So a component's own
    // field named enabled goes before the switch.
    if (SetOfObject(node, object, name, value)) return;
    if (const LayoutField field = FindField(node, object, name)) return SetField(node, object, field, value);
    const size_t dot = name.find('.');
    Object* part = dot == name.npos ? nullptr : object->FindDeep(name.substr(0, dot));
    if (part) return Set(node, part, name.substr(dot + 1), value);
    if (name == "enabled") return SetEnabled(node, object, node.name(), value);
    if (name.ends_with(".enabled")) return SetEnabled(node, object, name.substr(0, dot), value);
    faults.Report(node, NoField(node.name(), name));
  }

  // A component's own switch.
  void SetEnabled(Node node, Object* object, std::string_view type, std::string_view value) {
    bool isEnabled = true;
    if (!FromText(value, isEnabled)) faults.Report(node, Misfit("enabled", value));
    for (Component* component : object->Components())
      if (component->Type().name == type) return component->SetEnabled(isEnabled);
    faults.Report(node, "there is no component to switch off");
  }

  // Gives false when this is no attribute of the object itself.
  bool SetOfObject(Node node, Object* object, std::string_view name, std::string_view value) {
    using Setter = bool (LayoutBuilder::*)(Node node, Object* object, std::string_view value);
    static constexpr std::pair<std::string_view, Setter> SETTERS[] = {
        {"style", &LayoutBuilder::SetStyle},
        {"tag", &LayoutBuilder::SetTag},
        {"physicsLayer", &LayoutBuilder::SetPhysicsLayer},
        {"active", &LayoutBuilder::SetActive},
        {"lasting", &LayoutBuilder::SetLasting},
        {"angle", &LayoutBuilder::SetAngle},
        {"scale", &LayoutBuilder::SetScale},
        {"pos", &LayoutBuilder::SetPlace},
        {"at", &LayoutBuilder::SetAnchors},
        {"size", &LayoutBuilder::SetSize},
        {"pivot", &LayoutBuilder::SetPivot},
    };
    // Pictures outside menus have no rectangle, but a field `size` of their own.
    if (name == "size" && !object->HasRect() && FindField(node, object, name)) return false;
    // A name from the table counts as handled even if its value doesn't fit. Giving false here
    // would make Set go on and look for a field of that name, after the misfit was already
    // reported.
    for (const auto& [attribute, setter] : SETTERS) {
      if (attribute != name) continue;
      const bool fits = (this->*setter)(node, object, value);
      if (!fits) faults.Report(node, Misfit(name, value));
      return true;
    }
    return false;
  }

  // Each of these gives false when the value doesn't fit.

  // Sets the attributes that the text of this name has in the file of styles.
  bool SetStyle(Node node, Object* object, std::string_view name) {
    static const std::string FILE = "UI/Parts/TextStyles";
    // Loads the styles once and lists their file among the parts then, so a layout without styles
    // doesn't depend on it.
    if (!styles.first_child()) {
      styles.load_string(Resources::Read(FILE, ".xml").c_str());
      file.parts.push_back(FILE);
    }
    // The attributes of a style go through Set, so it can hold whatever an element can. An unknown
    // name gives an empty node: the loop does nothing, and the false at the end gets reported.
    const Node style = styles.first_child().find_child_by_attribute("name", std::string(name).c_str());
    for (const pugi::xml_attribute attribute : style.attributes())
      if (std::string_view(attribute.name()) != "name") Set(node, object, attribute.name(), attribute.value());
    return bool(style);
  }
  bool SetTag(Node, Object* object, std::string_view value) {
    object->tag = value;
    return true;
  }
  bool SetPhysicsLayer(Node, Object* object, std::string_view value) { return FromText(value, object->physicsLayer); }
  bool SetActive(Node, Object* object, std::string_view value) {
    bool isActive = true;
    const bool fits = FromText(value, isActive);
    object->SetActive(isActive);
    return fits;
  }
  bool SetLasting(Node, Object* object, std::string_view value) {
    bool isLasting = false;
    const bool fits = FromText(value, isLasting);
    if (isLasting) file.lasting.push_back(object);
    return fits;
  }
  bool SetAngle(Node, Object* object, std::string_view value) {
    float degrees = 0;
    const bool fits = FromText(value, degrees);
    object->SetLocalAngle(degrees);
    return fits;
  }
  bool SetScale(Node, Object* object, std::string_view value) {
    Vec3 scale(1, 1, 1);
    const bool fits = FromText(value, scale);
    object->SetLocalScale(scale);
    return fits;
  }
  bool SetPlace(Node, Object* object, std::string_view value) {
    Vec3 place = object->LocalPosition();  // keeps the drawing depth if the value has two numbers
    const bool fits = FromText(value, place);
    object->SetLocalPosition(place);
    if (object->HasRect()) SetWayFromParent(object, place);
    return fits;
  }
  bool SetAnchors(Node, Object* object, std::string_view value) {
    // Anchors need a rectangle, so an object outside menus gets one here. Since this attribute
    // comes first, a size on the same element then means the rectangle, and no longer a picture's
    // own field.
    object->MakeRect();
    Vec2 min, max;
    if (!ReadAnchors(value, min, max)) return false;
    ChangeInPlace(object, [&] {
      // A side that begins to grow with the parent is as long as the parent's.
      const LayoutRect& before = object->Layout();
      // Along a side that grows, sizeDelta is the difference from the parent's length. Take a size
      // of 100 by 50 with equal anchors: if the new ones differ in x only, it becomes 0 by 50.
      // Keeping the 100 would make the object 100 wider than its parent. A side that grew before
      // keeps its difference.
      Vec2 size = before.sizeDelta;
      if (min.x != max.x && before.anchorMin.x == before.anchorMax.x) size.x = 0;
      if (min.y != max.y && before.anchorMin.y == before.anchorMax.y) size.y = 0;
      object->SetAnchors(min, max);
      object->SetSizeDelta(size);
    });
    return true;
  }
  bool SetSize(Node, Object* object, std::string_view value) {
    object->MakeRect();
    Vec2 size;
    if (!FromText(value, size)) return false;
    ChangeInPlace(object, [&] { object->SetSizeDelta(size); });
    return true;
  }
  bool SetPivot(Node, Object* object, std::string_view value) {
    object->MakeRect();
    Vec2 pivot;
    if (!FromText(value, pivot)) return false;
    ChangeInPlace(object, [&] { object->SetPivot(pivot); });
    return true;
  }

  // ---- Fields

  // For "field", "record.field" and "Component.field". The component that the element's tag names comes before the others.
  LayoutField FindField(Node node, Object* object, std::string_view name) const {
    // Only a component of the named type loses the prefix: for Image.color, an Image is asked for
    // color, any other component for the path Image.color. If the word before the dot is no type,
    // as in a record's field, all are asked for the full path.
    const size_t dot = name.find('.');
    const TypeInfo* named = dot == name.npos ? nullptr : TypeInfo::Find(name.substr(0, dot));
    const auto findIn = [&](Component* component) {
      const bool isNamed = named && component->Type().Is(*named);
      return LayoutField(component, std::string(isNamed ? name.substr(dot + 1) : name));
    };
    const TypeInfo* tag = TypeInfo::Find(node.name());
    const auto isOfTag = [&](const Component* component) { return tag && component->Type().Is(*tag); };
    for (Component* component : object->Components())
      if (isOfTag(component))
        if (LayoutField found = findIn(component)) return found;
    for (Component* component : object->Components())
      if (!isOfTag(component))
        if (LayoutField found = findIn(component)) return found;
    return {};
  }

  void SetField(Node node, Object* object, const LayoutField& field, std::string_view text) {
    const ValueType& type = field.Type();
    // The object that a link leads to may not exist yet, so only the text is kept until Build
    // connects the links.
    if (type.kind == eKind::Ref) {
      links.AddLink(node, object, field, std::string(text));
    } else if (HoldsLinks(type)) {
      // A semicolon anywhere makes it the mark between items, and commas are then left to the
      // lists inside. For a list of lists, "a,b;c" gives the items "a,b" and "c", and the first is
      // split again at its comma.
      const char mark = text.find(';') == text.npos ? ',' : ';';
      const std::vector<std::string> paths = Text::Split(text, mark);
      // Must come before Item, because resizing can move the values. A type without resize keeps
      // its count, and the loop stops there.
      if (type.resize) type.resize(field.Value(), paths.size());
      for (size_t i = 0; i < paths.size() && i < type.count(field.Value()); i++)
        SetField(node, object, field.Item(i), Text::Trim(paths[i]));
    } else if (type.kind == eKind::Record && &type.record() == &MethodCall::StaticType()) {
      *static_cast<MethodCall*>(field.Value()) = MethodCall::Parse(text);
    } else if (!FromText(text, type, field.Value())) {
      const bool isMissing = type.kind == eKind::Resource;
      faults.Report(node, isMissing ? "there is no " + std::string(type.target) + " \"" + std::string(text) + "\""
                                    : Misfit(field.Name(), text));
    }
  }

  // ---- Lists, maps and records that are written as elements: <field.prizes><PrizeInfo icon="…"/></field.prizes>

  void SetFieldElement(Node node, Object* object, Node element, std::string_view name) {
    const LayoutField field = FindField(node, object, name);
    if (field) SetItems(element, object, field);
    else faults.Report(element, NoField(node.name(), name));
  }

  void SetItems(Node element, Object* object, const LayoutField& field) {
    const ValueType& type = field.Type();
    const auto items = element.children();
    // With the options used here, pugixml drops comments and blank text between elements, so the
    // children counted are the items.
    const auto count = size_t(std::distance(items.begin(), items.end()));
    switch (type.kind) {
      case eKind::Map:
        // A new key can shift the other entries, so each index is used at once, before the next
        // key goes in. For a text that is no key, InsertKey has already reported the fault and the
        // item is left out.
        for (const Node item : items) {
          const int entry = InsertKey(field, item.attribute("key").value(), item, faults);
          if (entry >= 0) SetItem(item, object, field.Item(size_t(entry)));
        }
        return;
      // The list gets its full length before any item is read, since growing it later would end
      // the pointers to its values. An array keeps its length: with fewer items, the rest of it
      // stays as it was.
      case eKind::List: type.resize(field.Value(), count); break;
      case eKind::Array:
        if (count > type.count(field.Value())) return faults.Report(element, "too many items in " + field.Name());
        break;
      default: return SetItem(element, object, field);
    }
    size_t index = 0;
    for (const Node item : items) {
      SetItem(item, object, field.Item(index));
      index++;
    }
  }

  // A record takes its fields from attributes and child elements, any other value its text or the attribute `value`.
  void SetItem(Node item, Object* object, const LayoutField& field) {
    const ValueType& type = field.Type();
    const bool isPointer = type.kind == eKind::Shared || type.kind == eKind::Optional;
    // An empty pointer or optional has no value to write to, so one is made first. One that is
    // already filled keeps its value, and the item changes only the fields it names.
    if (isPointer && type.count(field.Value()) == 0) type.resize(field.Value(), 1);
    const ValueType& inner = isPointer ? *type.item : type;
    if (inner.kind != eKind::Record) {
      // The attribute wins whenever it is present, even if it is empty; the text of the element
      // counts only without it.
      const auto value = item.attribute("value");
      return SetField(item, object, field, value ? value.value() : item.text().get());
    }

    const TypeInfo& record = inner.record();
    const auto findMember = [&](std::string_view name) {
      LayoutField found = field.Member(name);
      if (!found) faults.Report(item, NoField(record.name, name));
      return found;
    };
    for (const pugi::xml_attribute attribute : item.attributes()) {
      // In a map, key names the entry and SetItems has already used it, so it isn't reported as an
      // unknown field. If the record itself has a field key, that field is set as well.
      const bool isKeyOfMap = std::string_view(attribute.name()) == "key" && !record.FindField("key");
      if (isKeyOfMap) continue;
      if (const LayoutField found = findMember(attribute.name())) SetField(item, object, found, attribute.value());
    }
    for (const Node child : item.children()) {
      std::string_view name = child.name();
      // Inside a record the prefix may be left out: field.prizes and prizes lead to the same
      // member. SetItems then treats the child like a field element of an object, so lists and
      // records can lie in each other.
      if (name.starts_with(FIELD_PREFIX)) name.remove_prefix(FIELD_PREFIX.size());
      if (const LayoutField found = findMember(name)) SetItems(child, object, found);
    }
  }

  const std::string& xml;
  // Must stay above links, which is made from it: members are set up in the order in which they
  // stand here.
  LayoutFaults faults;
  LayoutFile file;
  LayoutLinks links{faults};
  pugi::xml_document styles;  // read when a style is first needed
};
}  // namespace

LayoutFile LayoutFile::Read(const std::string& name, const std::string& xml) { return LayoutBuilder(name, xml).Build(); }

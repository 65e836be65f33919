#include "engine/data/LayoutFile.h"

#include <pugixml.hpp>
#include <set>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/MethodCall.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace {
using Node = pugi::xml_node;

struct AnchorWord {
  const char* word;
  Vec2 min, max;
};
constexpr AnchorWord ANCHORS[] = {
    {"center", {0.5f, 0.5f}, {0.5f, 0.5f}},
    {"top", {0.5f, 1}, {0.5f, 1}},
    {"bottom", {0.5f, 0}, {0.5f, 0}},
    {"left", {0, 0.5f}, {0, 0.5f}},
    {"right", {1, 0.5f}, {1, 0.5f}},
    {"topLeft", {0, 1}, {0, 1}},
    {"topRight", {1, 1}, {1, 1}},
    {"bottomLeft", {0, 0}, {0, 0}},
    {"bottomRight", {1, 0}, {1, 0}},
    {"fill", {0, 0}, {1, 1}},
    {"fillTop", {0, 1}, {1, 1}},
    {"fillBottom", {0, 0}, {1, 0}},
    {"fillLeft", {0, 0}, {0, 1}},
    {"fillRight", {1, 0}, {1, 1}},
    {"fillX", {0, 0.5f}, {1, 0.5f}},
    {"fillY", {0.5f, 0}, {0.5f, 1}},
};

bool ReadAnchors(std::string_view text, Vec2& min, Vec2& max) {
  for (const AnchorWord& each : ANCHORS)
    if (text == each.word) {
      min = each.min;
      max = each.max;
      return true;
    }
  Vec4 both;
  if (std::count(text.begin(), text.end(), ',') == 3 && FromText(text, both)) {
    min = {both.x, both.y};
    max = {both.z, both.w};
    return true;
  }
  if (!FromText(text, min)) return false;
  max = min;
  return true;
}

// Places are kept as the way from a point of the parent to the same point of the object, which no pivot changes.
struct Placing {
  Object* object;
  Vec2 way;

  Vec2 Middle() const { return (object->Layout().anchorMin + object->Layout().anchorMax) * 0.5f; }
  explicit Placing(Object* object) : object(object) {
    const LayoutRect& rect = object->Layout();
    way = rect.position - (rect.pivot - Middle()) * rect.sizeDelta;
  }
  ~Placing() {
    const LayoutRect& rect = object->Layout();
    object->SetAnchoredPosition(way + (rect.pivot - Middle()) * rect.sizeDelta);
  }
};

std::vector<Object*> AllBelow(Object* top) {
  std::vector<Object*> all;
  auto visit = [&](auto& self, Object* at) -> void {
    all.push_back(at);
    for (Object* child : at->Children()) self(self, child);
  };
  visit(visit, top);
  return all;
}

// On the object, or on the nearest one below it.
Component* FindComponent(const Object* object, const TypeInfo& type) {
  for (Component* component : object->Components())
    if (component->Type().Is(type)) return component;
  for (Object* child : object->Children())
    if (Component* found = FindComponent(child, type)) return found;
  return nullptr;
}

bool HoldsLinks(const ValueType& type) {
  return type.kind == eKind::Ref || ((type.kind == eKind::List || type.kind == eKind::Array) && HoldsLinks(*type.item));
}

// A value in a component, also deep inside it. Lists may move their items, so what is needed later is found by its path.
struct Target {
  Component* component = nullptr;
  std::string path;
  ValuePlace place;

  explicit operator bool() const { return bool(place); }
  const ValueType& Type() const { return *place.type; }
  void* Value() const { return place.value; }
  std::string Name() const { return component->Type().name + "." + path; }

  static Target Of(Component* component, std::string path) {
    ValuePlace place = FindValue(component->Type(), component, path);
    return {component, std::move(path), place};
  }
  Target Again() const { return Of(component, path); }
  Target Member(std::string_view name) const { return Of(component, path + "." + std::string(name)); }
  Target Item(size_t index) const { return Member(std::to_string(index)); }
};

class Builder {
 public:
  Builder(const std::string& name, const std::string& xml) : xml(xml) { file.name = name; }

  LayoutFile Build() {
    pugi::xml_document document;
    pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
    if (!result) {
      ReportAt(result.offset, result.description());
      return std::move(file);
    }
    Node node = document.document_element();
    if (Node deep = TooDeep(node)) {
      Report(deep, "objects lie too deep in each other");
      return std::move(file);
    }
    Object* top = Create(node, nullptr);
    file.top = top;
    if (!node.attribute("name")) top->name = file.name.substr(file.name.rfind('/') + 1);
    for (const Link& link : links) Resolve(link);
    BindNames();
    LifeCycle::TellLoaded(top);
    return std::move(file);
  }

 private:
  // The first node below so many others, if there is one.
  static Node TooDeep(Node top) {
    constexpr int DEEPEST = 200;
    int depth = 0;
    for (Node at = top; at;) {
      if (depth > DEEPEST) return at;
      if (Node child = at.first_child()) {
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
  void ReportAt(ptrdiff_t offset, const std::string& what) const {
    auto end = xml.begin() + std::clamp<ptrdiff_t>(offset, 0, ptrdiff_t(xml.size()));
    Log::Error(file.name + ".xml:" + std::to_string(1 + std::count(xml.begin(), end, '\n')) + ": " + what);
  }
  void Report(Node node, const std::string& what) const { ReportAt(node.offset_debug(), what); }

  // ---- Objects

  Object* Create(Node node, Object* parent) {
    std::string name = node.attribute("name").as_string(node.name());
    Object* object = nullptr;
    if (auto part = node.attribute("use")) object = CreateFrom(node, parent, part.value());
    if (!object) {
      object = parent ? Object::Create(name, parent) : Object::CreateTemplate(name);
      if (NeedsRect(node, parent)) object->MakeRect();
    }
    object->name = name;
    if (node.attribute("name")) named.push_back({node, object, node.attribute("key").value()});

    if (std::string_view(node.name()) != "Object" && std::string_view(node.name()) != "Scene")
      AddComponent(node, object, node.name());
    for (const std::string& type : Text::Split(node.attribute("with").value(), ','))
      if (!Text::Trim(type).empty()) AddComponent(node, object, Text::Trim(type));

    // Styles first, so that the others can differ from them; anchors too: they decide what a size means.
    for (bool early : {true, false})
      for (pugi::xml_attribute attribute : node.attributes()) {
        std::string_view word = attribute.name(), last = word.substr(word.rfind('.') + 1);
        if (word == "name" || word == "key" || word == "use" || word == "with") continue;
        if ((last == "at" || last == "style") == early) Set(node, object, word, attribute.value());
      }

    // Pictures are as large as they were drawn, unless told.
    Image* image = node.attribute("use") || node.attribute("size") || !object->HasRect() ? nullptr : object->Get<Image>();
    if (image && object->Layout().anchorMin == object->Layout().anchorMax) {
      Placing placing(object);
      image->SetNativeSize();
    }

    Object* inside = node.attribute("use") ? object->FindDeep("content") : nullptr;
    for (Node child : node.children()) {
      std::string_view tag = child.name();
      if (child.type() != pugi::node_element) continue;
      if (!tag.starts_with("field.")) Create(child, inside ? inside : object);
      else if (Target target = FindTarget(node, object, tag.substr(6))) SetItems(child, object, target);
      else Report(child, std::string(node.name()) + " has no field \"" + std::string(tag.substr(6)) + "\". Is it in FIELDS_OF?");
    }
    return object;
  }

  Object* CreateFrom(Node node, Object* parent, const std::string& name) {
    const LayoutFile* part = LayoutFile::Find(name);
    if (!part || !part->top) {
      Report(node, "there is no layout \"" + name + "\"");
      return nullptr;
    }
    file.parts.push_back(part->name);
    file.parts.insert(file.parts.end(), part->parts.begin(), part->parts.end());
    Object* copy = LifeCycle::CopyWhole(part->top);
    LifeCycle::JoinTemplate(copy, parent);
    std::vector<Object*> all = AllBelow(copy);
    for (const LayoutFile::Unbound& each : part->unbound) namedInParts.push_back({node, all[size_t(each.place)], each.key});
    return copy;
  }

  bool NeedsRect(Node node, const Object* parent) const {
    static const TypeInfo* canvas = TypeInfo::Find("Canvas");
    if (parent ? parent->HasRect() : file.name.starts_with("UI/")) return true;
    const TypeInfo* type = TypeInfo::Find(node.name());
    return type && canvas && type->Is(*canvas);
  }

  void AddComponent(Node node, Object* object, std::string_view name) {
    const TypeInfo* type = TypeInfo::Find(name);
    if (!type || !type->createComponent) return Report(node, "there is no component \"" + std::string(name) + "\"");
    for (Component* component : object->Components())
      if (component->Type().Is(*type)) return;  // from the part that it uses
    Component* added = object->AddByType(*type);
    // A button is touched on its own picture; what is only seen lets touches through.
    if (auto* seen = ComponentAs<Graphic>(added)) seen->catchesTouches = false;
    if (auto* graphic = object->Get<Graphic>(); graphic && TakesTouches(object)) graphic->catchesTouches = true;
  }

  static bool TakesTouches(const Object* object) {
    return std::ranges::any_of(object->Components(), [](Component* component) {
      return ComponentAs<IPointerDown>(component) || ComponentAs<IPointerClick>(component) || ComponentAs<IDrag>(component);
    });
  }

  // ---- Attributes

  void Set(Node node, Object* object, std::string_view name, std::string_view value) {
    if (SetWord(node, object, name, value)) return;
    if (Target target = FindTarget(node, object, name)) return SetValue(node, object, target, value);
    size_t dot = name.find('.');
    if (dot != std::string_view::npos)
      if (Object* part = object->FindDeep(name.substr(0, dot))) return Set(node, part, name.substr(dot + 1), value);
    if (name == "enabled" || name.ends_with(".enabled")) return SetEnabled(node, object, name.substr(0, dot), value);
    Report(node, std::string(node.name()) + " has no field \"" + std::string(name) + "\". Is it in FIELDS_OF?");
  }

  // A component's own switch.
  void SetEnabled(Node node, Object* object, std::string_view type, std::string_view value) {
    bool enabled = true;
    if (!FromText(value, enabled)) Report(node, Misfit("enabled", value));
    for (Component* component : object->Components())
      if (component->Type().name == (type == "enabled" ? node.name() : type)) return component->SetEnabled(enabled);
    Report(node, "there is no component to switch off");
  }

  bool SetWord(Node node, Object* object, std::string_view name, std::string_view value) {
    bool ok = true;
    // In the world, a size is that of the picture.
    if (!object->HasRect() && name == "size" && FindTarget(node, object, name)) return false;
    if (name == "style") {
      ok = SetStyle(node, object, value);
    } else if (name == "tag") {
      object->tag = value;
    } else if (name == "physicsLayer") {
      ok = FromText(value, object->physicsLayer);
    } else if (name == "active") {
      bool active = true;
      ok = FromText(value, active);
      object->SetActive(active);
    } else if (name == "lasting") {
      bool lasting = false;
      ok = FromText(value, lasting);
      if (lasting) file.lasting.push_back(object);
    } else if (name == "angle") {
      float angle = 0;
      ok = FromText(value, angle);
      object->SetLocalAngle(angle);
    } else if (name == "scale") {
      Vec3 scale(1, 1, 1);
      ok = FromText(value, scale);
      object->SetLocalScale(scale);
    } else if (name == "pos") {
      Vec3 place = object->LocalPosition();
      ok = FromText(value, place);
      object->SetLocalPosition(place);
      if (object->HasRect()) Placing(object).way = place;
    } else if (name == "at" || name == "size" || name == "pivot") {
      object->MakeRect();
      Placing placing(object);
      if (name == "at") ok = SetAnchors(object, value);
      else if (Vec2 numbers; !(ok = FromText(value, numbers))) return Report(node, Misfit(name, value)), true;
      else if (name == "size") object->SetSizeDelta(numbers);
      else object->SetPivot(numbers);
    } else {
      return false;
    }
    if (!ok) Report(node, Misfit(name, value));
    return true;
  }
  static std::string Misfit(std::string_view name, std::string_view value) {
    return "\"" + std::string(value) + "\" does not fit " + std::string(name);
  }

  // Sets what the label of this name has in the file of styles.
  bool SetStyle(Node node, Object* object, std::string_view name) {
    static const std::string FILE = "UI/Parts/TextStyles";
    if (!styles.first_child()) {
      styles.load_string(Resources::Read(FILE, ".xml").c_str());
      file.parts.push_back(FILE);
    }
    Node style = styles.first_child().find_child_by_attribute("name", std::string(name).c_str());
    for (pugi::xml_attribute attribute : style.attributes())
      if (std::string_view(attribute.name()) != "name") Set(node, object, attribute.name(), attribute.value());
    return bool(style);
  }

  static bool SetAnchors(Object* object, std::string_view value) {
    Vec2 min, max, size = object->SizeDelta();
    if (!ReadAnchors(value, min, max)) return false;
    // A side that starts to grow with the parent is as long as that.
    const LayoutRect& before = object->Layout();
    if (min.x != max.x && before.anchorMin.x == before.anchorMax.x) size.x = 0;
    if (min.y != max.y && before.anchorMin.y == before.anchorMax.y) size.y = 0;
    object->SetAnchors(min, max);
    object->SetSizeDelta(size);
    return true;
  }

  // "field", "record.field", "Component.field". The component that the tag names comes first.
  Target FindTarget(Node node, Object* object, std::string_view name) {
    size_t dot = name.find('.');
    std::string_view head = name.substr(0, dot);
    const TypeInfo* tag = TypeInfo::Find(node.name());
    for (bool first : {true, false})
      for (Component* component : object->Components()) {
        const TypeInfo& type = component->Type();
        if (first != (tag && type.Is(*tag))) continue;
        bool named = dot != std::string_view::npos && TypeInfo::Find(head) && type.Is(*TypeInfo::Find(head));
        if (Target found = Target::Of(component, std::string(named ? name.substr(dot + 1) : name))) return found;
      }
    return {};
  }

  void SetValue(Node node, Object* object, const Target& target, std::string_view text) {
    const ValueType& type = target.Type();
    if (type.kind == eKind::Ref) {
      links.push_back({node, object, target, std::string(text)});
    } else if (HoldsLinks(type)) {
      std::vector<std::string> paths = Text::Split(text, text.find(';') == std::string_view::npos ? ',' : ';');
      if (type.resize) type.resize(target.Value(), paths.size());
      for (size_t i = 0; i < paths.size() && i < type.count(target.Value()); i++)
        SetValue(node, object, target.Item(i), Text::Trim(paths[i]));
    } else if (type.kind == eKind::Record && &type.record() == &MethodCall::StaticType()) {
      *static_cast<MethodCall*>(target.Value()) = MethodCall::Parse(text);
    } else if (!FromText(text, type, target.Value())) {
      Report(node, type.kind == eKind::Resource ? "there is no " + std::string(type.target) + " \"" + std::string(text) + "\""
                                                : Misfit(target.Name(), text));
    }
  }

  // ---- Lists, maps and records written as elements

  void SetItems(Node node, Object* object, const Target& target) {
    const ValueType& type = target.Type();
    if (type.kind != eKind::List && type.kind != eKind::Array && type.kind != eKind::Map) return SetItem(node, object, target);
    auto items = node.children();
    size_t count = size_t(std::distance(items.begin(), items.end())), i = 0;
    if (type.kind == eKind::List) type.resize(target.Value(), count);
    if (type.kind == eKind::Array && type.count(target.Value()) < count) return Report(node, "too many items in " + target.Name());
    for (Node item : items) {
      int place = type.kind == eKind::Map ? Insert(item, target, item.attribute("key").value()) : int(i++);
      if (place >= 0) SetItem(item, object, target.Item(size_t(place)));
    }
  }

  void SetItem(Node item, Object* object, const Target& target) {
    const ValueType& type = target.Type();
    bool pointer = type.kind == eKind::Shared || type.kind == eKind::Optional;
    const ValueType& inner = pointer ? *type.item : type;
    if (pointer && type.count(target.Value()) == 0) type.resize(target.Value(), 1);
    if (inner.kind != eKind::Record) {
      auto value = item.attribute("value");
      return SetValue(item, object, target, value ? value.value() : item.text().get());
    }
    auto find = [&](std::string_view name) {
      Target found = target.Member(name);
      if (!found) Report(item, inner.record().name + " has no field \"" + std::string(name) + "\". Is it in FIELDS_OF?");
      return found;
    };
    for (pugi::xml_attribute attribute : item.attributes()) {
      if (std::string_view(attribute.name()) == "key" && !inner.record().FindField("key")) continue;
      if (Target found = find(attribute.name())) SetValue(item, object, found, attribute.value());
    }
    for (Node child : item.children()) {
      std::string_view tag = child.name();
      if (Target found = find(tag.starts_with("field.") ? tag.substr(6) : tag)) SetItems(child, object, found);
    }
  }

  // Makes sure that a map has this key, and gives its place; -1 when the text is no key.
  int Insert(Node node, const Target& map, std::string_view key) {
    struct Work {
      const ValueType& type;
      void* map;
      std::string_view key;
      int place;
    } work{map.Type(), map.Value(), key, -1};
    map.Type().key->withNew([](void* made, void* context) {
      Work& work = *static_cast<Work*>(context);
      if (!FromText(work.key, *work.type.key, made)) return;
      void* value = work.type.insert(work.map, made);
      while (work.type.at(work.map, size_t(++work.place)) != value) {
      }
    }, &work);
    if (work.place < 0) Report(node, "\"" + std::string(key) + "\" is no key of " + map.Name());
    return work.place;
  }

  // ---- Links and names, when the whole tree stands

  struct Link {
    Node node;
    Object* from;
    Target target;
    std::string path;
  };
  struct Named {
    Node node;
    Object* object;
    std::string key;
  };

  void Resolve(const Link& link) {
    if (link.path.empty()) return;
    Object* found = link.path == "."      ? link.from
                    : link.path == "/"    ? file.top.Get()
                    : link.path[0] == '/' ? file.top->Find(std::string_view(link.path).substr(1))
                                          : link.from->Find(link.path);
    if (!found) found = link.from->FindDeep(link.path);
    if (!found)
      if (const LayoutFile* other = LayoutFile::Find(link.path)) found = other->top;
    if (!found) return Report(link.node, "nothing is at \"" + link.path + "\" for " + link.target.Name());
    if (Target target = link.target.Again()) Point(link.node, target, found);
  }

  void Point(Node node, const Target& target, Object* to) {
    std::string_view wanted = target.Type().target;
    Tracked* found = to;
    if (wanted != "Object") {
      const TypeInfo* type = TypeInfo::Find(wanted);
      found = type ? FindComponent(to, *type) : nullptr;
    }
    if (found) *static_cast<Handle*>(target.Value()) = found->GetHandle();
    else Report(node, target.Name() + " takes a " + std::string(wanted) + ", and \"" + to->name + "\" has none");
  }

  void BindNames() {
    std::vector<Object*> all = AllBelow(file.top);
    auto leave = [&](const Named& each) {
      auto place = std::find(all.begin(), all.end(), each.object);
      if (place != all.begin()) file.unbound.push_back({int(place - all.begin()), each.key});
    };
    for (const Named& each : named)
      if (!Bind(each, false)) leave(each);
    // Names inside parts take what is left.
    for (const Named& each : namedInParts)
      if (!Bind(each, true)) leave(each);
  }

  // False when no parent has a field of this name.
  bool Bind(const Named& each, bool inPart) {
    for (Object* at = each.object->Parent(); at; at = at->Parent())
      for (Component* component : at->Components()) {
        Target target = Target::Of(component, each.object->name);
        if (target && BindTo(each, target, inPart)) return true;
      }
    return false;
  }

  bool BindTo(const Named& each, const Target& target, bool inPart) {
    const ValueType& type = target.Type();
    switch (type.kind) {
      case eKind::Ref:
        if (!RefTable::Find(*static_cast<Handle*>(target.Value()))) Point(each.node, target, each.object);
        else if (!inPart && bound.contains({target.component, target.path}))
          Report(each.node, "a second \"" + each.object->name + "\"");
        bound.insert({target.component, target.path});
        return true;
      case eKind::List: {
        if (inPart || !HoldsLinks(type)) return false;
        size_t count = type.count(target.Value());
        type.resize(target.Value(), count + 1);
        Point(each.node, target.Item(count), each.object);
        return true;
      }
      case eKind::Array:
        if (inPart || !HoldsLinks(type)) return false;
        for (size_t i = 0; i < type.count(target.Value()); i++) {
          Target item = target.Item(i);
          if (RefTable::Find(*static_cast<Handle*>(item.Value()))) continue;
          Point(each.node, item, each.object);
          return true;
        }
        Report(each.node, target.Name() + " is full");
        return true;
      case eKind::Map:
        if (inPart || !HoldsLinks(*type.item)) return false;
        if (int place = Insert(each.node, target, each.key); place >= 0) BindTo(each, target.Item(size_t(place)), inPart);
        return true;
      default: return false;
    }
  }

  const std::string& xml;
  LayoutFile file;
  pugi::xml_document styles;
  std::vector<Link> links;
  std::vector<Named> named, namedInParts;
  std::set<std::pair<Component*, std::string>> bound;
};
}  // namespace

LayoutFile LayoutFile::Read(const std::string& name, const std::string& xml) { return Builder(name, xml).Build(); }

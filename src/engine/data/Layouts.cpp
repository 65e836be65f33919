#include "engine/data/Layouts.h"

#include "engine/core/Log.h"
#include "engine/data/LayoutFile.h"
#include "engine/data/Resources.h"
#include "engine/scene/MethodCall.h"

Event<std::string> Layouts::OnChanged;

namespace {
const std::string EXTENSION = ".xml";
std::unordered_map<std::string, std::unique_ptr<LayoutFile>> layouts;
// Versions before a change. They stand in while the new one is broken, and what was made from them still refers to them.
std::unordered_map<std::string, std::unique_ptr<LayoutFile>> before;
std::vector<std::string> reading;

bool Uses(const LayoutFile& file, const std::string& part) {
  return std::find(file.parts.begin(), file.parts.end(), part) != file.parts.end();
}

void FileChanged(std::string name, std::string extension) {
  if (extension != EXTENSION) return;
  std::vector<std::string> changed;
  for (auto& [other, file] : layouts)
    if (other == name || Uses(*file, name)) changed.push_back(other);
  for (const std::string& each : changed) {
    before[each] = std::move(layouts[each]);
    layouts.erase(each);
  }
  for (const std::string& each : changed) Layouts::OnChanged(each);
}
const bool listening = (Resources::OnFileChanged.Add(&FileChanged), true);
}  // namespace

const LayoutFile* LayoutFile::Find(const std::string& name) {
  if (auto found = layouts.find(name); found != layouts.end()) return found->second.get();
  if (!Resources::Exists(name, EXTENSION)) return name.starts_with("UI/") ? nullptr : Find("UI/" + name);
  if (std::find(reading.begin(), reading.end(), name) != reading.end()) {
    Log::Error(name + EXTENSION + " uses itself");
    return nullptr;
  }
  reading.push_back(name);
  auto file = std::make_unique<LayoutFile>(Read(name, Resources::Read(name, EXTENSION)));
  reading.pop_back();
  if (auto old = before.find(name); !file->top && old != before.end()) *file = *old->second;
  return (layouts[name] = std::move(file)).get();
}

Object* Layouts::Load(std::string_view name) {
  const LayoutFile* file = LayoutFile::Find(std::string(name));
  if (!file) Log::Warning("missing: layout \"" + std::string(name) + "\"");
  return file ? file->top.Get() : nullptr;
}

bool Layouts::Exists(std::string_view name) { return Resources::Exists(name, EXTENSION); }

Object* Layouts::Parse(std::string_view xml, const std::string& name) { return LayoutFile::Read(name, std::string(xml)).top; }

// ---- Links that nothing fills

namespace {
struct OpenLinkSearch {
  const Object* object;
  std::vector<std::string>& open;

  void Look(const ValueType& type, void* value, const std::string& place) {
    switch (type.kind) {
      case eKind::Ref:
        if (!RefTable::Find(*static_cast<Handle*>(value))) open.push_back(place);
        break;
      case eKind::Record:
        if (&type.record() == &MethodCall::StaticType()) {
          const MethodCall& call = *static_cast<MethodCall*>(value);
          if (call && !call.Target(object)) open.push_back(place + " calls " + call.method + ", which nobody has");
        }
        LookIn(type.record(), value, place);
        break;
      case eKind::List:
      case eKind::Array:
      case eKind::Map:
        for (size_t i = 0, count = type.count(value); i < count; i++)
          Look(*type.item, type.at(value, i), place + "." + std::to_string(i));
        break;
      default: break;
    }
  }
  void LookIn(const TypeInfo& type, void* record, const std::string& place) {
    for (uint32_t index : type.refFields) {
      const FieldInfo& field = type.fields[index];
      if (!field.optional) Look(*field.type, field.In(record), place + "." + field.name);
    }
  }
};
}  // namespace

std::vector<std::string> Layouts::OpenLinks(const Object* layout) {
  std::vector<std::string> open;
  auto visit = [&](auto& self, const Object* at) -> void {
    for (Component* component : at->Components())
      OpenLinkSearch{at, open}.LookIn(component->Type(), component, at->Path() + " " + component->Type().name);
    for (Object* child : at->Children()) self(self, child);
  };
  visit(visit, layout);
  return open;
}

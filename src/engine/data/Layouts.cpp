/*
 * Keeps each layout file that has been read in memory and gives out its top object as a template.
 * Find answers from the map or reads the file, and reading can come back to Find for the files
 * that it uses. When a file changes, the layouts built on it move to oldLayouts and listeners are
 * told; the next Find reads afresh, and falls back on the old version if the new one has no top.
 * OpenLinks stands apart: it walks a finished tree and collects links that lead nowhere.
 */
#include "engine/data/Layouts.h"

#include "engine/core/Log.h"
#include "engine/data/LayoutFile.h"
#include "engine/data/Resources.h"
#include "engine/scene/MethodCall.h"

Event<std::string> Layouts::OnChanged;

namespace {
const std::string EXTENSION = ".xml";
std::unordered_map<std::string, std::unique_ptr<LayoutFile>> layouts;  // by name
// The last versions of files that have changed while the game runs. What was made from them still refers to them. They also stand
// in while a designer's new version is broken.
std::unordered_map<std::string, std::unique_ptr<LayoutFile>> oldLayouts;
// The files that are being read, each one used by the one before it.
std::vector<std::string> reading;

template <class T>
bool Has(const std::vector<T>& list, const T& item) {
  return std::find(list.begin(), list.end(), item) != list.end();
}

// Drops all layouts in which the file has a part.
void DropChangedLayouts(std::string changedFile, std::string extension) {
  if (extension != EXTENSION) return;
  // Names are gathered first, since erasing inside the loop would break its iterator. Files used
  // through others are in parts too, so one pass is enough: a change of "UI/Parts/Panel" also
  // drops a menu that reaches it through another part.
  std::vector<std::string> changed;
  for (const auto& [name, file] : layouts)
    if (name == changedFile || Has(file->parts, changedFile)) changed.push_back(name);
  for (const std::string& name : changed) {
    oldLayouts[name] = std::move(layouts[name]);
    layouts.erase(name);
  }
  // Told only when all of them are dropped, so a listener that loads one at once doesn't get
  // another from before the change.
  for (const std::string& name : changed) Layouts::OnChanged(name);
}
const bool layoutsFollowFiles = [] {
  Resources::OnFileChanged.Add(&DropChangedLayouts);
  return true;
}();
}  // namespace

const LayoutFile* LayoutFile::Find(const std::string& name) {
  if (const auto known = layouts.find(name); known != layouts.end()) return known->second.get();
  if (!Resources::Exists(name, EXTENSION)) {
    const bool isFullName = name.starts_with("UI/");
    // "Parts/Panel" is tried once more as "UI/Parts/Panel"; with that prefix the search ends. A
    // missing file isn't remembered, so it is found as soon as it exists.
    return isFullName ? nullptr : Find("UI/" + name);
  }
  // A file enters layouts only after its reading has ended, so one that is met again before that
  // would be read without end.
  if (Has(reading, name)) {
    Log::Error(name + EXTENSION + " uses itself");
    return nullptr;
  }
  reading.push_back(name);
  auto file = std::make_unique<LayoutFile>(Read(name, Resources::Read(name, EXTENSION)));
  reading.pop_back();
  const auto old = oldLayouts.find(name);
  const bool isBroken = !file->top;
  // The copy takes the old parts along with the old top. At the next change it moves to oldLayouts
  // itself, so the last good version outlives several broken ones in a row.
  if (isBroken && old != oldLayouts.end()) *file = *old->second;
  layouts[name] = std::move(file);
  return layouts[name].get();
}

Object* Layouts::Load(std::string_view name) {
  const LayoutFile* file = LayoutFile::Find(std::string(name));
  if (!file) Log::Warning("missing: layout \"" + std::string(name) + "\"");
  // A broken file without an old version gives null here too, but without the warning above.
  return file ? file->top.Get() : nullptr;
}

// Takes the full name only: Load may find "Parts/Panel" where this gives false.
bool Layouts::Exists(std::string_view name) { return Resources::Exists(name, EXTENSION); }

Object* Layouts::Parse(std::string_view xml, const std::string& name) { return LayoutFile::Read(name, std::string(xml)).top; }

// ---- Open links

namespace {
// Looks through the fields of one component. `place` says where the present field is, as in "Menu/Window Popup.title".
struct OpenLinkSearch {
  const Object* object;
  std::vector<std::string>& open;

  void LookInRecord(const TypeInfo& type, void* record, const std::string& place) {
    for (uint32_t index : type.refFields) {
      const FieldInfo& field = type.fields[index];
      // An optional field is skipped with all that it holds, so links inside an optional record or
      // list aren't reported either.
      if (!field.optional) LookAt(*field.type, field.In(record), place + "." + field.name);
    }
  }

 private:
  void LookAt(const ValueType& type, void* value, const std::string& place) {
    switch (type.kind) {
      case eKind::Ref:
        if (!RefTable::Find(*static_cast<Handle*>(value))) open.push_back(place);
        break;
      case eKind::Record:
        if (&type.record() == &MethodCall::StaticType()) LookAtCall(*static_cast<MethodCall*>(value), place);
        LookInRecord(type.record(), value, place);
        break;
      case eKind::List:
      case eKind::Array:
      case eKind::Map:
        // Items add their index: an empty third item of a list gives "Menu/Window Popup.items.2".
        // An empty list reports nothing.
        for (size_t i = 0; i < type.count(value); i++) LookAt(*type.item, type.at(value, i), place + "." + std::to_string(i));
        break;
      default: break;
    }
  }

  void LookAtCall(const MethodCall& call, const std::string& place) {
    if (call && !call.Target(object)) open.push_back(place + " calls " + call.method + ", which nobody has");
  }
};
}  // namespace

std::vector<std::string> Layouts::OpenLinks(const Object* layout) {
  std::vector<std::string> open;
  const auto visit = [&](const auto& self, const Object* at) -> void {
    for (Component* component : at->Components())
      OpenLinkSearch{at, open}.LookInRecord(component->Type(), component, at->Path() + " " + component->Type().name);
    for (Object* child : at->Children()) self(self, child);
  };
  visit(visit, layout);
  return open;
}

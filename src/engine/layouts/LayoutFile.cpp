// Keeps all layouts that were read, and follows the changes of their files.
#include "engine/layouts/LayoutFile.h"

#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/layouts/LayoutBuilder.h"
#include "engine/layouts/Layouts.h"

namespace {
constexpr std::string_view EXTENSION = ".xml";
using FilesByName = std::unordered_map<std::string, std::unique_ptr<LayoutFile>>;
FilesByName layouts;
// The last versions of files that have changed while the game runs. What was made from them still refers to them. They also
// stand in while a designer's new version is broken.
FilesByName oldLayouts;

template <class T>
bool Has(const std::vector<T>& list, const T& item) {
  return std::ranges::find(list, item) != list.end();
}

// Drops all layouts in which the file has a part.
void DropChangedLayouts(std::string changedFile, std::string extension) {
  if (extension != EXTENSION) return;
  std::vector<std::string> changed;
  for (const auto& [name, file] : layouts)
    if (name == changedFile || Has(file->parts, changedFile)) changed.push_back(name);
  for (const std::string& name : changed) {
    oldLayouts[name] = std::move(layouts[name]);
    layouts.erase(name);
  }
  for (const std::string& name : changed) Layouts::OnChanged(name);
}
Resources::FileFollower followFiles(&DropChangedLayouts);

// A file that is being read, as long as this object lives. The files that it uses are read meanwhile.
class Reading {
 public:
  explicit Reading(const std::string& name) { names.push_back(name); }
  ~Reading() { names.pop_back(); }
  Reading(const Reading&) = delete;
  static bool Includes(const std::string& name) { return Has(names, name); }

 private:
  static inline std::vector<std::string> names;
};

std::unique_ptr<LayoutFile> ReadNew(const std::string& name) {
  const Reading reading(name);
  auto file = std::make_unique<LayoutFile>(LayoutFile::Read(name, Resources::Read(name, EXTENSION)));
  const auto old = oldLayouts.find(name);
  const bool isBroken = !file->top;
  if (isBroken && old != oldLayouts.end()) *file = *old->second;
  return file;
}
}  // namespace

std::string LayoutFile::FullName(const std::string& name) {
  if (Resources::Exists(name, EXTENSION)) return name;
  return Resources::Exists("UI/" + name, EXTENSION) ? "UI/" + name : "";
}

const LayoutFile* LayoutFile::Find(const std::string& name) {
  if (const auto known = layouts.find(name); known != layouts.end()) return known->second.get();
  const std::string fullName = FullName(name);
  if (fullName.empty()) return nullptr;
  if (fullName != name) return Find(fullName);
  if (Reading::Includes(name)) {
    Log::Error(name + std::string(EXTENSION) + " uses itself");
    return nullptr;
  }
  std::unique_ptr<LayoutFile> file = ReadNew(name);
  return (layouts[name] = std::move(file)).get();
}

LayoutFile LayoutFile::Read(const std::string& name, const std::string& xml) { return LayoutBuilder(name, xml).Build(); }

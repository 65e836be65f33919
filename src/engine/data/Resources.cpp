/*
 * Finds files in the assets folder and turns them into shared resources, kept by type and name.
 * Load goes through Find, which asks the type's loader or JsonRecords once and remembers the
 * answer, even a null one. Enqueue puts the same work off to later frames, where a step with a
 * time limit does it. Files whose path was asked for are watched; a change drops what was loaded
 * under that name and then tells the listeners of OnFileChanged.
 */
#include "engine/data/Resources.h"

#include <cassert>
#include <chrono>
#include <deque>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/data/JsonRecords.h"
#include "engine/files/Files.h"
#include "engine/files/WatchedFolder.h"

// Being constinit, it is ready before any code runs at the start of the program, so other files
// can add listeners from their own initializers in whatever order these run.
constinit Event<std::string, std::string> Resources::OnFileChanged;

namespace {
// ---- What is loaded

struct TextHash {  // lets a map of std::string be asked with a string_view
  using is_transparent = void;
  size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
template <class T>
using ByName = std::unordered_map<std::string, T, TextHash, std::equal_to<>>;

// All resources of one type.
struct ResourcesOfType {
  Resources::LoadFunction load;               // none for records, which JsonRecords loads
  ByName<std::shared_ptr<Resource>> loaded;  // A null resource is known to be missing.
};
ByName<ResourcesOfType>& AllResources() {
  // Built at the first call, so loaders can be added before main without regard to the order of
  // files.
  static ByName<ResourcesOfType> resources;
  return resources;
}

ResourcesOfType& OfType(std::string_view type) {
  const auto known = AllResources().find(type);
  return known == AllResources().end() ? AllResources()[std::string(type)] : known->second;
}

void ForgetMissing() {
  for (auto& [type, resources] : AllResources())
    std::erase_if(resources.loaded, [](const auto& nameAndResource) { return !nameAndResource.second; });
}

// ---- The folder

WatchedFolder folder;

void OpenUsualFolder() {
  std::error_code error;
  const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", error);
  // The folder "assets" is expected beside the program: "/games/demo/run" leads to
  // "/games/demo/assets".
  folder.Open(program.parent_path().string() + "/assets");
}

// Opened when it is first needed.
WatchedFolder& Assets() {
  if (!folder.IsOpen()) OpenUsualFolder();
  return folder;
}

// "UI/Panel.xml" to "UI/Panel" and ".xml".
struct FileName {
  std::string name, extension;
};
FileName SplitFileName(const std::string& file) {
  // The extension begins at the first dot behind the last slash, so "a.b/Panel.ui.json" gives
  // "a.b/Panel" and ".ui.json". Without a slash, npos + 1 wraps to 0 and the search starts at the
  // front.
  const size_t dot = file.find('.', file.rfind('/') + 1);
  return {file.substr(0, dot), dot == file.npos ? "" : file.substr(dot)};
}

// ---- Files that change while the game runs

bool isWatching = false;

void FollowChange(const std::string& file) {
  Log::Info("changed: " + file);
  const auto [name, extension] = SplitFileName(file);
  const bool isRecord = JsonRecords::ReadAgain(file);
  // The file's name doesn't tell which type was made from it, so it is dropped from all of them,
  // and before the event, so that listeners load the new version. Whoever still holds the old
  // resource keeps it.
  if (!isRecord)
    for (auto& [type, resources] : AllResources()) resources.loaded.erase(name);
  Resources::OnFileChanged(name, extension);
}

void FollowNextFiles() {
  constexpr int FILES_PER_FRAME = 20;
  if (!isWatching) return;
  for (const std::string& file : folder.ChangedAmongNext(FILES_PER_FRAME)) FollowChange(file);
}
Engine::Step followNextFiles(ePhase::Input, &FollowNextFiles, 1);

// ---- Loading in later frames

std::deque<std::shared_ptr<Resources::Waiting>> queue;

void LoadNextInQueue() {
  constexpr auto TIME_PER_FRAME = std::chrono::milliseconds(4);
  const auto start = std::chrono::steady_clock::now();
  // The time is checked only between resources: after loads of 3 and 5 ms the loop ends at 8 ms,
  // not at 4.
  while (!queue.empty() && std::chrono::steady_clock::now() - start < TIME_PER_FRAME) {
    const std::shared_ptr<Resources::Waiting> next = queue.front();
    queue.pop_front();
    next->resource = Resources::Load(next->type, next->name);
    // Set even when nothing was found, so whoever waits must look at the resource as well.
    next->done = true;
  }
}
Engine::Step loadNextInQueue(ePhase::Input, &LoadNextInQueue);

// A text file may have any extension, so the first file of this name is taken.
Resources::Loader<TextFile> textFiles([](const std::string& name) -> Res<TextFile> {
  const std::vector<std::string> files = Assets().StartingWith(name + ".");
  // The dot in the search keeps "Notes2.txt" away from "Notes". A folder "Notes.old" would still
  // match, and this comparison rejects it.
  if (files.empty() || SplitFileName(files[0]).name != name) return nullptr;
  auto loaded = std::make_shared<TextFile>();
  loaded->text = Resources::Read(name, SplitFileName(files[0]).extension);
  return loaded;
});
}  // namespace

// ---- Loading

std::shared_ptr<Resource> Resources::Find(std::string_view type, std::string_view name) {
  // This reference stays valid while a loader runs, even if that adds other types, as an
  // unordered_map doesn't move its elements. The entry in loaded is looked up anew afterwards.
  ResourcesOfType& resources = OfType(type);
  if (const auto known = resources.loaded.find(name); known != resources.loaded.end()) return known->second;
  const std::string key(name);
  std::shared_ptr<Resource> resource;
  Guarded("a loader of resources", [&] { resource = resources.load ? resources.load(key) : JsonRecords::Load(type, key); });
  if (resource && resource->name.empty()) resource->name = key;
  resources.loaded[key] = resource;
  return resource;
}

std::shared_ptr<Resource> Resources::Load(std::string_view type, std::string_view name) {
  // Asked before Find, which adds the name even when nothing is there. So a missing resource is
  // logged at the first request and not at each one, until it is forgotten.
  const bool isKnown = OfType(type).loaded.contains(name);
  std::shared_ptr<Resource> resource = Find(type, name);
  if (!resource && !isKnown) Log::Warning("missing: " + std::string(type) + " \"" + std::string(name) + "\"");
  return resource;
}

std::shared_ptr<Resources::Waiting> Resources::Enqueue(std::string_view type, std::string_view name) {
  auto waiting = std::make_shared<Waiting>();
  waiting->type = type;
  waiting->name = name;
  queue.push_back(waiting);
  return waiting;
}

void Resources::AddLoader(std::string_view type, LoadFunction load) {
  // A type takes one loader at most; types without one go to JsonRecords.
  assert(!OfType(type).load);
  OfType(type).load = std::move(load);
}

// ---- The files themselves

void Resources::Open(std::string path) {
  if (path.empty()) OpenUsualFolder();
  else folder.Open(std::move(path));
  ForgetMissing();  // It may be there now.
}

const std::string& Resources::Folder() { return Assets().Path(); }

bool Resources::Exists(std::string_view name, std::string_view extension) {
  return Assets().Has(std::string(name) + std::string(extension));
}

std::string Resources::PathOf(std::string_view name, std::string_view extension) {
  // Exists also opens the folder if need be, so the lines below can use it directly.
  if (!Exists(name, extension)) return "";
  const std::string file = std::string(name) + std::string(extension);
  // Asking for the path counts as using the file. Read comes this way too, so what it reads is
  // watched.
  folder.Watch(file);
  return folder.Path() + file;
}

std::string Resources::Read(std::string_view name, std::string_view extension) {
  const std::string path = PathOf(name, extension);
  // A missing, an unreadable and an empty file all give "". Callers that must tell them apart ask
  // Exists first, as LayoutFile::Find does.
  return path.empty() ? "" : Files::Read(path).value_or("");
}

std::vector<std::string> Resources::Names(std::string_view start, std::string_view extension) {
  std::vector<std::string> names;
  for (const std::string& file : Assets().StartingWith(start)) {
    FileName found = SplitFileName(file);
    // The whole extension must match: ".xml" doesn't take "Panel.ui.xml".
    if (found.extension == extension) names.push_back(std::move(found.name));
  }
  return names;
}

// Switches only the check in each frame; CheckFiles works either way.
void Resources::WatchFiles(bool on) { isWatching = on; }

void Resources::CheckFiles() {
  Assets().LookAgain();
  // Names that were missing get another try, before the listeners called below ask for them.
  ForgetMissing();
  for (const std::string& file : folder.Changed()) FollowChange(file);
}

#include "engine/data/Resources.h"

#include <chrono>
#include <deque>
#include <filesystem>
#include <map>
#include <set>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"

Event<std::string, std::string> Resources::OnFileChanged;

namespace fs = std::filesystem;
namespace {
// ---- What is loaded

struct StringHash {  // lets a map of std::string be asked with a string_view
  using is_transparent = void;
  size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

// All resources of one type.
struct ResourcesOfType {
  Resources::LoadFunction load = nullptr;  // none for records, which come from JSON files
  // By name. A null resource is known to be missing.
  std::unordered_map<std::string, std::shared_ptr<Resource>, StringHash, std::equal_to<>> loaded;
};
std::unordered_map<std::string_view, ResourcesOfType>& ByType() {
  static std::unordered_map<std::string_view, ResourcesOfType> types;
  return types;
}

// ---- The folder

std::string folder;                        // ends with "/"
std::set<std::string, std::less<>> files;  // all paths below the folder, with extension

void ReadFolder() {
  files.clear();
  const auto options = fs::directory_options::follow_directory_symlink | fs::directory_options::skip_permission_denied;
  std::error_code error;
  for (fs::recursive_directory_iterator at(folder, options, error), end; !error && at != end; at.increment(error))
    if (at->is_regular_file(error)) files.insert(at->path().string().substr(folder.size()));
  if (files.empty()) Log::Error("there are no assets in " + folder);
  // What was missing may be there now.
  for (auto& [type, resources] : ByType())
    std::erase_if(resources.loaded, [](const auto& nameAndResource) { return !nameAndResource.second; });
}

// "UI/Panel.xml" to "UI/Panel" and ".xml".
struct FileName {
  std::string name, extension;
};
FileName SplitFileName(const std::string& file) {
  const size_t dot = file.find('.', file.rfind('/') + 1);
  return {file.substr(0, dot), dot == file.npos ? "" : file.substr(dot)};
}

// ---- Records from JSON files

// When the file of a record changes, it is read into the same record again, so that all who use it see the new values.
struct LoadedRecord {
  const TypeInfo* type;
  std::shared_ptr<void> record;
};
std::map<std::string, LoadedRecord> records;  // by file

void ReadRecord(const std::string& file, const LoadedRecord& loaded) {
  const auto [name, extension] = SplitFileName(file);
  try {
    Json::Read(Resources::Read(name, extension), *loaded.type, loaded.record.get(), true);
  } catch (const JsonError& error) {
    Log::Error(file + ":" + error.what());
  }
}

std::shared_ptr<Resource> LoadRecord(std::string_view typeName, const std::string& name) {
  const TypeInfo* type = TypeInfo::Find(typeName);
  if (!type || !type->asResource || !Resources::Exists(name, ".json")) return nullptr;
  const std::string file = name + ".json";
  const LoadedRecord loaded{type, type->createShared()};
  ReadRecord(file, loaded);
  records[file] = loaded;
  return type->asResource(loaded.record);
}

// ---- Files that change while the game runs

bool isWatching = false;
std::map<std::string, fs::file_time_type> watchedFiles;  // those that have been read, and when they were changed last
std::string lastWatched;

void TakeChange(const std::string& file) {
  Log::Info("changed: " + file);
  const auto [name, extension] = SplitFileName(file);
  if (const auto found = records.find(file); found != records.end()) {
    ReadRecord(file, found->second);
  } else {
    for (auto& [type, resources] : ByType()) resources.loaded.erase(name);
  }
  Resources::OnFileChanged(name, extension);
}

void CheckFile(const std::string& file, fs::file_time_type& knownTime) {
  std::error_code error;
  const fs::file_time_type time = fs::last_write_time(folder + file, error);
  if (error || time == knownTime) return;
  knownTime = time;
  TakeChange(file);
}

// Looks at a few files in each frame, one after the other and then again from the first one.
void CheckNextFiles() {
  constexpr int FILES_PER_FRAME = 20;
  if (!isWatching) return;
  for (int i = 0; i < FILES_PER_FRAME && !watchedFiles.empty(); i++) {
    auto next = watchedFiles.upper_bound(lastWatched);
    if (next == watchedFiles.end()) next = watchedFiles.begin();
    lastWatched = next->first;
    CheckFile(next->first, next->second);
  }
}
Engine::Step checkNextFiles(ePhase::Input, &CheckNextFiles, 1);

// ---- Loading in later frames

std::deque<std::shared_ptr<Resources::Waiting>> queue;

void LoadNextInQueue() {
  constexpr auto TIME_PER_FRAME = std::chrono::milliseconds(4);
  const auto start = std::chrono::steady_clock::now();
  while (!queue.empty() && std::chrono::steady_clock::now() - start < TIME_PER_FRAME) {
    const std::shared_ptr<Resources::Waiting> next = queue.front();
    queue.pop_front();
    next->resource = Resources::Load(next->type, next->name);
    next->done = true;
  }
}
Engine::Step loadNextInQueue(ePhase::Input, &LoadNextInQueue);

// A text file may have any extension, so the first file of this name is taken.
Resources::Loader<TextFile> textFiles([](const std::string& name) -> Res<TextFile> {
  const auto file = files.lower_bound(name + ".");
  if (file == files.end() || SplitFileName(*file).name != name) return nullptr;
  auto loaded = std::make_shared<TextFile>();
  loaded->text = Resources::Read(name, SplitFileName(*file).extension);
  return loaded;
});
}  // namespace

// ---- Loading

std::shared_ptr<Resource> Resources::Find(std::string_view type, std::string_view name) {
  Folder();  // opens it, if nothing has done so yet
  ResourcesOfType& resources = ByType()[type];
  if (const auto known = resources.loaded.find(name); known != resources.loaded.end()) return known->second;
  const std::string key(name);
  std::shared_ptr<Resource> resource;
  Guarded("a loader of resources", [&] { resource = resources.load ? resources.load(key) : LoadRecord(type, key); });
  if (resource && resource->name.empty()) resource->name = key;
  resources.loaded[key] = resource;
  return resource;
}

std::shared_ptr<Resource> Resources::Load(std::string_view type, std::string_view name) {
  const ResourcesOfType& resources = ByType()[type];
  const bool isKnown = resources.loaded.find(name) != resources.loaded.end();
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

void Resources::AddLoader(std::string_view type, LoadFunction load) { ByType()[type].load = load; }

// ---- The files themselves

void Resources::Open(std::string path) {
  std::error_code error;
  if (path.empty()) path = fs::read_symlink("/proc/self/exe", error).parent_path().string() + "/assets";
  folder = path + "/";
  ReadFolder();
}

const std::string& Resources::Folder() {
  if (folder.empty()) Open();
  return folder;
}

bool Resources::Exists(std::string_view name, std::string_view extension) {
  Folder();
  return files.contains(std::string(name) + std::string(extension));
}

std::string Resources::PathOf(std::string_view name, std::string_view extension) {
  if (!Exists(name, extension)) return "";
  std::string file = std::string(name) + std::string(extension);
  std::error_code error;
  watchedFiles.try_emplace(file, fs::last_write_time(folder + file, error));
  return folder + file;
}

std::string Resources::Read(std::string_view name, std::string_view extension) {
  std::string path = PathOf(name, extension);
  return path.empty() ? "" : Files::Read(path).value_or("");
}

std::vector<std::string> Resources::Names(std::string_view start, std::string_view extension) {
  Folder();
  std::vector<std::string> names;
  for (auto file = files.lower_bound(start); file != files.end() && file->starts_with(start); ++file) {
    const FileName found = SplitFileName(*file);
    if (found.extension == extension) names.push_back(found.name);
  }
  return names;
}

void Resources::WatchFiles(bool on) { isWatching = on; }

void Resources::CheckFiles() {
  ReadFolder();
  const auto watched = watchedFiles;  // a copy, since what reads a changed file may read others, too
  for (const auto& [file, time] : watched) CheckFile(file, watchedFiles[file]);
}

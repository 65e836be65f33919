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
constexpr auto LOADING_TIME = std::chrono::milliseconds(4);  // of each frame, for what is loaded later
constexpr int WATCHED_PER_FRAME = 20;

struct Hash {
  using is_transparent = void;
  size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
struct Kind {
  Resources::LoadFunction load = nullptr;
  std::unordered_map<std::string, std::shared_ptr<Resource>, Hash, std::equal_to<>> loaded;  // none: known to be missing
};
std::unordered_map<std::string_view, Kind>& Kinds() {
  static std::unordered_map<std::string_view, Kind> kinds;
  return kinds;
}

// A record that came from a file: when the file changes, it is read into the same record.
struct LoadedRecord {
  const TypeInfo* type;
  std::shared_ptr<void> record;
};

std::string folder;
std::set<std::string, std::less<>> files;  // paths below the folder, with extension
std::map<std::string, fs::file_time_type> watched;  // those that have been read
std::string lastWatched;
bool watching = false;
std::map<std::string, LoadedRecord> records;  // by file
std::deque<std::shared_ptr<Resources::Waiting>> queue;

void ReadIndex() {
  files.clear();
  std::error_code error;
  auto options = fs::directory_options::follow_directory_symlink | fs::directory_options::skip_permission_denied;
  for (fs::recursive_directory_iterator at(folder, options, error), end; !error && at != end; at.increment(error))
    if (at->is_regular_file(error)) files.insert(at->path().string().substr(folder.size()));
  if (files.empty()) Log::Error("there are no assets in " + folder);
  for (auto& [type, kind] : Kinds()) std::erase_if(kind.loaded, [](const auto& each) { return !each.second; });
}

// "UI/Panel.xml" to "UI/Panel" and ".xml".
std::pair<std::string, std::string> SplitName(const std::string& file) {
  size_t dot = file.find('.', file.rfind('/') + 1);
  return {file.substr(0, dot), dot == std::string::npos ? "" : file.substr(dot)};
}

void ReadRecord(const std::string& file, const TypeInfo& type, void* record) {
  auto [name, extension] = SplitName(file);
  try {
    Json::Read(Resources::Read(name, extension), type, record, true);
  } catch (const JsonError& error) {
    Log::Error(file + ":" + error.what());
  }
}

std::shared_ptr<Resource> LoadRecord(std::string_view typeName, const std::string& name) {
  const TypeInfo* type = TypeInfo::Find(typeName);
  std::string file = name + ".json";
  if (!type || !type->asResource || !Resources::Exists(name, ".json")) return nullptr;
  std::shared_ptr<void> record = type->createShared();
  ReadRecord(file, *type, record.get());
  records[file] = {type, record};
  return type->asResource(record);
}

void FileChanged(const std::string& file) {
  Log::Info("changed: " + file);
  if (auto found = records.find(file); found != records.end()) {
    ReadRecord(file, *found->second.type, found->second.record.get());
  } else {
    std::string name = SplitName(file).first;
    for (auto& [type, kind] : Kinds()) kind.loaded.erase(name);
  }
  auto [name, extension] = SplitName(file);
  Resources::OnFileChanged(name, extension);
}

void CheckFile(const std::string& file, fs::file_time_type& time) {
  std::error_code error;
  fs::file_time_type now = fs::last_write_time(folder + file, error);
  if (error || now == time) return;
  time = now;
  FileChanged(file);
}

void Step() {
  auto start = std::chrono::steady_clock::now();
  while (!queue.empty() && std::chrono::steady_clock::now() - start < LOADING_TIME) {
    std::shared_ptr<Resources::Waiting> next = queue.front();
    queue.pop_front();
    next->resource = Resources::Load(next->type, next->name);
    next->done = true;
  }
  if (!watching) return;
  for (int i = 0; i < WATCHED_PER_FRAME && !watched.empty(); i++) {
    auto next = watched.upper_bound(lastWatched);
    if (next == watched.end()) next = watched.begin();
    lastWatched = next->first;
    CheckFile(next->first, next->second);
  }
}
Engine::Step loading(ePhase::Input, &Step);

Resources::Loader<TextFile> texts([](const std::string& name) -> Res<TextFile> {
  auto file = files.lower_bound(name + ".");
  if (file == files.end() || SplitName(*file).first != name) return nullptr;
  auto loaded = std::make_shared<TextFile>();
  loaded->text = Resources::Read(name, SplitName(*file).second);
  return loaded;
});
}  // namespace

void Resources::Open(std::string path) {
  std::error_code error;
  if (path.empty()) path = fs::read_symlink("/proc/self/exe", error).parent_path().string() + "/assets";
  folder = path + "/";
  ReadIndex();
}

const std::string& Resources::Folder() {
  if (folder.empty()) Open();
  return folder;
}

std::shared_ptr<Resource> Resources::Find(std::string_view type, std::string_view name) {
  Folder();
  Kind& kind = Kinds()[type];
  if (auto found = kind.loaded.find(name); found != kind.loaded.end()) return found->second;
  std::string key(name);
  std::shared_ptr<Resource> resource;
  Guarded("a loader of resources", [&] { resource = kind.load ? kind.load(key) : LoadRecord(type, key); });
  if (resource && resource->name.empty()) resource->name = key;
  kind.loaded[key] = resource;
  return resource;
}

std::shared_ptr<Resource> Resources::Load(std::string_view type, std::string_view name) {
  const Kind& kind = Kinds()[type];
  bool known = kind.loaded.find(name) != kind.loaded.end();
  std::shared_ptr<Resource> resource = Find(type, name);
  if (!resource && !known) Log::Warning("missing: " + std::string(type) + " \"" + std::string(name) + "\"");
  return resource;
}

std::shared_ptr<Resources::Waiting> Resources::Enqueue(std::string_view type, std::string_view name) {
  auto waiting = std::make_shared<Waiting>();
  waiting->type = type;
  waiting->name = name;
  queue.push_back(waiting);
  return waiting;
}

bool Resources::Exists(std::string_view name, std::string_view extension) {
  Folder();
  return files.contains(std::string(name) + std::string(extension));
}

std::string Resources::PathOf(std::string_view name, std::string_view extension) {
  if (!Exists(name, extension)) return "";
  std::string file = std::string(name) + std::string(extension);
  std::error_code error;
  watched.try_emplace(file, fs::last_write_time(folder + file, error));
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
    auto [name, ending] = SplitName(*file);
    if (ending == extension) names.push_back(name);
  }
  return names;
}

void Resources::WatchFiles(bool on) { watching = on; }

void Resources::CheckFiles() {
  ReadIndex();
  for (auto& [file, time] : std::map(watched)) CheckFile(file, watched[file]);
}

void Resources::AddLoader(std::string_view type, LoadFunction load) { Kinds()[type].load = load; }

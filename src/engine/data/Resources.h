// Resources.h: everything that is loaded by name: "UI/Panel", "Configs/ShopConfig". Names are paths below the folder of
// assets, without extension; upper and lower case count. Each thing is loaded once and shared.
//
//   Res<Sprite> icon = Resources::Load<Sprite>("Icons/Coin");    // none, and one log line, when it is missing
//   auto config = Resources::Load<ShopConfig>("Configs/ShopConfig");
//
// Only names in the index are ever opened, so a name may come from anywhere. A resource with a field table comes from a
// JSON file by itself; other types register a loader in their .cpp:
//
//   static Resources::Loader<ClipSet> clips([](const std::string& name) {
//     return ClipSet::Parse(Resources::Read(name, ".xml"), name);
//   });
#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/core/Routine.h"

// A text file as it is.
class TextFile : public Resource {
 public:
  std::string text;
};

namespace Resources {
// The folder of assets: beside the program unless set.
void Open(std::string folder = "");
const std::string& Folder();

std::shared_ptr<Resource> Load(std::string_view type, std::string_view name);
std::shared_ptr<Resource> Find(std::string_view type, std::string_view name);  // says nothing when it is missing
template <class T>
Res<T> Load(std::string_view name) {
  return std::static_pointer_cast<T>(Load(TypeNameOf(PrettyTypeName<T>()), name));
}

// Loading in later frames, a few milliseconds in each: ask Done, or co_await it.
struct Waiting {
  std::string_view type;  // of the program's own types, whose names last
  std::string name;
  bool done = false;
  std::shared_ptr<Resource> resource;
};
std::shared_ptr<Waiting> Enqueue(std::string_view type, std::string_view name);
template <class T>
class Request {
 public:
  explicit Request(std::shared_ptr<Waiting> waiting) : waiting(std::move(waiting)) {}
  bool Done() const { return waiting->done; }
  Res<T> Get() const { return std::static_pointer_cast<T>(waiting->resource); }

  bool await_ready() const { return waiting->done; }
  template <class P>
  void await_suspend(std::coroutine_handle<P> handle) {
    WaitFor wait{eWait::Condition};
    wait.test = [](void* data) { return static_cast<Waiting*>(data)->done; };
    wait.testData = waiting.get();
    handle.promise().Wait(wait);
  }
  Res<T> await_resume() const { return Get(); }

 private:
  std::shared_ptr<Waiting> waiting;
};
template <class T>
Request<T> LoadAsync(std::string_view name) {
  return Request<T>(Enqueue(TypeNameOf(PrettyTypeName<T>()), name));
}

// ---- Files. All take names of the index, and one of the extensions that a name may have (".json").
bool Exists(std::string_view name, std::string_view extension);
// The file's path; empty when the index does not know it.
std::string PathOf(std::string_view name, std::string_view extension);
// The file's bytes; empty when missing.
std::string Read(std::string_view name, std::string_view extension);
// All names that begin so and have this extension, sorted.
std::vector<std::string> Names(std::string_view start, std::string_view extension);

// ---- Changes while the game runs. Records take them at once; other things are new for those that load them from then on.
void WatchFiles(bool on);
// Looks for changes now.
void CheckFiles();
extern Event<std::string, std::string> OnFileChanged;  // name, extension

// ---- Loaders
using LoadFunction = std::shared_ptr<Resource> (*)(const std::string& name);
void AddLoader(std::string_view type, LoadFunction load);
template <class T>
struct Loader {
  // A function or a lambda without captures that gives a Res<T>, none when missing.
  template <class F>
  Loader(F) {
    AddLoader(TypeNameOf(PrettyTypeName<T>()),
              [](const std::string& name) -> std::shared_ptr<Resource> { return Res<T>(F()(name)).Shared(); });
  }
};
}  // namespace Resources

// Resources.h: loads the files of the assets folder by name. Each one is loaded once and then shared.
//
//   Res<Sprite> icon = Resources::Load<Sprite>("Icons/Coin");
//   Res<ShopConfig> config = Resources::Load<ShopConfig>("Configs/ShopConfig");
//
// A name is the path below assets/, without extension; upper and lower case count. Only files that were in the folder when
// the game started can be loaded, so a name may come from a server: it can't lead anywhere else.
//
// A resource with FIELDS is read from its JSON file by itself. Other types register a loader in their .cpp file:
//
//   static Resources::Loader<ClipSet> clips([](const std::string& name) {
//     return ClipSet::Parse(Resources::Read(name, ".xml"), name);
//   });
#pragma once
#include "engine/core/Event.h"
#include "engine/routines/Routine.h"
#include "engine/types/Fields.h"

// A text file as it is.
class TextFile : public Resource {
 public:
  std::string text;
};

namespace Resources {
// These two take the type by its name. Find doesn't log what is missing.
std::shared_ptr<Resource> Load(std::string_view type, std::string_view name);
std::shared_ptr<Resource> Find(std::string_view type, std::string_view name);
// Empty when there is no such resource; the log tells that once.
template <class T>
Res<T> Load(std::string_view name) {
  return std::static_pointer_cast<T>(Load(TypeNameOf(PrettyTypeName<T>()), name));
}

// Something that is loaded during the next frames, a few milliseconds in each. Ask Done, or wait for it:
//
//   Res<Sprite> picture = co_await Resources::LoadAsync<Sprite>("Pictures/Castle");
struct Waiting {
  std::string type;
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
    handle.promise().Wait(WaitFor::Done(*this));
  }
  Res<T> await_resume() const { return Get(); }

 private:
  std::shared_ptr<Waiting> waiting;
};
template <class T>
Request<T> LoadAsync(std::string_view name) {
  return Request<T>(Enqueue(TypeNameOf(PrettyTypeName<T>()), name));
}

// ---- The files themselves. One name may have several, such as ".xml" and ".json".

// Sets the folder. Without a call of this it is the folder "assets" beside the program.
void Open(std::string folder = "");
// Ends with "/".
const std::string& Folder();
bool Exists(std::string_view name, std::string_view extension);
// The file's path, for code that reads the file itself; empty when there is none.
std::string PathOf(std::string_view name, std::string_view extension);
// The file's bytes; empty when there is none.
std::string Read(std::string_view name, std::string_view extension);
// The names of all files with this extension whose names begin with `start`, sorted.
std::vector<std::string> Names(std::string_view start, std::string_view extension);

// ---- Files that change while the game runs, as designers like it. Records take over the new values at once. Of other resources,
// only what is loaded from then on is new. What nobody has read or asked for its path isn't followed.

void WatchFiles(bool on);
// Looks for changes now.
void CheckFiles();
// Raised with name and extension.
extern Event<std::string, std::string> OnFileChanged;
// Calls a function for every change, from the start of the program on:
//
//   static Resources::FileFollower followTexts(&ReadChangedTexts);
struct FileFollower {
  explicit FileFollower(void (*onChanged)(std::string name, std::string extension)) { OnFileChanged.Add(onChanged); }
};

// ---- Loaders

using LoadFunction = std::function<std::shared_ptr<Resource>(const std::string& name)>;
void AddLoader(std::string_view type, LoadFunction load);
template <class T>
struct Loader {
  // Takes a function from a name to a Res<T>, which is empty when there is no such file.
  template <class F>
  explicit Loader(F load) {
    AddLoader(TypeNameOf(PrettyTypeName<T>()),
              [load](const std::string& name) -> std::shared_ptr<Resource> { return Res<T>(load(name)).Shared(); });
  }
};
}  // namespace Resources

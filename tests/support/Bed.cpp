#include "support/Bed.h"

#include <signal.h>
#include <unistd.h>

#include <filesystem>

#include "engine/audio/AudioDevice.h"
#include "engine/core/DateTime.h"
#include "engine/core/Engine.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Scenes.h"
#include "engine/input/Input.h"
#include "engine/net/Http.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

namespace {
constexpr float FRAME = 1 / 60.0f;

std::string temporaryFolder;
void DeleteTemporaryFolder() {
  std::error_code error;
  std::filesystem::remove_all(temporaryFolder, error);
}

std::string NewDataFolder() {
  std::filesystem::path all = std::filesystem::temp_directory_path();
  std::error_code error;
  // Runs that were killed have left theirs behind.
  for (const auto& entry : std::filesystem::directory_iterator(all, error)) {
    int process = 0;
    bool ours = std::sscanf(entry.path().filename().c_str(), "rollix-%d-", &process) == 1;
    if (ours && ::kill(process, 0) != 0 && errno == ESRCH) std::filesystem::remove_all(entry.path(), error);
  }
  temporaryFolder = all / ("rollix-" + std::to_string(::getpid()) + "-XXXXXX");
  if (!mkdtemp(temporaryFolder.data())) throw BedError("can't make a data folder: " + temporaryFolder);
  std::atexit(&DeleteTemporaryFolder);
  return temporaryFolder;
}

bool IsCalled(const Object* object, std::string_view name) {
  std::string_view own = object->name;
  if (own.ends_with("(Clone)")) own.remove_suffix(7);
  return own == name || object->name == name;
}

// The last match in drawing order is on top.
Object* FindBelow(const std::vector<Object*>& objects, std::string_view path) {
  size_t slash = path.find('/');
  std::string_view name = path.substr(0, slash);
  for (size_t i = objects.size(); i-- > 0;) {
    Object* object = objects[i];
    if (!object->ActiveSelf() || object->Ending()) continue;
    if (Object* found = FindBelow(object->Children(), path)) return found;
    if (!IsCalled(object, name)) continue;
    if (slash == std::string_view::npos) return object;
    if (Object* found = FindBelow(object->Children(), path.substr(slash + 1))) return found;
  }
  return nullptr;
}

Object* Need(const std::string& path) {
  Object* object = Bed::Find(path);
  if (!object) throw BedError("there is no " + path);
  return object;
}

float PixelsPerUnit() {
  std::vector<Canvas*> canvases = Canvas::TopFirst();
  return canvases.empty() ? float(Device::FrameSize().x) / 1080 : canvases[0]->ScaleFactor();
}
}  // namespace

void Bed::Start(const Options& options) {
  AudioDevice::UseNone();
  Http::SetFake([network = options.network](const HttpRequest& request) {
    if (network) return network(request);
    HttpReply reply;
    reply.error = "there is no network in tests";
    return reply;
  });
  Device::SetFrameSize(options.frame);
  Files::SetDataFolder(options.data.empty() ? NewDataFolder() : options.data);
  Preferences::Reload();
  Random::SeedAll(options.seed);
  DateTime::SetDeviceClock(DateTime::Parse(options.time).value());
  DateTime::SetDeviceZone(0);
  if (!options.scene.empty() && !Scenes::Load(options.scene)) throw BedError("there is no scene " + options.scene);
  Frames();
}

void Bed::Frames(int count) {
  for (int i = 0; i < count; i++) Engine::Frame(FRAME);
}

void Bed::Run(double seconds) { Frames(int(std::lround(seconds / FRAME))); }

void Bed::Until(const std::function<bool()>& condition, double seconds, const std::string& what) {
  for (int frames = int(seconds / FRAME); !condition(); Frames())
    if (frames-- <= 0) throw BedError("after " + Text::Number(seconds) + " s still no " + what);
}

Object* Bed::WaitFor(const std::string& path, double seconds) {
  Until([&] { return Find(path) != nullptr; }, seconds, path);
  return Find(path);
}

Object* Bed::Find(const std::string& path) {
  const auto& scenes = Scene::All();
  for (size_t i = scenes.size(); i-- > 0;)
    if (Object* found = FindBelow(scenes[i]->Roots(), path)) return found;
  // Menus are also known by their layer: "Popup/PausePopup".
  size_t slash = path.find('/');
  return slash == std::string::npos ? nullptr : Find(path.substr(slash + 1));
}

std::string Bed::Print(const std::string& what) {
  size_t dot = what.find('.');
  if (dot == std::string::npos) throw BedError("\"" + what + "\" should be Type.field or path.field");
  std::string owner = what.substr(0, dot), member = what.substr(dot + 1);
  std::vector<Component*> components;
  if (const TypeInfo* type = TypeInfo::Find(owner)) {
    components = FindAll<Component>(true);
    std::erase_if(components, [&](Component* component) { return !component->Type().Is(*type); });
  } else if (Object* object = Find(owner)) {
    components = object->Components();
  }
  for (Component* component : components) {
    if (ValuePlace place = FindValue(component->Type(), component, member)) return ToText(*place.type, place.value);
    if (const MethodInfo* method = component->Type().FindMethod(member)) return method->call(component, "");
  }
  throw BedError((components.empty() ? "there is no " + owner : owner + " has no " + member));
}

void Bed::Shot(const std::string& file) {
  Camera::DrawAll();
  if (!Device::CaptureTo(file)) throw BedError("can't write the picture " + file);
}

Vec2 Bed::PlaceOf(const std::string& path) {
  Object* object = Need(path);
  if (Canvas* canvas = Canvas::Of(object)) LayoutNow(canvas->Root()->object);  // a player sees nothing before
  Vec2 middle = object->HasRect() ? object->ToWorld(object->LocalRect().Center()) : Vec2(object->Position());
  Canvas* canvas = Canvas::Of(object);
  Camera* camera = canvas ? canvas->GetCamera() : Camera::Main();
  if (!camera) throw BedError("no camera sees " + path);
  return camera->WorldToScreen(middle) / PixelsPerUnit();
}

void Bed::Tap(const std::string& path) {
  Object* object = Need(path);
  Vec2 place = PlaceOf(path), pixel = place * PixelsPerUnit();
  Int2 frame = Device::FrameSize();
  if (!Rect(0, 0, float(frame.x), float(frame.y)).Contains(pixel)) throw BedError(path + " is outside the screen");
  if (Canvas::Of(object)) {
    Object* hit = Pointer::Hit(pixel);
    Object* taker = Pointer::FindTaker<IPointerClick>(object);
    if (!hit || (!hit->IsChildOf(object) && Pointer::FindTaker<IPointerClick>(hit) != taker))
      throw BedError(path + " is covered by " + (hit ? hit->Path() : "nothing that takes touches"));
    auto* button = taker ? taker->Get<Pressable>() : nullptr;
    if (button && !button->IsInteractable()) throw BedError(path + " can't be pressed now");
  }
  Tap(place);
}

void Bed::Tap(Vec2 point) {
  Input::Press(point * PixelsPerUnit());
  Frames(2);
  Input::Release();
  Frames(2);
}

void Bed::Drag(Vec2 from, Vec2 to, double seconds) {
  float unit = PixelsPerUnit();
  Input::Press(from * unit);
  Frames();
  int steps = std::max(1, int(seconds / FRAME));
  for (int i = 1; i <= steps; i++) {
    Input::MoveTo(Lerp(from, to, float(i) / float(steps)) * unit);
    Frames();
  }
  Input::Release();
  Frames();
}

void Bed::Key(const std::string& name) {
  auto key = Parse<eKey>(name, true);
  if (!key) throw BedError("there is no key " + name);
  Input::PressKey(*key);
  Frames();
  Input::ReleaseKey(*key);
  Frames();
}

void Bed::Type(const std::string& text) {
  Input::TypeText(text);
  Frames();
}

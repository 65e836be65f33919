// Bed.cpp: runs the game frame by frame, finds its widgets, and touches them.
#include "support/Bed.h"

#include <signal.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <optional>
#include <thread>

#include "engine/audio/AudioDevice.h"
#include "engine/core/DateTime.h"
#include "engine/core/Engine.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/layouts/Scenes.h"
#include "engine/net/Http.h"
#include "engine/render/Camera.h"
#include "engine/routines/Worker.h"
#include "engine/scene/Scene.h"
#include "engine/screen/Device.h"
#include "engine/text/GlyphPages.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/core/Developer.h"
#include "support/DrawTwice.h"

namespace {
float FrameTime() { return 1 / float(Bed::framesPerSecond); }
using Time = std::chrono::steady_clock;
std::optional<Time::time_point> nextFrame;  // Nothing: frames follow each other as fast as possible.

std::string temporaryFolder;
int itsProcess = 0;  // The process that made the folder. Only this one deletes it.
void DeleteTemporaryFolder() {
  std::error_code error;
  // A process made by fork inherits this handler and the folder's name. Apart ends such a process
  // with std::exit, which runs the handler, and without this check the folder would vanish under
  // the parent.
  if (::getpid() == itsProcess) std::filesystem::remove_all(temporaryFolder, error);
}
}  // namespace

std::string Bed::NewDataFolder() {
  std::filesystem::path all = std::filesystem::temp_directory_path();
  std::error_code error;
  // Delete the folders of earlier runs that were killed. Nobody else gives folders this prefix.
  for (const auto& entry : std::filesystem::directory_iterator(all, error)) {
    int process = 0;
    // The number in the name is the process that made the folder.
    bool ours = std::sscanf(entry.path().filename().c_str(), "rollix-bed-%d-", &process) == 1;
    // Signal 0 sends nothing, and only asks whether the process exists. ESRCH means that it
    // doesn't. Other errors, such as a missing permission, leave the folder alone.
    if (ours && ::kill(process, 0) != 0 && errno == ESRCH) std::filesystem::remove_all(entry.path(), error);
  }
  temporaryFolder = all / ("rollix-bed-" + std::to_string(::getpid()) + "-XXXXXX");
  // mkdtemp replaces the six X in place, so temporaryFolder holds the real name afterwards.
  if (!mkdtemp(temporaryFolder.data())) throw BedError("can't make a data folder: " + temporaryFolder);
  itsProcess = ::getpid();
  std::atexit(&DeleteTemporaryFolder);
  return temporaryFolder;
}

namespace {

std::unordered_map<std::string, std::string> spoken;  // For each English text, the one in the device's language.

// Fills `spoken`, with which tests can name buttons by their English words in any language.
void Learn(const std::string& language) {
  spoken.clear();
  if (language == "en") return;
  // The English texts have to be collected before SetLanguage replaces them. Both lists keep the
  // same order, so index i joins them below.
  std::vector<std::string> terms = Terms::All(), english;
  for (const std::string& term : terms) english.push_back(Terms::Get(term));
  if (!Terms::SetLanguage(language)) throw BedError("there are no texts in " + language);
  // If two terms have the same English text, the translation of the later one stays.
  for (size_t i = 0; i < terms.size(); i++)
    if (terms[i] != "LanguageOwn_Name") spoken[english[i]] = Terms::Get(terms[i]);  // "English" is never translated.
}

// An object answers to its full name, to its name without the "(Clone)" endings, and, if it is a
// button, to its words in English or in the device's language.
bool IsCalled(const Object* object, std::string_view name) {
  std::string_view own = object->name;
  while (own.ends_with("(Clone)")) own.remove_suffix(7);
  if (own == name || object->name == name) return true;
  std::string words = Bed::WordsOn(object);
  // Objects without words must not match here, or an empty name would find them.
  return !words.empty() && (words == name || words == Bed::Spoken(std::string(name)));
}

void Collect(const std::vector<Object*>& objects, std::string_view name, std::vector<Object*>& found) {
  for (Object* object : objects) {
    if (!object->ActiveSelf() || object->Ending()) continue;
    // The search does not go below a match, so a button whose inner parts have the same name
    // counts once. Inactive objects are skipped with all that is below them.
    if (IsCalled(object, name)) found.push_back(object);
    else Collect(object->Children(), name, found);
  }
}

// Compares places in the order of reading: from the top down, and from left to right in each row.
Object* Numbered(const std::vector<Object*>& objects, std::string_view name, size_t number) {
  std::vector<Object*> found;
  Collect(objects, name, found);
  // Greater y is higher up, so this puts the top first. The loop below then cuts the list into
  // rows.
  std::ranges::stable_sort(found, std::greater(), [](Object* object) { return object->Position().y; });
  for (size_t row = 0, end = 0; row < found.size(); row = end) {
    Object* first = found[row];
    // Objects belong to a row if they lie at most half the height of its first object lower. If
    // that one is at 500 and 100 high, one at 470 is in its row, and one at 440 starts the next.
    float half = first->HasRect() ? first->ToWorld(Vec2(0, first->LocalRect().height / 2)).y - first->ToWorld(Vec2()).y : 0.1f;
    while (end < found.size() && found[row]->Position().y - found[end]->Position().y <= half) end++;
    std::stable_sort(found.begin() + long(row), found.begin() + long(end),
                     [](Object* a, Object* b) { return a->Position().x < b->Position().x; });
  }
  // Counts from 1. A number that is too large, or 0 as FindBelow passes for an unreadable one,
  // finds nothing.
  return number > 0 && number <= found.size() ? found[number - 1] : nullptr;
}

// Of several objects, the one that is drawn last lies on top.
Object* FindBelow(const std::vector<Object*>& objects, std::string_view path) {
  // Each name in a path may lie at any depth below the one before, so a path can leave out the
  // objects between.
  size_t slash = path.find('/');
  std::string_view name = path.substr(0, slash);
  // "name#2" picks one object by its place in reading order, and the rest of the path is searched
  // only below that one.
  if (size_t mark = name.find('#'); mark != std::string_view::npos) {
    Object* found = Numbered(objects, name.substr(0, mark), size_t(Text::ToInt(name.substr(mark + 1)).value_or(0)));
    return !found || slash == std::string_view::npos ? found : FindBelow(found->Children(), path.substr(slash + 1));
  }
  // Goes backwards, since later siblings are drawn over earlier ones.
  for (size_t i = objects.size(); i-- > 0;) {
    Object* object = objects[i];
    if (!object->ActiveSelf() || object->Ending()) continue;
    // Children are drawn over their parent, so the whole path is tried below an object before the
    // object itself.
    if (Object* found = FindBelow(object->Children(), path)) return found;
    if (!IsCalled(object, name)) continue;
    if (slash == std::string_view::npos) return object;
    // If the rest of the path is not found here, the loop goes on, and another object of the same
    // name may still have it.
    if (Object* found = FindBelow(object->Children(), path.substr(slash + 1))) return found;
  }
  return nullptr;
}

Object* Need(const std::string& path) {
  Object* object = Bed::Find(path);
  if (!object) throw BedError("there is no " + path);
  return object;
}

// Converts between units of the canvas, which tests use, and pixels, which Input uses. Without a
// canvas the screen counts as 1080 units wide: a frame of 540 pixels gives 0.5.
float PixelsPerUnit() {
  std::vector<Canvas*> canvases = Canvas::TopFirst();
  return canvases.empty() ? float(Device::FrameSize().x) / 1080 : canvases[0]->ScaleFactor();
}
}  // namespace

std::string Bed::WordsOn(const Object* object) {
  // Only things that can be pressed have words here, so a plain label is not found by its text.
  const Label* label = object->Get<Pressable>() ? object->GetInChildren<Label>() : nullptr;
  return label ? label->Shown() : "";
}

std::string Bed::Spoken(const std::string& english) {
  auto found = spoken.find(english);
  return found == spoken.end() ? english : found->second;
}

void Bed::Clear() {
  // Scenes may send requests while they close. These get an empty reply, and the fake is taken
  // away afterwards.
  Http::SetFake([](const HttpRequest&) { return HttpReply(); });
  Scene::CloseAll();
  Http::SetFake({});
  Device::SetFrameSize({});
}

void Bed::Start(const Options& options) {
  Clear();
  // These two variables take precedence over LANG, so they would hide the language that is set
  // next.
  for (const char* name : {"LC_ALL", "LC_MESSAGES"}) ::unsetenv(name);
  ::setenv("LANG", options.language.c_str(), 1);  // In place of the computer's own language.
  Learn(options.language);
  AudioDevice::UseNone();
  // Holds its own copy of the test's network, because the function is used long after Start has
  // returned. Without one, each request gets an error.
  auto answer = [network = options.network](const HttpRequest& request) {
    if (network) return network(request);
    HttpReply reply;
    reply.error = "there is no network in tests";
    return reply;
  };
  // An earlier Start in this process may have been live. Only a live run keeps to real time, and
  // it gets no fake network.
  nextFrame.reset();
  if (options.isLive) nextFrame = Time::now();
  else Http::SetFake(answer);
  Device::SetFrameSize(options.frame);
  Files::SetDataFolder(options.data.empty() ? NewDataFolder() : options.data);
  if (!Files::TakeDataFolder()) throw BedError(Files::DataFolder() + " holds other files, and no saved game");
  Developer::On = options.isDeveloper;
  Preferences::Reload();
  Random::SeedAll(options.seed);
  // Throws if the time in the options can't be read.
  DateTime::SetDeviceClock(DateTime::Parse(options.time).value());
  // No number for the zone means the computer's own zone. Otherwise hours become seconds: 5.5
  // gives 19800.
  if (std::isnan(options.zone)) ::tzset();
  else DateTime::SetDeviceZone(int(options.zone * 3600));
  if (!options.scene.empty() && !Scenes::Load(options.scene)) throw BedError("there is no scene " + options.scene);
  Frames();
}

void Bed::Quit() {
  Engine::Quit();
  Engine::Run();  // The engine has been told to quit, so it only shuts down.
}

void Bed::Frames(int count) {
  for (int i = 0; i < count; i++) {
    Worker::Finish();
    // Wait for files that are being written. If the disk is slow, a kill would lose more than on a phone.
    if (!Files::WritesHeld()) Files::Finish(Files::DataFolder());
    // Each frame advances the game by the same time, however long it really took, so a slow
    // computer does not change the course of a test.
    Engine::Frame(FrameTime());
    if (drawsTwice) DrawTwice();
    if (afterFrame) afterFrame();
    if (beside) beside();
    // The next time is counted from the last planned one, not from now. After a slow frame the
    // following ones come without a pause until they have caught up. 16667 microseconds are about
    // 1/60 s.
    if (nextFrame) std::this_thread::sleep_until(*nextFrame += std::chrono::microseconds(16667));
  }
}

// Rounds to the nearest frame, since 0.3 s divided by the frame time may come out just below 18.
void Bed::Run(double seconds) { Frames(int(std::lround(seconds / FrameTime()))); }

// Counts time in frames of the game, not on a real clock. The condition is checked before the
// first frame, so nothing runs if it holds already.
void Bed::Until(const std::function<bool()>& condition, double seconds, const std::string& what) {
  for (int frames = int(seconds / FrameTime()); !condition(); Frames())
    if (frames-- <= 0) throw BedError("after " + Text::Number(seconds) + " s still no " + what);
}

Object* Bed::WaitFor(const std::string& path, double seconds) {
  Until([&] { return Find(path) != nullptr; }, seconds, path);
  return Find(path);
}

Object* Bed::Find(const std::string& path) {
  // Scenes at the end of the list are searched first.
  const auto& scenes = Scene::All();
  for (size_t i = scenes.size(); i-- > 0;)
    if (Object* found = FindBelow(scenes[i]->Roots(), path)) return found;
  constexpr std::string_view LAYER = "Popup/";  // Menus are named so, but not their objects.
  // Tried only after the full path has failed, so an object that is really called Popup is still
  // found.
  return path.starts_with(LAYER) ? Find(path.substr(LAYER.size())) : nullptr;
}

namespace {
// Calls `use` with one component after the other, until it returns true because the component has the member.
void WithMember(const std::string& what, const std::function<bool(Component* component, const std::string& member)>& use) {
  // The first dot separates the two parts, so neither a type nor a path may contain one.
  size_t dot = what.find('.');
  if (dot == std::string::npos) throw BedError("\"" + what + "\" should be Type.field or path.field");
  std::string owner = what.substr(0, dot), member = what.substr(dot + 1);
  std::vector<Component*> components;
  // A type takes precedence over an object of the same name. It also stands for the types derived
  // from it, in the whole game, while a path gives the components of one object.
  if (const TypeInfo* type = TypeInfo::Find(owner)) {
    components = FindAll<Component>(true);
    std::erase_if(components, [&](Component* component) { return !component->Type().Is(*type); });
    std::ranges::stable_partition(components, &Component::ActiveInTree);  // Active ones come before spare ones in a pool.
  } else if (Object* object = Bed::Find(owner)) {
    components = object->Components();
  }
  for (Component* component : components)
    if (use(component, member)) return;
  throw BedError((components.empty() ? "there is no " + owner : owner + " has no " + member));
}
}  // namespace

std::string Bed::Print(const std::string& what) {
  std::string text;
  WithMember(what, [&](Component* component, const std::string& member) {
    auto* label = dynamic_cast<Label*>(component);
    ValuePlace place = FindValue(component->Type(), component, member);
    const MethodInfo* method = component->Type().FindMethod(member);
    // The text of a label is taken as the player sees it. Otherwise a field comes before a method,
    // and a method is really called, with an empty argument, so printing can change the game.
    if (label && member == "text") text = label->Shown();
    else if (place) text = ToText(*place.type, place.value);
    else if (method) text = method->call(component, "");
    return label || place || method;
  });
  return text;
}

void Bed::Set(const std::string& what, const std::string& value) {
  WithMember(what, [&](Component* component, const std::string& member) {
    // A component without the field returns false, so WithMember tries the next. Only the first
    // one with the field is changed.
    ValuePlace place = FindValue(component->Type(), component, member);
    if (place && !FromText(value, *place.type, place.value)) throw BedError(what + " can't be \"" + value + "\"");
    return bool(place);
  });
}

std::string Bed::Call(const std::string& what, const std::string& argument) {
  std::string given;
  WithMember(what, [&](Component* component, const std::string& member) {
    const MethodInfo* method = component->Type().FindMethod(member);
    // WithMember stops at the first component that has the method, so the call happens once even
    // if there are many such components.
    if (method) given = method->call(component, argument);
    return method != nullptr;
  });
  return given;
}

void Bed::Shot(const std::string& file) {
  std::error_code error;
  std::filesystem::create_directories(std::filesystem::path(file).parent_path(), error);
  // Drawing may ask for letters that are not ready yet. If their revision has changed once they
  // are finished, the first picture lacked some, and everything is drawn again.
  int letters = GlyphPages::Revision();
  Camera::DrawAll();
  GlyphPages::Finish();  // Rare letters are drawn in the background.
  if (GlyphPages::Revision() != letters) Camera::DrawAll();
  if (!Device::CaptureTo(file)) throw BedError("can't write the picture " + file);
}

static std::vector<const Object*>* laidOut = nullptr;  // The objects that the present Look has laid out.

// Only the outermost Look owns the list, and inner ones share it. Layouts are done once for each
// canvas in that time, so no frame should run while a Look exists.
Bed::Look::Look() : isOuter(!laidOut) {
  if (isOuter) laidOut = &tops;
}
Bed::Look::~Look() {
  if (isOuter) laidOut = nullptr;
}

// Lays out the widgets of this object's canvas, unless the present Look has done so already.
static void LayOut(const Object* object) {
  Canvas* canvas = Canvas::Of(object);
  if (!canvas) return;
  Object* top = canvas->Root()->object;
  // Inside a Look the same canvas may be asked for several times, by PlaceOf and by WhyNotTap.
  // Without a Look it is laid out each time.
  if (laidOut && std::ranges::count(*laidOut, top)) return;
  LayoutNow(top);
  if (laidOut) laidOut->push_back(top);
}

static Vec2 PlaceOf(const Object* object, const std::string& path) {
  // Without a fresh layout, a widget that has just changed would still report its old place.
  LayOut(object);
  Vec2 middle = object->HasRect() ? object->ToWorld(object->LocalRect().Center()) : Vec2(object->Position());
  Canvas* canvas = Canvas::Of(object);
  Camera* camera = canvas ? canvas->GetCamera() : Camera::Main();
  if (!camera) throw BedError("no camera sees " + path);
  // From the level or the canvas to pixels, and then to units: at 0.5 pixels per unit, pixel 270
  // becomes 540.
  return camera->WorldToScreen(middle) / PixelsPerUnit();
}
Vec2 Bed::PlaceOf(const Object* object) { return ::PlaceOf(object, object->Path()); }
Vec2 Bed::PlaceOf(const std::string& path) { return ::PlaceOf(Need(path), path); }

// Returns an empty text if a tap would work, and otherwise words that continue a sentence after
// the object's path.
std::string Bed::WhyNotTap(const Object* object) {
  Vec2 pixel = ::PlaceOf(object, object->Path()) * PixelsPerUnit();
  Int2 frame = Device::FrameSize();
  if (!Rect(0, 0, float(frame.x), float(frame.y)).Contains(pixel)) return "is outside the screen";
  // Objects outside a canvas are not checked for widgets that cover them.
  if (!Canvas::Of(object)) return "";
  Object* hit = Pointer::Hit(pixel);
  Object* taker = Pointer::FindTaker<IPointerClick>(const_cast<Object*>(object));
  // Touching a child of the object is fine. So is touching another part of the same button: a
  // label can be named although the button's picture takes the touch, as both lead to the same
  // taker.
  if (!hit || (!hit->IsChildOf(object) && (!taker || Pointer::FindTaker<IPointerClick>(hit) != taker)))
    return "is covered by " + (hit ? hit->Path() : "nothing that takes touches");
  auto* button = taker ? taker->Get<Pressable>() : nullptr;
  return button && !button->IsInteractable() ? "can't be pressed now" : "";
}

static Vec2 PlaceToTap(const std::string& path) {
  // Keeps the canvas from being laid out again for the check and for the place.
  Bed::Look look;
  std::string problem = Bed::WhyNotTap(Need(path));
  if (!problem.empty()) throw BedError(path + " " + problem);
  return Bed::PlaceOf(path);
}
void Bed::Tap(const std::string& path) {
  // LetSee may run frames, in which the widget can move, get covered or vanish. So it is found and
  // checked again for the tap itself.
  LetSee(PlaceToTap(path));
  Tap(PlaceToTap(path));
}

// Waits until a touch at this point would count. A player can't react to a new menu sooner.
void Bed::LetSee(Vec2 point) {
  while (!Pointer::Counts(point * PixelsPerUnit())) Frames();
}

void Bed::Tap(Vec2 point, int finger) {
  // Buttons other than 0 belong to the mouse, which has to be at the place before it is pressed.
  if (finger != 0) Rest(point);
  Input::Press(point * PixelsPerUnit(), finger);
  Frames(2);
  Input::Release(finger);
  Frames(2);
}

// Moves the mouse, with any buttons that are held.
void Bed::Rest(Vec2 point) {
  for (int button : {0, -1, -2}) Input::MoveTo(point * PixelsPerUnit(), button);
  Frames();
}

void Bed::Wheel(Vec2 point, float steps) {
  // The scroll carries no place of its own, so the mouse must rest there first.
  Rest(point);
  Input::Scroll({0, steps});
  Frames(2);
}

void Bed::Drag(Vec2 from, Vec2 to, double seconds, int finger) {
  float unit = PixelsPerUnit();
  if (finger != 0) Rest(from);
  Input::Press(from * unit, finger);
  Frames();
  // At least one step, so that a drag of 0 seconds still arrives at its end.
  int steps = std::max(1, int(seconds / FrameTime()));
  for (int i = 1; i <= steps; i++) {
    // Starts at the first step, not at `from`, where the finger already is, and ends exactly at
    // `to`: four steps reach 1/4, 1/2, 3/4 and 1.
    Vec2 at = Lerp(from, to, float(i) / float(steps)) * unit;
    Input::MoveTo(at);
    if (finger != 0) Input::MoveTo(at, finger);
    Frames();
  }
  Input::Release(finger);
  Frames();
}

static eKey KeyNamed(const std::string& name) {
  auto key = Parse<eKey>(name, true);
  if (!key) throw BedError("there is no key " + name);
  return *key;
}

void Bed::Key(const std::string& name) {
  // HoldKey runs a frame each time, so the game sees the key down for one frame before it is
  // released.
  HoldKey(name, true);
  HoldKey(name, false);
}

// A key that is pressed stays down through later frames until this is called with false.
void Bed::HoldKey(const std::string& name, bool down) {
  if (down) Input::PressKey(KeyNamed(name));
  else Input::ReleaseKey(KeyNamed(name));
  Frames();
}

void Bed::Type(const std::string& text) {
  Input::TypeText(text);
  Frames();
}

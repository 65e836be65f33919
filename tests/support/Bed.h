// Bed.h: runs the real game without a window, a sound device or a network, in steps of 1/60 s, and uses it as a player does.
//
//   Bed::Start({.scene = "Main"});
//   Bed::WaitFor("PausePopup", 5);
//   Bed::Tap("PausePopup/resumeButton");
//
// Widgets are named by path: each part of it is an object somewhere below the one before, without the suffix "(Clone)". Of
// several "List/Row#2" is the second one, as one reads: from the top, and from the left. Buttons are also called by what
// stands on them: "PausePopup/Leave".
// What can't be done throws BedError with the reason.
#pragma once
#include <functional>
#include <stdexcept>
#include <string>

#include "engine/core/Math.h"
#include "engine/net/Http.h"
#include "engine/scene/Object.h"

struct BedError : std::runtime_error {
  using runtime_error::runtime_error;
};

namespace Bed {
struct Options {
  std::string scene;           // loaded at the start, if any
  std::string data;            // the game's data folder; empty: a new one, deleted at the end
  uint64_t seed = 1;
  Int2 frame = {540, 960};     // size of pictures
  // Answers instead of the network; see TestServer.h. Nobody does when empty.
  std::function<HttpReply(const HttpRequest&)> network = {};
  std::string time = "2025-03-12 10:00:00";  // of the device clock, a Wednesday
  std::string language = "en";  // of the device. Widgets are still named by their English words
  bool isDeveloper = true;
  float zone = 0;               // of the device, in hours east of Greenwich; NAN: as TZ says
  bool isLive = false;          // the real network, and frames at their real pace
};
void Start(const Options& options = {});
// Nothing is left of a game that has run in this process. Its server may be gone: it is asked no more.
void Clear();
// Closes the game as its player does: everything is saved.
void Quit();
// An empty folder, deleted when this process ends.
std::string NewDataFolder();

// ---- Time
void Frames(int count = 1);
inline int framesPerSecond = 60;  // slow machines draw fewer
inline std::function<void()> afterFrame;  // who looks on all the time
inline std::function<void()> beside;      // another game that goes on with this one; see OtherGame.h
void Run(double seconds);
void Until(const std::function<bool()>& condition, double seconds, const std::string& what = "the condition");
// Until an active object of this path is there.
Object* WaitFor(const std::string& path, double seconds = 10);

// ---- Looking
// The active object that was made last, or none.
Object* Find(const std::string& path);
// What stands on a button; empty for all else.
std::string WordsOn(const Object* object);
// An English text as the game shows it now, where it has no values.
std::string Spoken(const std::string& english);
// "GameData.Coin": a field or a method without arguments, of a component by its type or of an object by its path.
std::string Print(const std::string& what);
// Sets such a field.
void Set(const std::string& what, const std::string& value);
// Calls a method of METHODS_OF; gives what it gives.
std::string Call(const std::string& what, const std::string& argument = "");
// Draws and writes a PNG file, in a folder that is made if need be.
void Shot(const std::string& file);

// While it lives everything stands still: who looks at many widgets has them laid out once.
class Look {
 public:
  Look();
  ~Look();
  Look(const Look&) = delete;

 private:
  std::vector<const Object*> tops;
  bool isOuter;
};

// ---- Touching. Points are in units of the canvas, from the lower left corner.
// The middle of a widget, or of an object in the level.
Vec2 PlaceOf(const std::string& path);
Vec2 PlaceOf(const Object* object);
// Why a tap on this object would not reach it; empty when it would.
std::string WhyNotTap(const Object* object);
// Fails when something covers the widget, or it takes no taps now. Who has just tapped there looks first.
void Tap(const std::string& path);
void Tap(Vec2 point, int finger = 0);  // at once; -1 is the right mouse button, -2 the middle one
void LetSee(Vec2 point);               // until a touch there would count: see Pointer::Counts
void Drag(Vec2 from, Vec2 to, double seconds = 0.3, int finger = 0);
void Rest(Vec2 point);                 // the mouse, without a button
void Wheel(Vec2 point, float steps);
void Key(const std::string& name);  // as in eKey
void HoldKey(const std::string& name, bool down);
void Type(const std::string& text);
}  // namespace Bed

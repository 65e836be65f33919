// Bed.h: runs the real game without a window, a sound device or a network, in steps of 1/60 s, and uses it as a player does.
//
//   Bed::Start({.scene = "Main"});
//   Bed::WaitFor("PausePopup", 5);
//   Bed::Tap("PausePopup/resumeButton");
//
// Widgets are named by a path. Each part of it names an object somewhere below the one before, without the suffix "(Clone)". If
// there are several, "List/Row#2" is the second one, counted from the top, and from left to right. A button can also be named by
// the words on it: "PausePopup/Leave".
//
// What can't be done throws a BedError, which says why.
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
  std::string scene;  // loaded at the start, if any
  std::string data;   // the game's data folder; empty: a new one, deleted at the end
  uint64_t seed = 1;
  Int2 frame = {540, 960};     // size of pictures
  // Answers all requests in place of the network; see TestServer.h. If it is empty, the game is offline.
  std::function<HttpReply(const HttpRequest&)> network = {};
  std::string time = "2025-03-12 10:00:00";  // of the device clock, a Wednesday
  std::string language = "en";               // of the device. Widgets are still named by their English words
  bool isDeveloper = true;
  float zone = 0;       // Of the device, in hours east of Greenwich. NAN: as the variable TZ says.
  bool isLive = false;  // the real network, and frames at their real pace
};
void Start(const Options& options = {});
// Removes all that a game has left behind in this process. It sends no more requests, since its server may be gone.
void Clear();
// Closes the game as its player does: everything is saved.
void Quit();
// A new, empty folder. Only the last one that a process has asked for is deleted when it ends. The others go when a later
// process asks for a folder.
std::string NewDataFolder();

// ---- Time
void Frames(int count = 1);
inline int framesPerSecond = 60;          // Set it lower to play as on a slow device.
inline std::function<void()> afterFrame;  // Called after each frame.
inline std::function<void()> beside;      // Runs a frame of a second player's game; see OtherGame.h.
void Run(double seconds);
void Until(const std::function<bool()>& condition, double seconds, const std::string& what = "the condition");
// Waits until there is an active object with this path, and returns it.
Object* WaitFor(const std::string& path, double seconds = 10);

// ---- Looking
// The active object with this path that was created last; nullptr if there is none.
Object* Find(const std::string& path);
// The words on a button; empty for other objects.
std::string WordsOn(const Object* object);
// The same text in the game's present language. Works only for texts without values.
std::string Spoken(const std::string& english);
// "GameData.Coin": a field or a method without arguments, of a component by its type or of an object by its path.
std::string Print(const std::string& what);
// Sets such a field.
void Set(const std::string& what, const std::string& value);
// Calls a method that is listed in METHODS_OF, and returns its result as text.
std::string Call(const std::string& what, const std::string& argument = "");
// Writes a picture of the screen into a PNG file. Creates its folder if necessary.
void Shot(const std::string& file);

// Look: create one before looking at many widgets in a row, during which no frame passes. Widgets are then laid out once, instead
// of again for each question.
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
// Throws if something covers the widget, or if it takes no taps now. After an earlier tap at this place it first waits a moment,
// as a player does who looks before tapping again (LetSee).
void Tap(const std::string& path);
void Tap(Vec2 point, int finger = 0);  // Taps at once. Finger -1 is the right mouse button, -2 the middle one.
void LetSee(Vec2 point);               // Waits until a touch there would count: see Pointer::Counts.
void Drag(Vec2 from, Vec2 to, double seconds = 0.3, int finger = 0);
void Rest(Vec2 point);                 // Moves the mouse there, without pressing a button.
void Wheel(Vec2 point, float steps);
void Key(const std::string& name);  // as in eKey
void HoldKey(const std::string& name, bool down);
void Type(const std::string& text);
}  // namespace Bed

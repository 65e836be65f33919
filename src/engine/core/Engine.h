// Engine.h: the frame. Each subsystem adds its own step to a phase, so that the order of a frame can be read here.
#pragma once
#include <cstdint>
#include <utility>

// In this order, once a frame. Starts, updates, routines and destruction are the engine's own.
enum class ePhase : uint8_t {
  Input,    // polled state and touches, which hold for the whole frame
  Physics,  // contacts
  Start,
  Update,
  Tweens,
  Clips,      // after tweens, so that a clip wins over a tween of the same property
  Delays,     // delayed calls: one that waits as long as a clip comes after its last event
  Routines,   // after all these: who waits as long as a movement lasts finds it ended. New movements begin right after them
  Newcomers,  // Start of what came during this frame
  LateUpdate,
  Layout,
  Draw,
  EndOfFrame,
  Destroy,
};

namespace Engine {
// Adds a step; made static in the subsystem's .cpp: `static Engine::Step tweens(ePhase::Tweens, &StepTweens);`
struct Step {
  // Lower orders run first within a phase.
  Step(ePhase phase, void (*run)(), int order = 0);
};

// One frame. Real time since the last one passes by Clock; tests give the frame's length.
void Frame();
void Frame(float seconds);
int64_t FrameCount();

// Runs frames until the window closes or Quit is called.
void Run();
void Quit();
// The last step of Run, in which everybody saves. Also for who learns in the middle of a frame that the program ends at once.
void SayGoodbye();
// The window's own button. Who has something to lose is asked first, and keeps the window open by saying false.
void Close();
void AskBeforeClosing(bool (*mayClose)());
// True once the frame in which Quit was called has ended: nothing is created on demand any more.
bool Quitting();

// What the phone's system tells the game: left and came back, lost and got the focus. Pausing twice tells it once.
void SetPaused(bool paused);
void SetFocused(bool focused);
bool Focused();  // false: the player looks at another window
// Left, or held up by a Pause.
bool Paused();
// The phone may end the game at any moment: only what is on the disk by the end of this frame is sure to stay.
bool Left();

// What lies over the game holds it up, as if the player had left. Each owner keeps a pause of his own, so nobody ends another's.
//
//   Engine::Pause pause = Engine::Pause::Begin();  // in a routine: until it ends or is stopped
//   pause = {};                                    // lets go
class Pause {
 public:
  Pause() = default;
  static Pause Begin();
  Pause(Pause&& other) noexcept : holds(std::exchange(other.holds, false)) {}
  Pause& operator=(Pause&& other) noexcept;
  ~Pause() { LetGo(); }

 private:
  void LetGo();
  bool holds = false;
};
}  // namespace Engine

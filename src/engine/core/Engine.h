// Engine.h: the main loop. Each frame runs the same phases, and other parts of the engine add their steps to them. So the order
// of a frame can be read here.
//
//   static Engine::Step stepTweens(ePhase::Tweens, &StepTweens);     // in Tween.cpp
#pragma once
#include <cstdint>
#include <utility>

// The phases of a frame, in their order.
enum class ePhase : uint8_t {
  Input,       // reads what the player touches and types, which then stays the same for the whole frame
  Physics,     // tells components which colliders touch
  Start,       // Component::Start of new components
  Update,      // Component::Update
  Tweens,      // movements that code has started
  Clips,       // movements from clips; they come after tweens, so that a clip wins over a tween of the same property
  Delays,      // delayed calls; one that waits as long as a clip lasts comes after the clip's last event
  Routines,    // routines; one that waits as long as a movement lasts finds it ended, and can begin the next one without a gap
  Newcomers,   // Component::Start of what was made during this frame
  LateUpdate,  // Component::LateUpdate
  Layout,      // tells components that their rectangle has changed
  Draw,
  EndOfFrame,  // routines that wait for EndOfFrame
  Destroy,     // ends what Destroy was called for
};

namespace Engine {
// Adds a step to a phase, for as long as the program runs. Within a phase, lower orders come first.
struct Step {
  Step(ePhase phase, void (*run)(), int order = 0);
};

// ---- Frames

// Runs frames until Quit is called, and then says goodbye.
void Run();
// One frame. Its length is measured, or given in seconds by tests. A frame never runs within another one.
void Frame();
void Frame(float seconds);
int64_t FrameCount();

// ---- The end

// The program ends after this frame.
void Quit();
// The player wants to close the window. Quits, unless the function of AskBeforeClosing says no, since the player could lose
// something.
void Close();
void AskBeforeClosing(bool (*mayClose)());
// The last step of Run: all components hear that the game ends, and save. Code that learns in the middle of a frame that the
// program ends at once calls it, too.
void SayGoodbye();
// True once the frame has ended in which Quit was called. Managers that are made on demand aren't made any more.
bool Quitting();

// ---- Pauses

// The player has left the game, as on a phone by going to the home screen, or has come back. Components hear of each change once.
void SetPaused(bool paused);
// True while the player is away. The system may end the game at any moment then, so only what is on the disk by the end of this
// frame is sure to stay.
bool Left();
// True while the player is away, or while a Pause holds the game up.
bool Paused();

// Whether the player looks at this window or at another one.
void SetFocused(bool focused);
bool Focused();

// Holds the game up as if the player had left it, for something that lies over the game, such as an ad. Each Pause ends only
// itself: the game goes on when none is left.
//
//   Engine::Pause pause = Engine::Pause::Begin();  // ends with its scope, even if a routine is stopped
//   pause = {};                                    // ends it earlier
class [[nodiscard]] Pause {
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

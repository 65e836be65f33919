#include "engine/core/Engine.h"

#include <signal.h>
#include <unistd.h>

#include <ctime>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Event.h"
#include "engine/core/MainThread.h"
#include "engine/core/Routine.h"
#include "engine/scene/FrameCalls.h"
#include "engine/scene/LifeCycle.h"

namespace {
struct OrderedStep {
  int order;
  void (*run)();
};
constexpr int PHASES = int(ePhase::Destroy) + 1;
std::vector<OrderedStep>& StepsOf(ePhase phase) {
  static std::vector<OrderedStep> steps[PHASES];
  return steps[int(phase)];
}

int64_t frameCount = 0;
bool wantsToQuit = false;  // Quit was called
bool isQuitting = false;   // the frame in which it was called has ended
bool (*mayClose)() = nullptr;

bool hasLeft = false;
bool isFocused = true;
int pauses = 0;              // how many Engine::Pause hold the game up
bool wasToldPaused = false;  // what components have heard last

void RunPhase(ePhase phase) {
  switch (phase) {
    case ePhase::Start:
    case ePhase::Newcomers: FrameCalls::RunStarts(); break;
    case ePhase::Update: FrameCalls::RunUpdates(); break;
    case ePhase::Routines: Routines::Step(); break;
    case ePhase::LateUpdate: FrameCalls::RunLateUpdates(); break;
    case ePhase::Layout: FrameCalls::RunRectChanges(); break;
    case ePhase::EndOfFrame: Routines::StepEndOfFrame(); break;
    case ePhase::Destroy: LifeCycle::RunDestructions(); break;
    default: break;
  }
  for (const OrderedStep& step : StepsOf(phase)) Guarded("a step of the frame", step.run);
}

// Tells components if the game has been paused or goes on.
void TellPaused() {
  if (wasToldPaused == Engine::Paused()) return;
  wasToldPaused = Engine::Paused();
  FrameCalls::Pause(wasToldPaused);
}

void RunFrame() {
  frameCount++;
  MainThread::Run();
  for (int phase = 0; phase < PHASES; phase++) RunPhase(ePhase(phase));
  isQuitting = wantsToQuit;
}

// The terminal was closed, or the player has logged out. The game ends as when it is asked to, and so saves. But the window
// system may be gone by now, and some drivers then draw forever. In that case the alarm ends the game.
void HangUp(int) {
  constexpr unsigned PATIENCE = 30;  // seconds
  ::alarm(PATIENCE);
  ::raise(SIGTERM);
}

// A game that was started by `nohup` goes on when the terminal is closed. There the signal has another handler already.
void EndOnHangUp() {
  struct sigaction before{};
  ::sigaction(SIGHUP, nullptr, &before);
  if (before.sa_handler == SIG_DFL) ::signal(SIGHUP, &HangUp);
}
}  // namespace

Engine::Step::Step(ePhase phase, void (*run)(), int order) {
  std::vector<OrderedStep>& steps = StepsOf(phase);
  const auto later = std::find_if(steps.begin(), steps.end(), [&](const OrderedStep& step) { return step.order > order; });
  steps.insert(later, {order, run});
}

void Engine::Frame() {
  Clock::Tick();
  RunFrame();
}

void Engine::Frame(float seconds) {
  Clock::Tick(seconds);
  RunFrame();
}

int64_t Engine::FrameCount() { return frameCount; }

void Engine::Run() {
  EndOnHangUp();
  while (!wantsToQuit) Frame();
  SayGoodbye();
}

void Engine::SayGoodbye() {
  isQuitting = true;
  SetPaused(true);  // phones, too, pause a game before they end it
  FrameCalls::Quit();
}

void Engine::Quit() { wantsToQuit = true; }
void Engine::Close() {
  const bool isAllowed = !mayClose || mayClose();
  if (isAllowed) Quit();
  else ::alarm(0);  // The player is asked first, and may take longer to answer than the alarm of HangUp would wait.
}
void Engine::AskBeforeClosing(bool (*ask)()) { mayClose = ask; }
bool Engine::Quitting() { return isQuitting; }

// A player who comes back may have flown meanwhile, and the system's library reads the time zone only once.
void Engine::SetPaused(bool paused) {
  if (!paused) ::tzset();
  hasLeft = paused;
  TellPaused();
  if (!paused) return;
  // There may be no other frame. Now that all is saved, what has waited for that goes on, such as the upload of a purchase.
  MainThread::Run();
  Routines::Step();
}

void Engine::SetFocused(bool focused) {
  if (isFocused == focused) return;
  isFocused = focused;
  if (focused) ::tzset();
  FrameCalls::Focus(focused);
}

bool Engine::Focused() { return isFocused; }
bool Engine::Paused() { return hasLeft || pauses > 0; }
bool Engine::Left() { return hasLeft; }

Engine::Pause Engine::Pause::Begin() {
  Pause pause;
  pause.holds = true;
  pauses++;
  TellPaused();
  return pause;
}

Engine::Pause& Engine::Pause::operator=(Pause&& other) noexcept {
  if (this == &other) return *this;
  LetGo();
  holds = std::exchange(other.holds, false);
  return *this;
}

void Engine::Pause::LetGo() {
  if (!holds) return;
  holds = false;
  pauses--;
  TellPaused();
}

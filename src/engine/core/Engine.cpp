#include "engine/core/Engine.h"

#include <signal.h>
#include <unistd.h>

#include <ctime>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Event.h"
#include "engine/core/MainThread.h"
#include "engine/core/Routine.h"
#include "engine/scene/LifeCycle.h"

namespace {
struct OrderedStep {
  int order;
  void (*run)();
};
std::vector<OrderedStep>& StepsOf(ePhase phase) {
  static std::vector<OrderedStep> steps[int(ePhase::Destroy) + 1];
  return steps[int(phase)];
}
int64_t frameCount = 0;
bool wantsToQuit = false, quitting = false, left = false, focused = true;
int pauses = 0;
bool wasPaused = false;
bool (*mayClose)() = nullptr;

void RunPhase(ePhase phase) {
  switch (phase) {
    case ePhase::Start:
    case ePhase::Newcomers: LifeCycle::RunStarts(); break;
    case ePhase::Update: LifeCycle::RunUpdates(); break;
    case ePhase::Routines: Routines::Step(); break;
    case ePhase::LateUpdate: LifeCycle::RunLateUpdates(); break;
    case ePhase::Layout: LifeCycle::RunRectChanges(); break;
    case ePhase::EndOfFrame: Routines::StepEndOfFrame(); break;
    case ePhase::Destroy: LifeCycle::RunDestructions(); break;
    default: break;
  }
  for (const OrderedStep& step : StepsOf(phase)) Guarded("a step of the frame", step.run);
}

void TellPaused() {
  if (wasPaused == Engine::Paused()) return;
  wasPaused = !wasPaused;
  LifeCycle::Pause(wasPaused);
}

void RunFrame() {
  frameCount++;
  MainThread::Run();
  for (int phase = 0; phase <= int(ePhase::Destroy); phase++) RunPhase(ePhase(phase));
  quitting = wantsToQuit;
}

// The terminal was closed, or the player has logged out. That ends the game as a request to end does, so that it saves. But the window
// system may be gone by now, and some drivers draw forever without it: then the alarm ends the game.
void HangUp(int) {
  constexpr unsigned PATIENCE = 30;  // seconds
  ::alarm(PATIENCE);
  ::raise(SIGTERM);
}

// Not where it was started by `nohup`, which has it go on.
void EndOnHangUp() {
  struct sigaction before{};
  ::sigaction(SIGHUP, nullptr, &before);
  if (before.sa_handler == SIG_DFL) ::signal(SIGHUP, &HangUp);
}
}  // namespace

Engine::Step::Step(ePhase phase, void (*run)(), int order) {
  auto& steps = StepsOf(phase);
  auto later = std::find_if(steps.begin(), steps.end(), [&](const OrderedStep& step) { return step.order > order; });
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
  quitting = true;
  SetPaused(true);  // the phone's order: pause comes before quit
  LifeCycle::Quit();
}

void Engine::Quit() { wantsToQuit = true; }
void Engine::Close() {
  if (!mayClose || mayClose()) Quit();
  else ::alarm(0);  // somebody is asked, and may think about it
}
void Engine::AskBeforeClosing(bool (*ask)()) { mayClose = ask; }
bool Engine::Quitting() { return quitting; }

// A player who comes back may have flown meanwhile, and the system's library reads the time zone only once.
void Engine::SetPaused(bool now) {
  if (!now) ::tzset();
  left = now;
  TellPaused();
  if (!now) return;
  // There may be no other frame. What was waiting for the disk goes on now that all is saved, as the upload of a purchase.
  MainThread::Run();
  Routines::Step();
}

void Engine::SetFocused(bool now) {
  if (focused == now) return;
  focused = now;
  if (now) ::tzset();
  LifeCycle::Focus(now);
}

bool Engine::Focused() { return focused; }
bool Engine::Paused() { return left || pauses > 0; }
bool Engine::Left() { return left; }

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
  if (!std::exchange(holds, false)) return;
  pauses--;
  TellPaused();
}

/*
 * Runs the main loop: a frame ticks the clock, runs MainThread, and then goes through the phases
 * in the order of their enum. A phase does its built-in work first, then the steps that Step
 * objects have registered for it. Quit only sets a flag, so the current frame is finished before
 * Run leaves its loop and says goodbye.
 */
#include "engine/core/Engine.h"

#include <cassert>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Event.h"
#include "engine/core/HangUp.h"
#include "engine/routines/MainThread.h"
#include "engine/routines/Scheduler.h"
#include "engine/scene/FrameCalls.h"
#include "engine/scene/LifeCycle.h"

namespace {
struct OrderedStep {
  int order;
  void (*run)();
};
// Destroy has to stay the last phase: its number 13 plus one gives 14 lists, and RunFrame's loop
// ends there too.
constexpr int PHASES = int(ePhase::Destroy) + 1;
// Static Step objects in other files register before main. Lists inside a function are built at
// first use, whatever the order of initialization.
std::vector<OrderedStep>& StepsOf(ePhase phase) {
  static std::vector<OrderedStep> steps[PHASES];
  return steps[int(phase)];
}

int64_t frameCount = 0;
bool wantsToQuit = false;  // Quit was called
bool isQuitting = false;   // the frame in which it was called has ended
bool (*mayClose)() = nullptr;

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

void RunFrame() {
  [[maybe_unused]] static bool isRunning = false;
  assert(!isRunning);
  isRunning = true;
  frameCount++;
  MainThread::Run();
  for (int phase = 0; phase < PHASES; phase++) RunPhase(ePhase(phase));
  isRunning = false;
  isQuitting = wantsToQuit;
}
}  // namespace

Engine::Step::Step(ePhase phase, void (*run)(), int order) {
  std::vector<OrderedStep>& steps = StepsOf(phase);
  // Going before the first higher order keeps equal ones in order of registration: a new 0 added
  // to 0 and 5 lands between them.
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
  HangUp::EndGame();
  while (!wantsToQuit) Frame();
  SayGoodbye();
}

void Engine::SayGoodbye() {
  // Set first, so that code which runs during the pause already finds Quitting true.
  isQuitting = true;
  SetPaused(true);  // phones, too, pause a game before they end it
  FrameCalls::Quit();
}

void Engine::Quit() { wantsToQuit = true; }
void Engine::Close() {
  const bool isAllowed = !mayClose || mayClose();
  if (isAllowed) Quit();
  else HangUp::Forget();  // The player is asked first, and may take longer to answer than it would wait.
}
void Engine::AskBeforeClosing(bool (*ask)()) { mayClose = ask; }
bool Engine::Quitting() { return isQuitting; }

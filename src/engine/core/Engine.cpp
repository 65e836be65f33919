#include "engine/core/Engine.h"

#include <ctime>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Event.h"
#include "engine/core/HangUp.h"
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
  HangUp::EndGame();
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
  else HangUp::Forget();  // The player is asked first, and may take longer to answer than it would wait.
}
void Engine::AskBeforeClosing(bool (*ask)()) { mayClose = ask; }
bool Engine::Quitting() { return isQuitting; }

// There may be no other frame. Now that all is saved, what has waited for that goes on, such as the upload of a purchase.
static void FinishWhatWaitsForSaving() {
  MainThread::Run();
  Routines::Step();
}

void Engine::SetPaused(bool paused) {
  if (!paused) ::tzset();  // The player may have flown meanwhile, and the system's library reads the time zone only once.
  hasLeft = paused;
  TellPaused();
  if (paused) FinishWhatWaitsForSaving();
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

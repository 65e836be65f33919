// Engine.Pauses.cpp: whether the player is there, and what holds the game up.
#include "engine/core/Engine.h"

#include <ctime>

#include "engine/routines/MainThread.h"
#include "engine/routines/Scheduler.h"
#include "engine/scene/FrameCalls.h"

static bool hasLeft = false;
static bool isFocused = true;
static int pauses = 0;  // how many Engine::Pause there are

bool Engine::Left() { return hasLeft; }
bool Engine::Focused() { return isFocused; }
bool Engine::Paused() { return hasLeft || pauses > 0; }

// Tells components if the game has been paused or goes on.
static void TellPaused() {
  static bool wasPaused = false;  // as they have heard last
  if (wasPaused == Engine::Paused()) return;
  wasPaused = Engine::Paused();
  FrameCalls::Pause(wasPaused);
}

// ---- The player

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

// ---- What lies over the game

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

// HammerBooster.cpp: waits for the player to choose a place for the hammer.
#include "level/boosters/HammerBooster.h"

#include "engine/input/Input.h"
#include "level/boosters/HammerBoosterController.h"
#include "level/boosters/LevelBoosters.h"
#include "level/guns/CoreInputController.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"

bool HammerBooster::IsFree() const { return !LevelBoosters::IsUseHammer() && !HammerBoosterController::IsShowing(); }

void HammerBooster::Begin() { waiting = boosters.StartRoutine(ActiveHammerBooster()); }

void HammerBooster::PutAway() {
  if (LevelBoosters::IsHammerAimed()) LevelEvents::OnHideBlackLayer(false);
  waiting.Stop();
}

// The place of the level that is touched in this frame, if one is. In a replay the record tells it.
static std::optional<Vec3> TakeTouch() {
  if (LevelReplay* replay = LevelReplay::Now()) return std::exchange(replay->touch, std::nullopt);
  if (Input::PointerDown() && !Input::PointerOverInterface()) return CoreInputController::GetPressPosition();
  return {};
}

Routine HammerBooster::ActiveHammerBooster() {
  LevelStop otherBoosters, clock;
  if (!Session()->IsPvp()) {
    otherBoosters = LevelStop(eStop::Boosters);
    clock = LevelStop(eStop::Clock);
  }
  const BoosterAtWork aimed(BoosterType::Hammer, eBoosterStep::Aimed);
  LevelEvents::OnShowBlackLayer(false);
  std::optional<Vec3> touched;
  while (!touched) {
    co_await NextFrame();  // The tap on the hammer's button must not count as the touch.
    if (!Session()->IsStopped()) touched = TakeTouch();
  }
  const Vec3 place = *touched;
  LevelInput::OnDone(RecordEventType::Hammer, place);
  LevelEvents::OnHideBlackLayer(false);
  const bool isTooLate = Session()->IsDecided();
  if (!isTooLate) boosters.ActiveHammer(place, false);
}

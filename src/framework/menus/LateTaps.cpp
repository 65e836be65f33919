/*
 * Each button counts its own wait: Catch starts the count and turns the button off, Update moves
 * the end further back with touches, and React switches the button on once the count has reached
 * it.
 */
#include "framework/menus/LateTaps.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/input/Pointer.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(LateTaps, isForShooters, most)

namespace {
struct WaitSeconds {
  float atLeast;
  float afterTouch;  // after the last touch
  float atMost;
};
constexpr WaitSeconds USUAL{.atLeast = 0.8f, .afterTouch = 0.4f, .atMost = 2.5f};
constexpr WaitSeconds FOR_SHOOTERS{.atLeast = 1, .afterTouch = 1, .atMost = 3};
}  // namespace

void LateTaps::Catch() {
  passed = 0;
  end = isForShooters ? FOR_SHOOTERS.atLeast : USUAL.atLeast;
  React(false);
}

void LateTaps::Update() {
  if (passed >= end) return;
  const WaitSeconds& wait = isForShooters ? FOR_SHOOTERS : USUAL;
  passed += Clock::RealDeltaTime();
  const bool isTouched = isForShooters ? Input::PointerHeld() : Input::PointerDown();
  const float longest = most > 0 ? most : wait.atMost;
  // A usual button tapped at 0.2 seconds still reacts at 0.8, and one tapped at 0.6 reacts at 1.0.
  // A tap at 2.3 would mean 2.7, but the limit is 2.5.
  if (isTouched) end = std::clamp(passed + wait.afterTouch, end, longest);
  if (passed >= end) React(true);
}

void LateTaps::React(bool reacts) {
  constexpr float PALE = 0.45f, SECONDS = 0.15f;
  auto* group = object->GetOrAdd<CanvasGroup>();
  group->interactable = reacts;
  if (!isForShooters) return;
  Tweens::Kill(group);
  // OnDisable comes here too: a button that isn't running gets its full alpha at once instead of
  // fading.
  if (!reacts || !Running()) group->alpha = reacts ? 1 : PALE;
  else Tweens::Fade(group, 1, SECONDS).SetRealTime();
  Pointer::LetGo(object);  // A finger that came down before doesn't count.
}

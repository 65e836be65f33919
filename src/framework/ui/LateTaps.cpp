#include "framework/ui/LateTaps.h"

#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"

FIELDS_OF(LateTaps, isForShooters, most)

namespace {
struct Patience {
  float seen;   // by then the player has noticed what is there now
  float pause;  // after a touch
  float most;
};
constexpr Patience USUAL = {0.8f, 0.4f, 2.5f}, LONG = {1, 1, 3};
}  // namespace

void LateTaps::Catch() {
  passed = 0;
  end = (isForShooters ? LONG : USUAL).seen;
  React(false);
}

void LateTaps::Update() {
  if (passed >= end) return;
  const Patience& patience = isForShooters ? LONG : USUAL;
  passed += Clock::RealDeltaTime();
  bool isTouched = isForShooters ? Input::PointerHeld() : Input::PointerDown();
  if (isTouched) end = std::clamp(passed + patience.pause, end, most > 0 ? most : patience.most);
  if (passed >= end) React(true);
}

void LateTaps::React(bool reacts) {
  constexpr float PALE = 0.45f, SECONDS = 0.15f;
  auto* group = object->GetOrAdd<CanvasGroup>();
  group->interactable = reacts;
  if (!isForShooters) return;
  Tweens::Kill(group);
  if (!reacts || !Running()) group->alpha = reacts ? 1 : PALE;
  else Tweens::Fade(group, 1, SECONDS).SetRealTime();
  Pointer::LetGo(object);  // a finger that has come down before has not read
}

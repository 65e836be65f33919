#include "framework/ui/LateTaps.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(LateTaps)

void LateTaps::Catch() {
  constexpr float SEEN = 0.8f;  // by then the player has noticed what is there now
  passed = 0;
  end = SEEN;
  React(false);
}

void LateTaps::Update() {
  constexpr float PAUSE = 0.4f, MOST = 2.5f;
  if (passed >= end) return;
  passed += Clock::RealDeltaTime();
  if (Input::PointerDown()) end = std::clamp(passed + PAUSE, end, MOST);
  if (passed >= end) React(true);
}

void LateTaps::React(bool reacts) { object->GetOrAdd<CanvasGroup>()->interactable = reacts; }

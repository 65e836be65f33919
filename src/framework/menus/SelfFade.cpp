#include "framework/menus/SelfFade.h"

#include "engine/core/Clock.h"
#include "engine/ui/Canvas.h"
#include "framework/menus/CanvasManager.h"

FIELDS_OF(SelfFade, Optional(patience))

static constexpr float FADING_SECONDS = 0.25f;

void SelfFade::OnEnable() {
  auto* group = object->GetOrAdd<CanvasGroup>();
  // Closed and opened again within one frame, it stays as visible as it was.
  const bool wasJustClosed = closedAt >= Clock::RealTime();
  if (!wasJustClosed) group->alpha = 0;
  waitedSeconds = group->alpha > 0 ? patience : 0;
  isLeaving = false;
}
void SelfFade::OnDisable() { closedAt = Clock::RealTime(); }

// Isn't a tween, since all tweens end when the player leaves a level.
void SelfFade::Update() {
  waitedSeconds += Clock::RealDeltaTime();
  const bool mustWait = !isLeaving && waitedSeconds < patience;
  if (mustWait) return;
  float& alpha = Get<CanvasGroup>()->alpha;
  const float direction = isLeaving ? -1 : 1;
  alpha = Clamp01(alpha + direction * Clock::RealDeltaTime() / FADING_SECONDS);
}

void SelfFade::Turn(Object* part, bool on) {
  auto* fade = part->Get<SelfFade>();
  const bool turnsBack = on && fade->isLeaving;
  if (turnsBack) part->SetActive(false);  // Off and on again, it fades in from where it is now: see OnEnable.
  const bool needsNoFade = on || !part->ActiveInTree();
  if (needsNoFade) return part->SetActive(on);
  if (fade->isLeaving) return;
  fade->Leave(Do(fade, [fade] {
    if (fade->isLeaving) fade->SetActive(false);
  }));
}

void SelfFade::Settle(Object* part) {
  if (part->Get<SelfFade>()->isLeaving) part->SetActive(false);
  part->GetOrAdd<CanvasGroup>()->alpha = 1;
}

static Routine CRAfter(float seconds, Action<> then) {
  co_await RealSeconds(double(seconds));
  then();
}

void SelfFade::Leave(Action<> onGone) {
  isLeaving = true;
  const float alpha = Get<CanvasGroup>()->alpha;
  if (alpha > 0) CanvasManager::I->StartRoutine(CRAfter(alpha * FADING_SECONDS, std::move(onGone)));
  else onGone();
}

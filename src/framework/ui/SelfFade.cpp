/*
 * Fades a part by its CanvasGroup's alpha, in real time. OnEnable picks the starting alpha, and
 * Update moves it up, or down once Leave has set isLeaving. Leave doesn't watch the alpha: it
 * works out the time left and calls onGone after it. Turn relies on OnEnable clearing isLeaving to
 * take back a fade-out.
 */
#include "framework/ui/SelfFade.h"

#include "engine/core/Clock.h"
#include "engine/ui/Canvas.h"
#include "framework/ui/CanvasManager.h"

FIELDS_OF(SelfFade, Optional(patience))

static constexpr float SECONDS = 0.25f;

void SelfFade::OnEnable() {
  auto* group = object->GetOrAdd<CanvasGroup>();
  // Closed and opened at the same moment, it keeps its alpha; what is still visible then skips the
  // patience, too.
  if (closed < Clock::RealTime()) group->alpha = 0;
  waited = group->alpha > 0 ? patience : 0;
  isLeaving = false;
}
void SelfFade::OnDisable() { closed = Clock::RealTime(); }

// By itself: who leaves a level ends all tweens.
void SelfFade::Update() {
  waited += Clock::RealDeltaTime();
  if (!isLeaving && waited < patience) return;
  float& alpha = Get<CanvasGroup>()->alpha;
  alpha = Clamp01(alpha + (isLeaving ? -1 : 1) * Clock::RealDeltaTime() / SECONDS);
}

void SelfFade::Turn(Object* part, bool on) {
  auto* fade = part->Get<SelfFade>();
  // Switching off and on again runs OnDisable and OnEnable, which clear isLeaving but keep the
  // alpha.
  if (on && fade->isLeaving) part->SetActive(false);  // it comes back from where it is
  if (on || !part->ActiveInTree()) return part->SetActive(on);
  if (!fade->isLeaving)
    fade->Leave(Do(fade, [fade] {
      // If it was turned on again meanwhile, isLeaving is false and this late call must not hide
      // it.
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
  float alpha = Get<CanvasGroup>()->alpha;
  // Runs on CanvasManager, as this object may be switched off before the time is over. From alpha
  // 0.6 the wait is 0.6 * 0.25 = 0.15 seconds.
  if (alpha > 0) CanvasManager::I->StartRoutine(CRAfter(alpha * SECONDS, std::move(onGone)));
  else onGone();
}

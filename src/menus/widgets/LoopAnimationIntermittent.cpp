/*
 * Plays the show clip, waits for its length and a delay, plays the idle clip for a while and
 * starts over. CRRest holds the waiting part, which both ways into the loop share.
 */
#include "menus/widgets/LoopAnimationIntermittent.h"

#include "engine/animation/ClipPlayer.h"

FIELDS_OF(LoopAnimationIntermittent, Optional(anim), animationShowName, animationIdleName, delayRunIdle, delayContinueRunShow)

void LoopAnimationIntermittent::OnEnable() {
  if (anim) StartRoutine(CRLoop());
}

// Ignored from the end of the first clip until the next round, so repeated calls can't prolong the
// rest.
void LoopAnimationIntermittent::WaitRunAnimationIdle() {
  if (!anim || hasWaitRunAnimationIdle) return;
  StopAllRoutines();
  StartRoutine(CRRestAndLoop());
}

Routine LoopAnimationIntermittent::CRLoop() {
  while (true) {
    anim->SetEnabled(true);
    anim->Play(animationShowName, true);
    co_await CRRest();
  }
}

Routine LoopAnimationIntermittent::CRRest() {
  hasWaitRunAnimationIdle = false;
  co_await Seconds(anim->LengthOf(animationShowName));
  hasWaitRunAnimationIdle = true;
  co_await Seconds(delayRunIdle);
  anim->Play(animationIdleName, true);
  co_await Seconds(delayContinueRunShow);
}

Routine LoopAnimationIntermittent::CRRestAndLoop() {
  anim->SetEnabled(true);
  co_await CRRest();
  co_await CRLoop();
}

/*
 * Counts a level's time down on a label and calls back at the end. The routine waits until play
 * has begun and moves, then adds time only in frames that pass Counts. A new SetTimeLocal replaces
 * the old count, and disabling the board ends it without a callback.
 */
#include "menus/widgets/TimeBoardIngame.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "framework/util/GameHelper.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(TimeBoardIngame, textTime, Optional(textInfo), Optional(clockAnimation))

void TimeBoardIngame::SetTimeLocal(float endTime, Action<> callback) {
  crTime.Stop();
  // The old count is already stopped here, so on an inactive board nothing counts and the callback
  // never comes.
  if (!ActiveInTree()) return;
  textTime->SetText(GameHelper::TimeFormatFollowDay(endTime));
  crTime = StartRoutine(CRCountTime(endTime, callback));
  // Must be reset before the next line, as PlayClockAnimation ignores calls while isRun is set.
  isRun = false;
  PlayClockAnimation("ClockIdle");
}

static bool Counts(const RollixController* level) {
  return !level->curveControllers.empty() && level->IsPlaying() && level->isMoving() && !level->curveControllers[0]->IsStartPush &&
         !level->isPauseTime();
}

Routine TimeBoardIngame::CRCountTime(float endTime, Action<> callback) {
  co_await Until([] { return RollixController::I && RollixController::I->IsPlaying() && RollixController::I->isMoving(); });
  textTime->SetActive(true);
  if (textInfo) textInfo->SetActive(false);
  // The wait for the next frame is in the loop's step, so `continue` also passes through it and a
  // paused level doesn't spin.
  for (float elapsed = 0; elapsed < endTime; co_await NextFrame()) {
    if (!Counts(RollixController::I)) continue;
    // Starts the clip in the first counted frame only; isRun then blocks further calls.
    PlayClockAnimation("Timer");
    isRun = true;
    textTime->SetText(GameHelper::TimeFormatFollowDay(endTime - elapsed));
    elapsed += CoreGameTime::deltaTime();
  }
  co_await EndOfFrame();
  textTime->SetText("00:00");
  callback();
}

void TimeBoardIngame::OnDisable() { StopAllRoutines(); }

void TimeBoardIngame::PlayClockAnimation(const std::string& nameAnimation) {
  if (!isRun && clockAnimation) clockAnimation->Play(nameAnimation);
}
void TimeBoardIngame::StopClockAnimation() {
  if (clockAnimation) clockAnimation->Stop();
}

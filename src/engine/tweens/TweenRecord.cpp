/*
 * Turns a time into the state of one tween, sequence or call. MoveTo waits for the delay, begins
 * the first run, closes each run that has passed, shows the present moment and finally ends the
 * record. GoBackTo and Rewind lead back, and Complete jumps ahead through MoveTo. Calls may kill
 * or complete the tween they belong to, so isAlive and progress are asked again after them.
 */
#include "engine/tweens/TweenRecord.h"

#include "engine/core/Clock.h"
#include "engine/tweens/TweenRecords.h"

double TweenRecord::Now() const { return realTime ? Clock::RealTime() : Clock::Time(); }

float TweenRecord::PartOfRun() const {
  if (progress == eProgress::Waiting || duration <= 0) return 0;
  // The begin of a part counts from the start of its sequence, not from a clock.
  const double now = parent ? parent->sequence->Position() : Now();
  const double runs = (now - begin - delay) / duration;
  return Clamp01(float(runs - run));
}

bool TweenRecord::HasLostTarget() const {
  const bool isTargetGone = target != Handle() && !RefTable::Find(target);
  return isTargetGone || (movement && movement->IsSubjectGone());
}

// ---- Forwards

void TweenRecord::MoveTo(double time) {
  if (HasLostTarget()) return TweenRecords::End(*this, eTweenEnd::Silent);
  const double timeSinceDelay = time - delay;
  if (timeSinceDelay < -Clock::TOLERANCE) return;
  const bool isFirstMove = progress == eProgress::Waiting;
  progress = eProgress::Moving;
  if (isFirstMove) BeginFirstRun();
  // OnStart may have called Complete, which has then done all the rest.
  const bool wasCompletedByCall = progress == eProgress::Over;
  if (!isAlive || wasCompletedByCall) return;

  const Moment moment = MomentAt(std::max(timeSinceDelay, 0.0));
  // A long frame can pass several runs. With runs of 1 s, a first move to 2.5 s ends runs 0 and 1,
  // each with its OnStep, and then shows the middle of run 2.
  while (isAlive && run < moment.run) {
    EndRun();
    if (isAlive) BeginNextRun();
  }
  if (!isAlive) return;
  ShowMoment(moment);
  if (!moment.isEnd || !isAlive) return;

  // This is set before the calls, so that a Complete from within them returns at once.
  progress = eProgress::Over;
  EndRun();
  if (isAlive && calls) calls->complete();
  // A part of a sequence stays alive, because the sequence may lead back through it.
  if (!parent) TweenRecords::End(*this);
}

void TweenRecord::BeginFirstRun() {
  if (movement) PrepareMovement();
  if (calls) calls->start();
}

void TweenRecord::PrepareMovement() {
  movement->Begin(relative, duration);
  const std::optional<double> length = movement->Length();
  const bool isDurationSpeed = speedBased && length;
  // 10 units at 5 a second take 2 s. The flag is cleared below, or a start read again would divide
  // these seconds once more.
  if (isDurationSpeed) duration = duration > 0 ? *length / duration : 0;
  speedBased = false;
}

void TweenRecord::EndRun() {
  if (sequence) sequence->MoveTo(IsWayBack(run) ? 0 : duration);
  if (IsCall()) action();
  if (isAlive && calls) calls->step();
}

void TweenRecord::BeginNextRun() {
  run++;
  const bool startsOver = sequence && loopType != eLoopType::Yoyo;
  if (startsOver) sequence->Rewind(loopType == eLoopType::Incremental ? eStartValue::ReadAgain : eStartValue::Same);
}

// ---- Backwards

void TweenRecord::GoBackTo(double time) {
  const bool isOver = progress == eProgress::Over;
  const bool isStillOver = isOver && time >= WholeDuration() - Clock::TOLERANCE;
  const bool hasBegun = isOver || progress == eProgress::Moving;
  if (!hasBegun || isStillOver) return;
  if (HasLostTarget()) return TweenRecords::End(*this, eTweenEnd::Silent);
  const bool isAtBeginning = time <= delay;
  progress = isAtBeginning || IsCall() ? eProgress::Rewound : eProgress::Moving;
  if (IsCall() && isOver) action();  // A call comes on the way back, too.
  else ShowMoment(isAtBeginning ? Moment() : MomentAt(time - delay));
}

void TweenRecord::Rewind(eStartValue startValue) {
  if (!isAlive || progress == eProgress::Waiting) return;
  if (sequence) sequence->Rewind(startValue);
  run = 0;
  // Moving keeps the old start and skips OnStart. Waiting makes the next MoveTo begin anew, with
  // both.
  progress = startValue == eStartValue::Same ? eProgress::Moving : eProgress::Waiting;
  if (progress == eProgress::Moving && movement) Place(0);
}

// ---- One moment

TweenRecord::Moment TweenRecord::MomentAt(double timeSinceDelay) const {
  constexpr double MOST_RUNS = 1e9;
  const int lastRun = std::max(loops, 1) - 1;
  if (duration <= 0) return {.run = lastRun, .isEnd = true};
  // The tolerance counts a run as ended if rounding left it just short. The limit keeps the
  // conversion to int from overflowing when the duration is tiny.
  const int reached = int(std::min((timeSinceDelay + Clock::TOLERANCE) / duration, MOST_RUNS));
  const bool isEnd = loops != ENDLESS && reached >= loops;
  if (isEnd) return {.run = lastRun, .timeInRun = duration, .isEnd = true};
  return {.run = reached, .timeInRun = Clamp(timeSinceDelay - reached * duration, 0.0, duration)};
}

void TweenRecord::ShowMoment(const Moment& moment) {
  run = moment.run;
  const bool isBack = IsWayBack(run);
  // On the way back, 0.25 s into a run of 1 s is position 0.75.
  const double position = isBack ? duration - moment.timeInRun : moment.timeInRun;
  const bool isAtFarEnd = moment.isEnd && !isBack;
  if (sequence) sequence->MoveTo(position);
  const float part = duration > 0 ? float(position / duration) : isAtFarEnd ? 1.0f : 0.0f;
  const bool isSubjectGone = movement && !Place(part);
  if (isSubjectGone) return TweenRecords::End(*this, eTweenEnd::Silent);

  if (!isAlive || !calls || !calls->update) return;
  isCallingUpdate = true;
  calls->update.CallInPlace();
  isCallingUpdate = false;
}

bool TweenRecord::Place(float partOfRun) {
  float part = partOfRun;
  const bool isBetweenEnds = part > 0 && part < 1;
  // A curve also decides the values at both ends. An ease is skipped there, so that the tween
  // lands exactly.
  if (curve) part = curve->Evaluate(part * curve->Duration());
  else if (isBetweenEnds) part = EaseValue(part, ease == eEase::Unset ? eEase::OutQuad : ease, overshoot);
  return movement->Place(double(part), loopType == eLoopType::Incremental ? run : 0);
}

// ---- The end

void TweenRecord::Complete() {
  if (isCompleting || progress == eProgress::Over) return;
  if (HasLostTarget()) return TweenRecords::End(*this, eTweenEnd::Silent);
  if (loops == ENDLESS) loops = run + 1;
  if (!sequence) run = std::max(loops, 1) - 1;  // The runs in between are left out. Those of a sequence may hold calls.
  isCompleting = true;
  const bool hasFailed = !Guarded("a tween", [this] {
    const bool isDurationUnknown = speedBased && progress == eProgress::Waiting;
    // Beginning the first run turns the speed into seconds. Before that, WholeDuration would take
    // the speed for a time.
    if (isDurationUnknown) MoveTo(delay);
    // One second too many, so that rounding can't leave it short of the end.
    if (isAlive) MoveTo(WholeDuration() + 1);
  });
  isCompleting = false;
  if (hasFailed) TweenRecords::End(*this, eTweenEnd::Silent);
}

// Tween.Motion.cpp: moves all tweens and sequences in each frame.
#include "engine/animation/TweenRecord.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Random.h"

using namespace TweenRecords;

namespace {
using eMotion = TweenRecord::eKind;

// Carries every living tween and sequence from its start value to its end, frame by frame. The
// engine steps at the bottom go through the outermost records, and MoveInFrame turns the clock
// into a time since the record's begin. MoveTo then takes over: it waits for the delay, reads the
// start once, closes the runs that have passed, writes the value and makes the calls. A sequence
// moves its parts through the same MoveTo, with its own position as their clock, so nesting is
// plain recursion. Since a call may end a record or destroy its subject, isAlive and IsGone are
// asked again after calls.
Vec3 ToVec3(const double* values) { return {float(values[0]), float(values[1]), float(values[2])}; }

// ---- The start

void PreparePath(Record& path) {
  constexpr float LEAST_WAY = 1e-4f;
  TweenWay& way = *path.way;
  const Vec3 start = ToVec3(path.from);
  // Relative points are shifted before the comparison below, so a relative first point of (0, 0,
  // 0) counts as beginning at the start.
  if (path.relative)
    for (Vec3& point : way.points) point += start;
  const bool beginsElsewhere = (way.points[0] - start).Length() > LEAST_WAY;
  // A single point gets the start put before it even when both are the same, because a way needs
  // two ends. WritePath also relies on points[0] being the beginning.
  if (beginsElsewhere || way.points.size() == 1) way.points.insert(way.points.begin(), start);
  way.Measure();
}

// The way of a shake leads from the middle to one side and to the other, again and again, each time in another direction.
void PrepareShake(Record& shake) {
  const Vec3 strength = ToVec3(shake.to);
  // `count` is in shakes per second: 10 for 0.5 s gives 5 sections, which are 6 points including
  // the resting points at both ends. At least 2 sections leave one point that is off the middle.
  const int count = Clamp(int(std::lround(shake.count * shake.duration)), 2, 1000);
  Random& random = Random::Engine();
  shake.way = std::make_unique<TweenWay>();
  std::vector<Vec3>& points = shake.way->points;
  points.push_back({});
  float angle = random.Range(0.0f, 360.0f);
  for (int i = 0; i < count - 1; i++) {
    // With 5 sections the four outer points get forces of 1, 0.8, 0.6 and 0.4, and the last point
    // is the middle itself.
    const float force = shake.fadesOut ? 1 - float(i) / float(count) : 1;
    const Vec2 direction = Direction(angle);
    const float z = strength.z == 0 ? 0 : random.Range(-strength.z, strength.z) * force;
    points.push_back({direction.x * strength.x * force, direction.y * strength.y * force, z});
    // Half a turn leads to the opposite side, and the random part keeps the shake from going along
    // one line.
    angle += 180 + random.Range(-shake.randomness, shake.randomness);
  }
  points.push_back({});
}

// The distance in units that a speed is divided into: the measured length of a path, else the
// straight line through all components. From (0, 0) to (3, 4) it is 5. The arcs of a jump add
// nothing to it.
double LengthOf(const Record& record) {
  if (record.way) return double(record.way->Length());
  double sum = 0;
  for (int i = 0; i < record.property.count; i++) {
    const double change = record.to[i] - record.from[i];
    sum += change * change;
  }
  return std::sqrt(sum);
}

// Makes `to` absolute, so that the writers need only from and to. Relative goes first and skips
// the angle rule, which lets a turn by 720 degrees stay two turns. An absolute angle takes the
// short way: from 350 to 10 becomes 350 to 370.
void PrepareEndValue(Record& record) {
  if (record.relative) {
    for (int i = 0; i < record.property.count; i++) record.to[i] += record.from[i];
  } else if (record.property.isAngle) {
    record.to[0] = record.from[0] + double(DeltaAngle(float(record.from[0]), float(record.to[0])));
  }
}

void ReadStart(Record& record) {
  if (record.kind == eMotion::Call || record.kind == eMotion::Sequence) return;
  if (!record.isStartGiven) TweenMotion::ReadNow(record, record.from);
  if (record.kind == eMotion::Path) PreparePath(record);
  else if (record.kind == eMotion::Shake) PrepareShake(record);
  else PrepareEndValue(record);

  // The duration of a shake has already been used as seconds to count its points, and its `to`
  // holds a strength instead of an end, so there is no distance to divide.
  const bool isDurationSpeed = record.speedBased && record.kind != eMotion::Shake;
  // Ten units at a speed of 4 give 2.5 s. This needs the prepared way or end value, so it comes
  // after the branches above.
  if (isDurationSpeed) record.duration = record.duration > 0 ? LengthOf(record) / record.duration : 0;
  // Rewind can let the start be read again. By then the duration is in seconds and must not be
  // divided a second time.
  record.speedBased = false;
}

// ---- Where a tween is at a moment of its run

float Eased(const Record& record, float part) {
  // A curve is stretched from its own length to the run. Its ends are taken as they are, so it may
  // finish at a value other than 1.
  if (record.curve) return record.curve->Evaluate(part * record.curve->Duration());
  // Both ends are returned untouched, which lets WriteValue recognise the end by comparing with
  // exactly 1.
  if (part <= 0 || part >= 1) return part;
  return EaseValue(part, record.ease == eEase::Unset ? eEase::OutQuad : record.ease, record.overshoot);
}

void Write(Record& record, const double* values) {
  if (record.property.set) record.property.set(RefTable::Find(record.subject), values);
  else if (record.setNumbers) record.setNumbers(values);
}

// In all of these, `runsBefore` is how many runs the value goes on from: with eLoopType::Incremental those before this one, else
// none.
void WriteValue(Record& record, double eased, double runsBefore) {
  double values[4];
  const bool isAtEnd = eased == 1 && runsBefore == 0;
  for (int i = 0; i < record.property.count; i++) {
    const double change = record.to[i] - record.from[i];
    values[i] = isAtEnd ? record.to[i] : record.from[i] + change * (eased + runsBefore);  // exactly the end, without rounding
  }
  Write(record, values);
}

void WritePath(Record& record, double eased, double runsBefore) {
  const TweenWay& way = *record.way;
  Vec3 place = way.At(float(eased));
  // Each earlier run moves the whole path on by the step from its first to its last point, so the
  // runs join up.
  if (runsBefore != 0) place += (way.points.back() - way.points[0]) * float(runsBefore);
  const double values[] = {double(place.x), double(place.y), double(place.z)};
  Write(record, values);
}

void WriteJump(Record& record, double eased, double runsBefore) {
  double values[4];
  for (int i = 0; i < record.property.count; i++)
    values[i] = record.from[i] + (record.to[i] - record.from[i]) * (eased + runsBefore);
  // With 2 arcs and eased at 0.375, arcs is 0.75 and so is the part of the arc; 4 * 0.75 * 0.25
  // lifts the value by 0.75 of the height. At whole numbers the lift is 0, so every arc lands on
  // the straight line.
  const double arcs = eased * record.count, partOfArc = arcs - std::floor(arcs);
  values[1] += double(record.jumpHeight) * 4 * partOfArc * (1 - partOfArc);
  Write(record, values);
}

void WriteShake(Record& record, double eased) {
  const std::vector<Vec3>& points = record.way->points;
  // Some eases go beyond 0 and 1, which would lead outside the points, hence the clamp.
  const float place = Clamp01(float(eased)) * float(points.size() - 1);
  // At the very end place is the last index. Staying one section before it keeps `before + 1`
  // valid, and the Lerp then gives the last point.
  const size_t before = std::min(size_t(place), points.size() - 2);
  const Vec3 offset = Lerp(points[before], points[before + 1], place - float(before));
  const double values[] = {record.from[0] + offset.x, record.from[1] + offset.y, record.from[2] + offset.z};
  Write(record, values);
}

void Place(Record& record, float partOfRun) {
  const double eased = double(Eased(record, partOfRun));
  const double runsBefore = record.loopType == eLoopType::Incremental ? record.run : 0;
  switch (record.kind) {
    case eMotion::Value: return WriteValue(record, eased, runsBefore);
    case eMotion::Path: return WritePath(record, eased, runsBefore);
    case eMotion::Jump: return WriteJump(record, eased, runsBefore);
    case eMotion::Shake: return WriteShake(record, eased);
    case eMotion::Call:
    case eMotion::Sequence: return;
  }
}

// ---- Sequences

void MoveTo(Record& record, double time);

// Puts a part back to its beginning, for the next run of its sequence.
enum class eStartValue : uint8_t { Kept, ReadAgain };
// Goes from the last part to the first, so that where several parts change the same value, the
// earliest start is written last and remains. Parts that never started have written nothing and
// are left alone.
void Rewind(Record& part, eStartValue startValue) {
  if (!part.isAlive || !part.hasStarted) return;
  for (size_t i = part.parts.size(); i-- > 0;) Rewind(*part.parts[i], startValue);
  part.run = 0;
  part.isOver = false;
  part.position = 0;
  // PreparePath has already shifted the points and put the start before them, so a path can't be
  // prepared a second time.
  const bool keepsStart = startValue == eStartValue::Kept || part.kind == eMotion::Path;
  if (keepsStart) {
    if (!IsGone(part.subject)) Place(part, 0);
    return;
  }
  // MoveTo will now call ReadStart again, which adds the new start to a relative end. So the old
  // one is taken off first: from 5 to 8 goes back to 3, and a new start of 8 then leads to 11.
  part.hasStarted = false;
  if (part.relative)
    for (int i = 0; i < part.property.count; i++) part.to[i] -= part.from[i];
}

// Moves a sequence to a time of its run, and stops where a part begins, so that parts begin in their order.
void MoveForwards(Record& sequence, double to) {
  while (sequence.isAlive) {
    double stop = to;
    // Only begins strictly after the position count, so each round gets further. From 0 to 1 with
    // parts at 0.3 and 0.6, the stops are 0.3, 0.6 and 1.
    for (const Record* part : sequence.parts)
      if (part->begin > sequence.position && part->begin < stop) stop = part->begin;
    // Goes by index and asks for the size each time, because a call made by a part may add parts
    // to this sequence or end it.
    for (size_t i = 0; i < sequence.parts.size() && sequence.isAlive; i++) {
      Record& part = *sequence.parts[i];
      const bool hasBegun = part.begin <= stop + Clock::TOLERANCE;
      if (!part.isAlive || part.isOver || !hasBegun) continue;
      part.isRewound = false;
      MoveTo(part, stop - part.begin);
    }
    sequence.position = stop;
    if (stop == to) return;
  }
}

void MovePartBack(Record& part, double to) {
  const double end = part.begin + part.WholeDuration();
  if (part.kind == eMotion::Call) {
    // A call at 0.5 stays passed when the sequence goes back to 0.7, and comes again on the way to
    // 0.4. Clearing isOver lets it come once more on the next way forwards.
    const bool isPassed = part.isOver && to < end - Clock::TOLERANCE;
    if (!isPassed) return;
    part.isOver = false;
    part.run = 0;
    part.action();  // A call comes on the way back, too.
    return;
  }
  const bool isStillOver = part.isOver && to >= end;
  if (part.isRewound || isStillOver) return;
  // A time before the delay would make MoveTo return without writing. Held at the delay, it writes
  // the start value, even when the frame leaps far before the part.
  MoveTo(part, std::max(to - part.begin, part.delay));
  part.isOver = false;
  // Once the start value is written, further steps back leave this part alone, so it doesn't
  // overwrite what earlier parts now change. MoveForwards clears the mark.
  part.isRewound = to <= part.begin + part.delay;
}

void MoveBackwards(Record& sequence, double to) {
  if (!sequence.isAlive) return;
  for (size_t i = 0; i < sequence.parts.size() && sequence.isAlive; i++) {
    Record& part = *sequence.parts[sequence.parts.size() - 1 - i];
    if (part.isAlive && part.hasStarted) MovePartBack(part, to);
  }
  sequence.position = to;
}

void MoveSequence(Record& sequence, double to) {
  if (to >= sequence.position) MoveForwards(sequence, to);
  else MoveBackwards(sequence, to);
}

// ---- Runs

bool IsWayBack(const Record& record, int run) { return record.loopType == eLoopType::Yoyo && run % 2 == 1; }

// Closes the current run. A sequence is first brought exactly to the end of that run, or to 0 on a
// way back, so that parts which a long frame leaps over still finish and make their calls.
void EndRun(Record& record) {
  if (record.kind == eMotion::Sequence) MoveSequence(record, IsWayBack(record, record.run) ? 0 : record.duration);
  if (record.kind == eMotion::Call) record.action();
  if (record.isAlive && record.calls) record.calls->step();
}

void BeginNextRun(Record& record) {
  record.run++;
  // A yoyo sequence stays where it is and moves backwards from there. Single tweens need no reset,
  // since their value follows from the run and the time alone.
  const bool startsOver = record.kind == eMotion::Sequence && record.loopType != eLoopType::Yoyo;
  if (!startsOver) return;
  const eStartValue startValue = record.loopType == eLoopType::Incremental ? eStartValue::ReadAgain : eStartValue::Kept;
  for (size_t i = record.parts.size(); i-- > 0;) Rewind(*record.parts[i], startValue);
  record.position = 0;
}

// A time since the first run began, as a run and a time within it.
struct Moment {
  int run = 0;
  double timeInRun = 0;
  bool isEnd = false;  // of the last run
};

// With a duration of 0.5 and 3 loops, time 1.2 is run 2 at 0.2, while time 1.5 is the end: run 2
// at 0.5. Without a duration it is the end at once, even for an endless record, which also avoids
// dividing by 0.
Moment MomentAt(const Record& record, double time) {
  constexpr double MOST_RUNS = 1e9;
  Moment moment;
  moment.isEnd = record.duration <= 0;
  if (!moment.isEnd) {
    // The limit keeps the number within int. The tolerance may count a run slightly early, and the
    // clamp below then turns the small negative time into 0.
    moment.run = int(std::min((time + Clock::TOLERANCE) / record.duration, MOST_RUNS));
    moment.isEnd = record.loops != Record::ENDLESS && moment.run >= record.loops;
  }
  if (moment.isEnd) moment.run = std::max(record.loops, 1) - 1;
  moment.timeInRun = moment.isEnd ? record.duration : Clamp(time - moment.run * record.duration, 0.0, record.duration);
  return moment;
}

void PlaceAt(Record& record, const Moment& moment) {
  const bool isBack = IsWayBack(record, moment.run);
  const double position = isBack ? record.duration - moment.timeInRun : moment.timeInRun;
  if (record.kind == eMotion::Sequence) return MoveSequence(record, position);
  // Without a duration there is no part to work out: the value goes straight to the end, or to the
  // start if the last run is a way back.
  const float partWithoutDuration = isBack ? 0 : 1;
  Place(record, record.duration > 0 ? float(position / record.duration) : partWithoutDuration);
}

void CallUpdate(Record& record) {
  if (!record.isAlive || !record.calls || !record.calls->update) return;
  // OnUpdate looks at this mark and refuses to replace the action while it is running.
  record.isCallingUpdate = true;
  record.calls->update.CallInPlace();
  record.isCallingUpdate = false;
}

// Moves a tween or sequence to a time since its begin: forwards, or backwards within a sequence that goes back. Each call may end
// it, or destroy what it changes.
void MoveTo(Record& record, double time) {
  if (IsGone(record.subject) || IsGone(record.target)) return End(record, eEnd::IsSilent);
  const double sinceDelay = time - record.delay;
  if (sinceDelay < -Clock::TOLERANCE) return;
  if (!record.hasStarted) {
    // Set before the calls, so that a call which moves this record again doesn't start it twice.
    record.hasStarted = true;
    ReadStart(record);
    if (record.calls) record.calls->start();
    if (!record.isAlive) return;
  }

  const Moment moment = MomentAt(record, std::max(sinceDelay, 0.0));
  // Several runs can pass in one frame. Each is closed by itself, so OnStep comes once for every
  // run.
  while (record.run < moment.run) {
    EndRun(record);
    if (!record.isAlive) return;
    BeginNextRun(record);
  }
  // On the way back the loop above does nothing, and this lowers the run without any OnStep.
  record.run = moment.run;

  if (IsGone(record.subject)) return End(record, eEnd::IsSilent);
  PlaceAt(record, moment);
  CallUpdate(record);
  if (!moment.isEnd || !record.isAlive) return;

  // Set before the last calls, so that Complete called from one of them returns at once.
  record.isOver = true;
  EndRun(record);
  if (record.isAlive && record.calls) record.calls->complete();
  // A part stays alive after its end, because its sequence may still go back through it or run
  // again.
  if (!record.isPart) End(record);
}

// ---- Frames

void MoveInFrame(Record& record) {
  constexpr double SECONDS_OF_FIXED_STEP = 1 / 50.0;
  // Set for parts too, since MoveNewTweens takes the first record with this mark as the border of
  // the new ones.
  record.hasHadFrame = true;
  if (!record.isAlive || record.isPart) return;
  try {
    const double time = record.Now() - record.begin;
    if (!record.fixedStep) return MoveTo(record, time);
    // A frame that reaches 0.05 s makes the steps 0.02 and 0.04; the rest waits for a later frame.
    while (record.isAlive && record.fixedStepsDone + SECONDS_OF_FIXED_STEP <= time + Clock::TOLERANCE) {
      record.fixedStepsDone += SECONDS_OF_FIXED_STEP;
      MoveTo(record, record.fixedStepsDone);
    }
  } catch (...) {
    ReportError("a tween");
    // An exception from a call or setter ends this record only, and the loop in MoveAll goes on
    // with the others.
    End(record, eEnd::IsSilent);
  }
}

// What is made meanwhile waits for the next step.
template <class F>
void MoveAll(size_t first, F&& isWanted) {
  const size_t end = Outermost().size();
  for (size_t i = first; i < end; i++)
    if (isWanted(*Outermost()[i])) MoveInFrame(*Outermost()[i]);
  // Ended records are taken out only after the loop, so that no index shifts during it.
  RemoveEnded();
}

void MoveTweens() {
  MoveAll(0, [](const Record& record) { return record.kind != eMotion::Call; });
}

void MakeDelayedCalls() {
  MoveAll(0, [](const Record& record) { return record.kind == eMotion::Call; });
}

// Tweens that routines have just made begin in the same frame.
void MoveNewTweens() {
  // Looks from the back of the list, where new records stand, to the last one that has already had
  // a frame.
  size_t firstNew = Outermost().size();
  while (firstNew > 0 && !Outermost()[firstNew - 1]->hasHadFrame) firstNew--;
  MoveAll(firstNew, [](const Record&) { return true; });
}
Engine::Step moveTweens(ePhase::Tweens, &MoveTweens);
Engine::Step makeDelayedCalls(ePhase::Delays, &MakeDelayedCalls);
Engine::Step moveNewTweens(ePhase::Routines, &MoveNewTweens);
}  // namespace

// Without a getter the values stay as they were, so a tween made from a setter alone has to bring
// its start.
void TweenMotion::ReadNow(const TweenRecord& record, double* values) {
  if (record.property.get) record.property.get(RefTable::Find(record.subject), values);
}

void TweenMotion::Complete(TweenRecord& record) {
  if (record.isCompleting || record.isOver) return;
  if (IsGone(record.subject)) return End(record, eEnd::IsSilent);
  record.isCompleting = true;
  // An endless record in run 2 gets 3 loops, so the run it is in becomes the last.
  if (record.loops == Record::ENDLESS) record.loops = record.run + 1;
  const bool mayRunsCall = record.kind == eMotion::Sequence;
  // A sequence has to go through each remaining run, because its parts may make calls in them.
  if (!mayRunsCall) record.run = std::max(record.loops, 1) - 1;  // The runs in between are left out.
  try {
    const bool isDurationUnknown = record.speedBased && !record.hasStarted;
    // The duration is still a speed here. Moving to the end of the delay lets ReadStart turn it
    // into seconds, which WholeDuration needs below.
    if (isDurationUnknown) MoveTo(record, record.delay);
    // One second beyond the end, so that rounding can't leave the record just short of it.
    if (record.isAlive) MoveTo(record, record.WholeDuration() + 1);
  } catch (...) {
    ReportError("a tween");
    End(record, eEnd::IsSilent);
  }
}

// Tween.cpp: what the game tells tweens and sequences after they were made.
#include "engine/animation/Tween.h"

#include "engine/animation/TweenRecord.h"
#include "engine/core/Log.h"

// Lets the game change, stop and question tweens through small handles. Each option looks up the
// record behind its handle and changes it in place, or does nothing once the record has ended; the
// motion code reads the new values at its next move. Sequences sort tweens into their list of
// parts by begin time and grow to hold them. The calls for a whole target or id walk through the
// outermost records and down into the sequences.
ENUM_NAMES(eLoopType)
ENUM_NAMES(ePathType)
FIELDS_OF(TweenSettings, duration, delay, ease, curve, overshoot, loops, loopType, speedBased, relative, realTime)

using namespace TweenRecords;

// ---- Options

template <class Self>
TweenRecord* TweenOptions<Self>::Find() const {
  return TweenRecords::Find(handle);
}

// Changes the record, if the tween has not ended.
template <class Self>
template <class F>
Self TweenOptions<Self>::Change(F&& change) const {
  // The change runs right here, before the return, so the lambdas below may capture their
  // arguments by reference and move from them.
  if (Record* record = Find()) change(*record);
  return static_cast<const Self&>(*this);
}

// Drops an earlier curve, because the motion code asks for a curve first and would never get to
// this ease.
template <class Self>
Self TweenOptions<Self>::SetEase(eEase ease, float overshoot) const {
  return Change([=](Record& record) {
    record.ease = ease;
    record.overshoot = overshoot;
    record.curve.reset();
  });
}

// The record keeps a copy of its own, and it goes before any ease until SetEase with an ease
// removes it.
template <class Self>
Self TweenOptions<Self>::SetEase(const Curve& curve) const {
  return Change([&](Record& record) { record.curve = std::make_unique<Curve>(curve); });
}

// The delay is subtracted anew at every move, so a change during the run shifts the tween in time.
// For a part it has to be set before the tween goes into its sequence, since Put measures the
// length only then.
template <class Self>
Self TweenOptions<Self>::SetDelay(float seconds) const {
  return Change([=](Record& record) { record.delay = double(std::max(seconds, 0.0f)); });
}

template <class Self>
Self TweenOptions<Self>::SetLoops(int count, eLoopType type) const {
  return Change([=](Record& record) {
    // A count of -3 becomes endless, and 0 becomes a single run.
    record.loops = count < 0 ? Record::ENDLESS : std::max(count, 1);
    record.loopType = type;
  });
}

// Must be set before the tween starts or goes into a sequence, because that is when the speed is
// turned into seconds.
template <class Self>
Self TweenOptions<Self>::SetSpeedBased(bool on) const {
  return Change([=](Record& record) { record.speedBased = on; });
}

// Must be set before the start: the start value is added to the end once at that moment, and
// Rewind takes it off again by the same flag.
template <class Self>
Self TweenOptions<Self>::SetRelative(bool on) const {
  return Change([=](Record& record) { record.relative = on; });
}

template <class Self>
Self TweenOptions<Self>::SetRealTime(bool on) const {
  return Change([=](Record& record) {
    if (record.isPart) return;  // The sequence around it says when it moves.
    const double passed = record.Now() - record.begin;
    record.realTime = on;
    // The two clocks show different times. If 2 s have passed and the other clock shows 100, the
    // begin becomes 98 and the tween goes on without a jump.
    record.begin = record.Now() - passed;  // by the other clock
  });
}

// Has an effect on outermost records only. A part follows the position of its sequence, whatever
// steps that takes.
template <class Self>
Self TweenOptions<Self>::SetFixedStep(bool on) const {
  return Change([=](Record& record) { record.fixedStep = on; });
}

template <class Self>
Self TweenOptions<Self>::SetSettings(const TweenSettings& settings) const {
  Change([&](Record& record) {
    // The duration of a sequence comes from its parts, so the authored one is left out.
    const bool hasOwnDuration = record.kind != Record::eKind::Sequence;
    if (hasOwnDuration) record.duration = double(settings.duration);
  });
  // The ease has to come before the curve, since setting an ease removes the curve.
  SetEase(settings.ease, settings.overshoot);
  if (!settings.curve.Empty()) SetEase(settings.curve);
  SetDelay(settings.delay);
  SetLoops(settings.loops, settings.loopType);
  SetSpeedBased(settings.speedBased);
  SetRelative(settings.relative);
  return SetRealTime(settings.realTime);
}

// Changes only whom the tween belongs to; what it writes to stays the same. MoveTo ends it
// silently when either of the two is gone.
template <class Self>
Self TweenOptions<Self>::SetTarget(const Tracked* target) const {
  return Change([=](Record& record) { record.target = target ? target->GetHandle() : Handle(); });
}

template <class Self>
Self TweenOptions<Self>::SetId(std::string_view id) const {
  return Change([=](Record& record) { record.id = id; });
}

// ---- Calls

template <class Self>
Self TweenOptions<Self>::OnStart(Action<> call) const {
  return Change([&](Record& record) { record.MakeCalls().start = std::move(call); });
}

template <class Self>
Self TweenOptions<Self>::OnUpdate(Action<> call) const {
  return Change([&](Record& record) {
    if (record.isCallingUpdate) Log::Error("a tween's OnUpdate can't be replaced while it runs");
    else record.MakeCalls().update = std::move(call);
  });
}

template <class Self>
Self TweenOptions<Self>::OnStep(Action<> call) const {
  return Change([&](Record& record) { record.MakeCalls().step = std::move(call); });
}

template <class Self>
Self TweenOptions<Self>::OnComplete(Action<> call) const {
  return Change([&](Record& record) { record.MakeCalls().complete = std::move(call); });
}

template <class Self>
Self TweenOptions<Self>::OnKill(Action<> call) const {
  return Change([&](Record& record) { record.MakeCalls().kill = std::move(call); });
}

// ---- Orders and questions

template <class Self>
void TweenOptions<Self>::Kill() const {
  Record* record = Find();
  if (!record) return;
  End(*record);
  // With this part gone, the sequence around it may have nothing left to move.
  EndIfNothingMoves(record->parent);
}

template <class Self>
void TweenOptions<Self>::Complete() const {
  if (Record* record = Find()) TweenMotion::Complete(*record);
}

template <class Self>
float TweenOptions<Self>::Duration() const {
  const Record* record = Find();
  return record ? float(record->duration) : 0;
}

template <class Self>
float TweenOptions<Self>::Progress() const {
  const Record* record = Find();
  if (!record || !record->hasStarted || record->duration <= 0) return 0;
  // The begin of a part counts from the start of its sequence, so the position of the sequence
  // takes the place of the clock.
  const double now = record->isPart ? record->parent->position : record->Now();
  // With begin 10, delay 1 and duration 2, time 14 is 1.5 runs; less the 1 run already done, that
  // is 0.5. On the way back of a yoyo it also rises from 0 to 1.
  const double runs = (now - record->begin - record->delay) / record->duration;
  return Clamp01(float(runs - record->run));
}

// The bodies of the options are only in this file, so both kinds have to be instantiated here for
// other files to link.
template class TweenOptions<Tween>;
template class TweenOptions<Sequence>;

// ---- Sequences

// A sequence must know how long its parts last. So the way of a part that goes by speed is measured from where things are now.
static void FixDuration(Record& part) {
  const bool isKnown = !part.speedBased || part.hasStarted || IsGone(part.subject);
  if (isKnown || part.kind != Record::eKind::Value) return;
  double start[4] = {};
  // If neither a given start nor a getter exists, the start stays 0.
  if (part.isStartGiven) std::copy(part.from, part.from + 4, start);
  else TweenMotion::ReadNow(part, start);
  double sum = 0;
  for (int i = 0; i < part.property.count; i++) {
    // A relative end is itself the change, whatever the start is.
    const double change = part.relative ? part.to[i] : part.to[i] - start[i];
    sum += change * change;
  }
  part.duration = part.duration > 0 ? std::sqrt(sum) / part.duration : 0;
  // The duration is in seconds now: 6 units at a speed of 3 became 2. Left on, ReadStart would
  // divide once more.
  part.speedBased = false;
}

// Moves a tween into a sequence, where it begins at this time. Nothing happens if one of them has ended, or if the tween is in a
// sequence already.
static void Put(Record* sequence, double time, Record* part) {
  if (!sequence || !part || part->isPart) return;
  // Goes outwards through all enclosing sequences, so it also refuses to put A into B while B is
  // inside A. Such a ring would make the recursion endless.
  for (const Record* around = sequence; around; around = around->parent)
    if (around == part) return;  // A sequence can't be a part of itself.
  if (part->loops == Record::ENDLESS) part->loops = 1;  // The sequence would never get past it.
  // Has to come before WholeDuration below, which needs seconds.
  FixDuration(*part);
  part->parent = sequence;
  part->begin = time;
  OnBecamePart(*part);
  // Keeps the parts sorted by begin. Among equal begins the new one goes last, so it is moved last
  // and its value remains.
  auto next = std::ranges::upper_bound(sequence->parts, time, {}, &Record::begin);
  sequence->parts.insert(next, part);
  // The duration only grows here, so a short part inserted early leaves the end where it is.
  sequence->duration = std::max(sequence->duration, time + part->WholeDuration());
}

Sequence::operator Tween() const {
  const Record* record = Find();
  return record ? TweenHandles::For<Tween>(*record) : Tween();
}

Sequence Sequence::Append(Tween tween) const {
  return Change([&](Record& sequence) {
    // Remembered for Join. After appending 0.3 s and then 0.2 s, the second begins at 0.3, the
    // sequence lasts 0.5, and a joined tween begins at 0.3 too.
    sequence.lastAppended = sequence.duration;
    Put(&sequence, sequence.lastAppended, TweenHandles::Find(tween));
  });
}

// Only moves the end. A Join after it still goes with the tween appended before the interval.
Sequence Sequence::AppendInterval(float seconds) const {
  return Change([=](Record& sequence) { sequence.duration += double(seconds); });
}

// The call becomes a part without length at the current end, and a later Join begins at the same
// time as the call.
Sequence Sequence::AppendCall(Action<> call) const { return Append(Tweens::DelayedCall(0, std::move(call))); }

Sequence Sequence::Join(Tween tween) const {
  return Change([&](Record& sequence) { Put(&sequence, sequence.lastAppended, TweenHandles::Find(tween)); });
}

// Leaves lastAppended alone, so Join keeps its place; a part that reaches beyond the end lengthens
// the sequence.
Sequence Sequence::Insert(float time, Tween tween) const {
  return Change([&](Record& sequence) { Put(&sequence, double(time), TweenHandles::Find(tween)); });
}

Sequence Sequence::InsertCall(float time, Action<> call) const { return Insert(time, Tweens::DelayedCall(0, std::move(call))); }

// ---- All tweens of a target

// Gives all living records to `visit`, and also those inside a sequence, unless it says that it is done with the sequence.
enum class eVisit : uint8_t { GoesOn, IsDone };
template <class F>
static void VisitAll(const std::vector<Record*>& list, F&& visit) {
  const size_t count = list.size();  // What is added meanwhile isn't meant.
  for (size_t i = 0; i < count; i++) {
    Record& record = *list[i];
    // A record that was put into a sequence may still stand in the outermost list. It is passed
    // over there, since it is reached through its sequence.
    const bool isVisitedInSequence = &list == &Outermost() && record.isPart;
    if (!record.isAlive || isVisitedInSequence) continue;
    if (visit(record) == eVisit::GoesOn) VisitAll(record.parts, visit);
  }
}

// When a sequence itself is meant, its parts are not visited one by one. When only a part is
// meant, the sequence around it goes on as long as something in it moves.
template <class F>
static void KillWhere(F&& isMeant) {
  VisitAll(Outermost(), [&](Record& record) {
    if (!isMeant(record)) return eVisit::GoesOn;
    End(record);
    EndIfNothingMoves(record.parent);
    return eVisit::IsDone;
  });
}

void Tweens::Kill(const Tracked* target) {
  if (!target) return;
  const Handle handle = target->GetHandle();  // A call may destroy the target.
  KillWhere([handle](const Record& record) { return record.target == handle; });
}

void Tweens::Kill(std::string_view id) {
  if (id.empty()) return;
  KillWhere([id](const Record& record) { return record.id == id; });
}

void Tweens::KillAll() {
  KillWhere([](const Record&) { return true; });
}

// A sequence that belongs to the target is completed as a whole, which brings its parts to their
// ends; otherwise the search goes on inside it.
void Tweens::Complete(const Tracked* target) {
  if (!target) return;
  VisitAll(Outermost(), [handle = target->GetHandle()](Record& record) {
    if (record.target != handle) return eVisit::GoesOn;
    TweenMotion::Complete(record);
    return eVisit::IsDone;
  });
}

bool Tweens::Running(const Tracked* target) {
  if (!target) return false;
  bool isRunning = false;
  VisitAll(Outermost(), [&, handle = target->GetHandle()](const Record& record) {
    if (record.target == handle) isRunning = true;
    // Once one is found, no further sequence is searched from the inside.
    return isRunning ? eVisit::IsDone : eVisit::GoesOn;
  });
  return isRunning;
}

// A sequence counts as one, however many parts it has.
size_t Tweens::Count() {
  return size_t(std::ranges::count_if(Outermost(), [](const Record* record) { return record->isAlive && !record->isPart; }));
}

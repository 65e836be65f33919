// Tween.cpp: what the game tells tweens and sequences after they were made.
#include "engine/tweens/Tween.h"

#include "engine/core/Log.h"
#include "engine/tweens/TweenRecords.h"

ENUM_NAMES(eLoopType)
ENUM_NAMES(ePathType)
FIELDS_OF(TweenSettings, duration, delay, ease, curve, overshoot, loops, loopType, speedBased, relative, realTime)

// ---- Options

template <class Self>
TweenRecord* TweenOptions<Self>::Find() const {
  return TweenRecords::Find(handle);
}

// A slot and a generation name the record rather than a pointer, so a copy kept after the tween
// has ended is harmless: each use looks the record up anew.
template <class Self>
Self TweenOptions<Self>::Of(const TweenRecord& record) {
  Self self;
  self.handle = {record.slot, record.generation};
  return self;
}

// Changes the record, if the tween has not ended.
template <class Self>
template <class F>
Self TweenOptions<Self>::Change(F&& change) const {
  // A missing record skips the change, and the chain goes on with the same handle, so callers need
  // not ask whether the tween still runs.
  if (TweenRecord* record = Find()) change(*record);
  // This cast holds only because Self derives from TweenOptions<Self>, as Tween and Sequence do.
  return static_cast<const Self&>(*this);
}

template <class Self>
Self TweenOptions<Self>::SetEase(eEase ease, float overshoot) const {
  return Change([=](TweenRecord& record) {
    record.ease = ease;
    record.overshoot = overshoot;
    // Place prefers a curve to an ease, so an old curve must go or the new ease would have no
    // effect.
    record.curve.reset();
  });
}

template <class Self>
Self TweenOptions<Self>::SetEase(const Curve& curve) const {
  // The record owns its own copy, so the caller's curve may go afterwards. The ease stays stored
  // but rests while there is a curve.
  return Change([&](TweenRecord& record) { record.curve = std::make_unique<Curve>(curve); });
}

// A part of a sequence lasts longer than before.
static void TellSequence(const TweenRecord& record) {
  // With speedBased set, the duration is still a speed and not a time, so there is no length yet
  // to make room for.
  if (record.parent && !record.speedBased) record.parent->sequence->MakeRoomFor(record);
}

template <class Self>
Self TweenOptions<Self>::SetDelay(float seconds) const {
  return Change([=](TweenRecord& record) {
    record.delay = double(std::max(seconds, 0.0f));
    // MakeRoomFor gets the record itself, so the new delay must already stand in it.
    TellSequence(record);
  });
}

template <class Self>
Self TweenOptions<Self>::SetLoops(int count, eLoopType type) const {
  return Change([=](TweenRecord& record) {
    // Any negative count means endless, and 0 becomes 1: -3 runs forever, 0 once, 3 three times.
    record.loops = count < 0 ? TweenRecord::ENDLESS : std::max(count, 1);
    record.loopType = type;
    TellSequence(record);
  });
}

template <class Self>
Self TweenOptions<Self>::SetSpeedBased(bool on) const {
  // PrepareMovement reads the flag when the first run begins. It then turns the speed into seconds
  // and clears the flag.
  return Change([=](TweenRecord& record) { record.speedBased = on; });
}

template <class Self>
Self TweenOptions<Self>::SetRelative(bool on) const {
  // This is read when the movement begins. A way that has already been found stays as it is.
  return Change([=](TweenRecord& record) { record.relative = on; });
}

template <class Self>
Self TweenOptions<Self>::SetRealTime(bool on) const {
  return Change([=](TweenRecord& record) {
    if (record.parent) return;  // The sequence around it says when it moves.
    // The time passed must be taken before realTime changes, because Now() picks its clock by that
    // flag. If 2 s have passed and the other clock shows 50, begin becomes 48, and the tween goes
    // on without a jump.
    const double passed = record.Now() - record.begin;
    record.realTime = on;
    record.begin = record.Now() - passed;  // by the other clock
  });
}

template <class Self>
Self TweenOptions<Self>::SetFixedStep(bool on) const {
  return Change([=](TweenRecord& record) { record.fixedStep = on; });
}

template <class Self>
Self TweenOptions<Self>::SetSettings(const TweenSettings& settings) const {
  // Duration and speed come first: SetDelay and SetLoops below tell the surrounding sequence how
  // much room is needed, and must find the new values in the record.
  Change([&](TweenRecord& record) {
    if (record.sequence) return;  // It lasts as long as its parts.
    record.duration = double(settings.duration);
    record.speedBased = settings.speedBased;
  });
  SetEase(settings.ease, settings.overshoot);
  // This must follow the ease, since setting an ease removes the curve.
  if (!settings.curve.Empty()) SetEase(settings.curve);
  SetDelay(settings.delay);
  SetLoops(settings.loops, settings.loopType);
  SetRelative(settings.relative);
  return SetRealTime(settings.realTime);
}

template <class Self>
Self TweenOptions<Self>::SetTarget(const Tracked* target) const {
  // An empty handle counts as no target in HasLostTarget, so it never ends the tween. What the
  // movement changes is still watched separately.
  return Change([=](TweenRecord& record) { record.target = target ? target->GetHandle() : Handle(); });
}

template <class Self>
Self TweenOptions<Self>::SetId(std::string_view id) const {
  return Change([=](TweenRecord& record) { record.id = id; });
}

// ---- Calls

template <class Self>
Self TweenOptions<Self>::OnStart(Action<> call) const {
  // There is one place for each kind of call, so a second OnStart replaces the first. For an ended
  // tween the call is dropped.
  return Change([&](TweenRecord& record) { record.MakeCalls().start = std::move(call); });
}

template <class Self>
Self TweenOptions<Self>::OnUpdate(Action<> call) const {
  return Change([&](TweenRecord& record) {
    // ShowMoment runs this action where it lies in the record. Replacing it then would destroy it
    // under its own feet, so the old one stays and an error is logged.
    if (record.isCallingUpdate) Log::Error("a tween's OnUpdate can't be replaced while it runs");
    else record.MakeCalls().update = std::move(call);
  });
}

template <class Self>
Self TweenOptions<Self>::OnStep(Action<> call) const {
  return Change([&](TweenRecord& record) { record.MakeCalls().step = std::move(call); });
}

template <class Self>
Self TweenOptions<Self>::OnComplete(Action<> call) const {
  return Change([&](TweenRecord& record) { record.MakeCalls().complete = std::move(call); });
}

template <class Self>
Self TweenOptions<Self>::OnKill(Action<> call) const {
  return Change([&](TweenRecord& record) { record.MakeCalls().kill = std::move(call); });
}

// ---- Orders and questions

template <class Self>
void TweenOptions<Self>::Kill() const {
  if (TweenRecord* record = Find()) TweenRecords::Stop(*record);
}

template <class Self>
void TweenOptions<Self>::Complete() const {
  if (TweenRecord* record = Find()) record->Complete();
}

template <class Self>
float TweenOptions<Self>::Duration() const {
  const TweenRecord* record = Find();
  return record ? float(record->duration) : 0;
}

template <class Self>
float TweenOptions<Self>::Progress() const {
  // An ended tween answers 0, not 1, even if it ran to its end.
  const TweenRecord* record = Find();
  return record ? record->PartOfRun() : 0;
}

// The bodies above are visible only in this file, so both kinds must be instantiated here. Another
// Self would need its own line, or it would not link.
template class TweenOptions<Tween>;
template class TweenOptions<Sequence>;

// ---- Sequences

Sequence::operator Tween() const {
  // Both handles name the same record, so the Tween steers the whole sequence, and a sequence can
  // be put into another one. An ended sequence gives an empty Tween.
  const TweenRecord* record = Find();
  return record ? Tween::Of(*record) : Tween();
}

Sequence Sequence::Append(Tween tween) const {
  // `part` is null if the tween has already ended. `record.sequence` is used unchecked, so a
  // Sequence may only stand for a record that has one.
  return Change([part = tween.Find()](TweenRecord& record) { record.sequence->Append(part); });
}

Sequence Sequence::AppendInterval(float seconds) const {
  return Change([=](TweenRecord& record) { record.sequence->AppendInterval(double(seconds)); });
}

// A call is a part like any other, only without length. Once it has a parent, MoveInFrame leaves
// it to the sequence.
Sequence Sequence::AppendCall(Action<> call) const { return Append(Tweens::DelayedCall(0, std::move(call))); }

Sequence Sequence::Join(Tween tween) const {
  return Change([part = tween.Find()](TweenRecord& record) { record.sequence->Join(part); });
}

Sequence Sequence::Insert(float time, Tween tween) const {
  return Change([=, part = tween.Find()](TweenRecord& record) { record.sequence->Put(part, double(time)); });
}

Sequence Sequence::InsertCall(float time, Action<> call) const { return Insert(time, Tweens::DelayedCall(0, std::move(call))); }

// ---- All tweens of a target

template <class F>
static void StopWhere(F&& isMeant) {
  TweenRecords::ForEach([&](TweenRecord& record) {
    if (isMeant(record)) TweenRecords::Stop(record);
  });
}

void Tweens::Kill(const Tracked* target) {
  // Tweens without a target hold an empty handle, but no target given here means that none of them
  // is stopped.
  if (!target) return;
  const Handle handle = target->GetHandle();  // A call may destroy the target.
  StopWhere([handle](const TweenRecord& record) { return record.target == handle; });
}

void Tweens::Kill(std::string_view id) {
  if (id.empty()) return;
  StopWhere([id](const TweenRecord& record) { return record.id == id; });
}

void Tweens::KillAll() {
  StopWhere([](const TweenRecord&) { return true; });
}

void Tweens::Complete(const Tracked* target) {
  if (!target) return;
  // The handle is taken before the loop, because completing runs calls, and these may destroy the
  // target.
  TweenRecords::ForEach([handle = target->GetHandle()](TweenRecord& record) {
    if (record.target == handle) record.Complete();
  });
}

bool Tweens::Running(const Tracked* target) {
  if (!target) return false;
  bool isRunning = false;
  // Only the target is compared, so a tween that still waits for its delay counts as running.
  TweenRecords::ForEach([&, handle = target->GetHandle()](const TweenRecord& record) {
    if (record.target == handle) isRunning = true;
  });
  return isRunning;
}

size_t Tweens::Count() {
  // Ended records stay in the list until RemoveEnded, so they are left out here. A sequence counts
  // once, whatever it holds, and delayed calls count too.
  return size_t(std::ranges::count_if(TweenRecords::Outermost(),
                                      [](const TweenRecord* record) { return record->isAlive && !record->parent; }));
}

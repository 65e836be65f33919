#include "engine/animation/Tween.h"

#include <cmath>
#include <deque>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"

ENUM_NAMES(eLoopType)
ENUM_NAMES(ePathType)
FIELDS_OF(TweenSettings, duration, delay, ease, curve, overshoot, loops, loopType, speedBased, relative, realTime)

namespace {
constexpr double FIXED_STEP = 1 / 50.0;
constexpr int ENDLESS = -1;

enum class eTween : uint8_t { Value, Path, Jump, Shake, Call, Sequence };

// The way of a path, measured so that equal parts of time cover equal distances.
struct Way {
  std::vector<Vec3> points;
  std::vector<float> lengths;  // from the start to the end of every step
  int resolution = 10;
  ePathType type = ePathType::CatmullRom;

  Vec3 Point(int index) const {
    int last = int(points.size()) - 1;
    // Beyond its ends the way goes on as it would in a mirror.
    if (index < 0) return points[0] * 2 - points[1];
    if (index > last) return points[last] * 2 - points[last - 1];
    return points[index];
  }
  Vec3 At(int section, float t) const {
    Vec3 a = Point(section), b = Point(section + 1);
    if (type == ePathType::Linear) return Lerp(a, b, t);
    Vec3 before = Point(section - 1), after = Point(section + 2);
    return (a * 2 + (b - before) * t + (before * 2 - a * 5 + b * 4 - after) * (t * t) +
            (a * 3 - before - b * 3 + after) * (t * t * t)) *
           0.5f;
  }
  void Measure() {
    lengths.assign(1, 0.0f);
    Vec3 last = points[0];
    for (int section = 0; section + 1 < int(points.size()); section++)
      for (int step = 1; step <= resolution; step++) {
        Vec3 next = At(section, float(step) / float(resolution));
        lengths.push_back(lengths.back() + (next - last).Length());
        last = next;
      }
  }
  Vec3 AtPart(float part) const {
    float distance = Clamp01(part) * lengths.back();
    size_t step = size_t(std::upper_bound(lengths.begin(), lengths.end(), distance) - lengths.begin());
    if (part >= 1 || step >= lengths.size()) return points.back();
    float within = (distance - lengths[step - 1]) / (lengths[step] - lengths[step - 1]);
    float place = (float(step - 1) + within) / float(resolution);
    int section = std::min(int(place), int(points.size()) - 2);
    return At(section, place - float(section));
  }
};

struct Callbacks {
  Action<> start, update, step, complete, kill;
};
}  // namespace

struct TweenRecord {
  eTween kind = eTween::Value;
  eEase ease = eEase::OutQuad;
  eLoopType loopType = eLoopType::Restart;
  bool alive = false;
  bool started = false;
  bool stepped = false;     // has had its first frame
  bool over = false;        // at its end; only those inside a sequence live on then
  bool rewound = false;     // back at its beginning, inside a sequence
  bool nested = false;
  bool realTime = false;
  bool speedBased = false;
  bool relative = false;
  bool fixedStep = false;
  bool fromGiven = false;   // the start value is not read
  bool fadeOut = false;
  bool completing = false;
  bool updating = false;
  uint32_t slot = 0, generation = 1;

  double begin = 0;         // on its clock; inside a sequence, on that of the sequence
  double delay = 0;
  double duration = 0;
  int loops = 1;
  int run = 0;              // of its loops
  Handle subject;           // what it changes
  Handle target;            // what it is known by
  std::unique_ptr<Callbacks> calls;
  std::unique_ptr<Curve> curve;
  TweenProperty property{};
  float overshoot = DEFAULT_OVERSHOOT;
  double from[4], to[4];
  // What most frames need ends here.

  std::function<void(const double*)> set;
  std::unique_ptr<Way> way;
  Action<> action;          // of a Call
  std::string id;
  float height = 0;         // of a jump's arcs
  int count = 0;            // of arcs, or the vibrato of a shake
  float randomness = 0;
  double fixedDone = 0;

  std::vector<TweenRecord*> parts;  // of a sequence, by begin
  TweenRecord* parent = nullptr;
  double position = 0;      // in the current run of a sequence
  double joinAt = 0;        // where the part appended last began

  Callbacks& Calls() {
    if (!calls) calls = std::make_unique<Callbacks>();
    return *calls;
  }
  double Total() const { return delay + duration * std::max(loops, 1); }
};

namespace {
using Record = TweenRecord;

struct {
  std::deque<Record> records;    // stay in place
  std::vector<Record*> free;
  std::vector<Record*> running;  // outermost ones, in the order in which they were made
  bool untidy = false;
} all;

double Now(const Record& r) { return r.realTime ? Clock::RealTime() : Clock::Time(); }

Record& Make(eTween kind, double duration) {
  Record* r;
  if (all.free.empty()) {
    r = &all.records.emplace_back();
    r->slot = uint32_t(all.records.size());
  } else {
    r = all.free.back();
    all.free.pop_back();
  }
  r->alive = true;
  r->kind = kind;
  r->duration = duration;
  r->begin = Now(*r);
  all.running.push_back(r);
  return *r;
}

void Free(Record* r) {
  for (Record* part : r->parts) Free(part);
  uint32_t slot = r->slot, generation = r->generation;
  std::vector<Record*> parts = std::move(r->parts);  // keeps its memory
  parts.clear();
  *r = Record();
  r->parts = std::move(parts);
  r->slot = slot;
  r->generation = generation + 1;
  all.free.push_back(r);
}

void Tidy() {
  if (!all.untidy) return;
  all.untidy = false;
  // Those inside a sequence are freed with it, so they leave first.
  std::erase_if(all.running, [](Record* r) { return r->nested; });
  std::erase_if(all.running, [](Record* r) {
    if (r->alive) return false;
    Free(r);
    return true;
  });
}

void End(Record& r, bool silently = false) {
  if (!r.alive) return;
  r.alive = false;
  all.untidy = true;
  if (!silently && r.calls) r.calls->kill();
  for (size_t i = 0; i < r.parts.size(); i++) End(*r.parts[i], silently);
}

// Whether anything is left in it but calls.
bool Moves(const Record& r) {
  if (!r.alive || r.kind == eTween::Call) return false;
  if (r.kind != eTween::Sequence) return true;
  return std::any_of(r.parts.begin(), r.parts.end(), [](const Record* part) { return Moves(*part); });
}

// A sequence of which everything that moves has been killed is killed as a whole.
void EndIfEmpty(Record* sequence) {
  if (!sequence || Moves(*sequence)) return;
  End(*sequence);
  EndIfEmpty(sequence->parent);
}

bool Gone(Handle handle) { return handle != Handle() && !RefTable::Find(handle); }

// ---- Values

void Read(Record& r, double* values) {
  if (r.property.get) r.property.get(RefTable::Find(r.subject), values);
}

void Write(Record& r, double* values) {
  if (r.property.set) r.property.set(RefTable::Find(r.subject), values);
  else if (r.set) r.set(values);
}

Vec3 ToVec3(const double* values) { return {float(values[0]), float(values[1]), float(values[2])}; }

void PrepareWay(Record& r) {
  Way& way = *r.way;
  Vec3 start = ToVec3(r.from);
  if (r.relative)
    for (Vec3& point : way.points) point += start;
  // A way that begins where the object is already has no first section to go.
  if ((way.points[0] - start).Length() > 1e-4f || way.points.size() == 1) way.points.insert(way.points.begin(), start);
  way.Measure();
}

// Away from the middle and across it, again and again, each time in another direction.
void PrepareShake(Record& r) {
  Vec3 strength = ToVec3(r.to);
  int count = Clamp(int(std::lround(r.count * r.duration)), 2, 1000);
  Random& random = Random::Engine();
  r.way = std::make_unique<Way>();
  r.way->points.push_back({});
  float angle = random.Range(0.0f, 360.0f);
  for (int i = 0; i < count - 1; i++) {
    float force = r.fadeOut ? 1 - float(i) / float(count) : 1;
    Vec2 direction = Direction(angle);
    r.way->points.push_back({direction.x * strength.x * force, direction.y * strength.y * force,
                             strength.z == 0 ? 0 : random.Range(-strength.z, strength.z) * force});
    angle += 180 + random.Range(-r.randomness, r.randomness);
  }
  r.way->points.push_back({});
}

double Distance(const Record& r) {
  if (r.way) return r.way->lengths.back();
  double sum = 0;
  for (int i = 0; i < r.property.count; i++) sum += (r.to[i] - r.from[i]) * (r.to[i] - r.from[i]);
  return std::sqrt(sum);
}

void ReadStart(Record& r) {
  if (r.kind == eTween::Call || r.kind == eTween::Sequence) return;
  if (!r.fromGiven) Read(r, r.from);
  if (r.kind == eTween::Path) PrepareWay(r);
  else if (r.kind == eTween::Shake) PrepareShake(r);
  else if (r.relative)
    for (int i = 0; i < r.property.count; i++) r.to[i] += r.from[i];
  else if (r.property.angle) r.to[0] = r.from[0] + double(DeltaAngle(float(r.from[0]), float(r.to[0])));
  if (std::exchange(r.speedBased, false) && r.kind != eTween::Shake) r.duration = r.duration > 0 ? Distance(r) / r.duration : 0;
}

float Eased(const Record& r, float part) {
  if (r.curve) return r.curve->Evaluate(part * r.curve->Duration());
  if (part <= 0 || part >= 1) return part;
  return EaseValue(part, r.ease == eEase::Unset ? eEase::OutQuad : r.ease, r.overshoot);
}

void Place(Record& r, float part) {
  double values[4];
  double eased = Eased(r, part);
  double base = r.loopType == eLoopType::Incremental ? r.run : 0;
  switch (r.kind) {
    case eTween::Value:
      for (int i = 0; i < r.property.count; i++) {
        double change = r.to[i] - r.from[i];
        // The end value exactly, without what rounding adds.
        values[i] = eased == 1 && base == 0 ? r.to[i] : r.from[i] + change * (eased + base);
      }
      break;
    case eTween::Path: {
      Vec3 at = r.way->AtPart(float(eased));
      if (base != 0) at += (r.way->points.back() - r.way->points[0]) * float(base);
      values[0] = at.x, values[1] = at.y, values[2] = at.z;
      break;
    }
    case eTween::Jump: {
      double arc = eased * r.count, within = arc - std::floor(arc);
      for (int i = 0; i < r.property.count; i++) values[i] = r.from[i] + (r.to[i] - r.from[i]) * (eased + base);
      values[1] += double(r.height) * 4 * within * (1 - within);
      break;
    }
    case eTween::Shake: {
      float place = Clamp01(float(eased)) * float(r.way->points.size() - 1);
      size_t index = std::min(size_t(place), r.way->points.size() - 2);
      Vec3 offset = Lerp(r.way->points[index], r.way->points[index + 1], place - float(index));
      values[0] = r.from[0] + offset.x, values[1] = r.from[1] + offset.y, values[2] = r.from[2] + offset.z;
      break;
    }
    case eTween::Call:
    case eTween::Sequence: return;
  }
  Write(r, values);
}

// ---- Time

void Advance(Record& r, double time);

// Puts a sequence's part back to its beginning, for the next run.
void Rewind(Record& part, bool forget) {
  if (!part.alive || !part.started) return;
  for (size_t i = part.parts.size(); i-- > 0;) Rewind(*part.parts[i], forget);
  part.run = 0;
  part.over = false;
  part.position = 0;
  if (!forget || part.kind == eTween::Path) {
    if (!Gone(part.subject)) Place(part, 0);
    return;
  }
  // It begins anew from where things are then.
  part.started = false;
  if (part.relative)
    for (int i = 0; i < part.property.count; i++) part.to[i] -= part.from[i];
}

// Moves within one run of a sequence. Parts that begin on the way do so in order.
void MoveSequence(Record& r, double to) {
  bool forward = to >= r.position;
  while (r.alive) {
    double stop = to;
    for (Record* part : r.parts)
      if (forward && part->begin > r.position && part->begin < stop) stop = part->begin;
    for (size_t i = 0; i < r.parts.size() && r.alive; i++) {
      Record& part = *r.parts[forward ? i : r.parts.size() - 1 - i];
      if (!part.alive || (forward && (part.over || part.begin > stop + Clock::TOLERANCE))) continue;
      if (forward) {
        part.rewound = false;
        Advance(part, stop - part.begin);
      } else if (part.started) {
        // The way back.
        if (part.kind == eTween::Call) {
          if (part.over && stop < part.begin + part.Total() - Clock::TOLERANCE) part.over = false, part.run = 0, part.action();
          continue;
        }
        if (part.rewound || (part.over && stop >= part.begin + part.Total())) continue;
        Advance(part, std::max(stop - part.begin, part.delay));
        part.over = false;
        part.rewound = stop <= part.begin + part.delay;
      }
    }
    r.position = stop;
    if (stop == to) return;
  }
}

void EndRun(Record& r) {
  if (r.kind == eTween::Sequence) {
    bool back = r.loopType == eLoopType::Yoyo && r.run % 2 == 1;
    MoveSequence(r, back ? 0 : r.duration);
  }
  if (r.kind == eTween::Call) r.action();
  if (r.alive && r.calls) r.calls->step();
}

void BeginRun(Record& r) {
  r.run++;
  if (r.kind != eTween::Sequence || r.loopType == eLoopType::Yoyo) return;
  for (size_t i = r.parts.size(); i-- > 0;) Rewind(*r.parts[i], r.loopType == eLoopType::Incremental);
  r.position = 0;
}

// To a time since its begin, forwards or, inside a sequence that goes back, backwards.
void Advance(Record& r, double time) {
  if (Gone(r.subject) || Gone(r.target)) return End(r, true);
  time -= r.delay;
  if (time < -Clock::TOLERANCE) return;
  time = std::max(time, 0.0);
  if (!r.started) {
    r.started = true;
    ReadStart(r);
    if (r.calls) r.calls->start();
    if (!r.alive) return;
  }

  bool over = r.duration <= 0;
  int run = over ? 0 : int(std::min((time + Clock::TOLERANCE) / r.duration, 1e9));
  if (r.loops != ENDLESS && run >= r.loops) over = true;
  if (over) run = std::max(r.loops, 1) - 1;
  while (r.run < run) {
    EndRun(r);
    if (!r.alive) return;
    BeginRun(r);
  }
  r.run = run;

  if (Gone(r.subject)) return End(r, true);  // a callback may have destroyed it
  double within = over ? r.duration : Clamp(time - run * r.duration, 0.0, r.duration);
  bool back = r.loopType == eLoopType::Yoyo && run % 2 == 1;
  if (back) within = r.duration - within;
  if (r.kind == eTween::Sequence) MoveSequence(r, within);
  else Place(r, r.duration > 0 ? float(within / r.duration) : back ? 0 : 1);
  if (r.alive && r.calls && r.calls->update) {
    r.updating = true;
    r.calls->update.CallInPlace();
    r.updating = false;
  }
  if (!over || !r.alive) return;

  r.over = true;
  EndRun(r);
  if (r.alive && r.calls) r.calls->complete();
  if (!r.nested) End(r);
}

void Step(Record& r) {
  r.stepped = true;
  if (!r.alive || r.nested) return;
  try {
    double time = Now(r) - r.begin;
    if (!r.fixedStep) return Advance(r, time);
    while (r.alive && r.fixedDone + FIXED_STEP <= time + Clock::TOLERANCE) {
      r.fixedDone += FIXED_STEP;
      Advance(r, r.fixedDone);
    }
  } catch (...) {
    ReportError("a tween");
    End(r, true);
  }
}

// What is made meanwhile waits for the next call.
template <class F>
void StepWhere(size_t first, F&& wanted) {
  for (size_t i = first, count = all.running.size(); i < count; i++)
    if (wanted(*all.running[i])) Step(*all.running[i]);
  Tidy();
}

void StepTweens() {
  StepWhere(0, [](const Record& r) { return r.kind != eTween::Call; });
}
void StepDelays() {
  StepWhere(0, [](const Record& r) { return r.kind == eTween::Call; });
}
// Those that routines have made begin in the same frame.
void StepNew() {
  size_t first = all.running.size();
  while (first > 0 && !all.running[first - 1]->stepped) first--;
  StepWhere(first, [](const Record&) { return true; });
}
Engine::Step stepTweens(ePhase::Tweens, &StepTweens);
Engine::Step stepDelays(ePhase::Delays, &StepDelays);
Engine::Step stepNewTweens(ePhase::Routines, &StepNew);

void CompleteRecord(Record& r) {
  if (r.completing || r.over) return;
  if (Gone(r.subject)) return End(r, true);
  r.completing = true;
  if (r.loops == ENDLESS) r.loops = r.run + 1;
  // The runs between are left out, unless they call something on their way.
  if (r.kind != eTween::Sequence) r.run = std::max(r.loops, 1) - 1;
  try {
    if (r.speedBased && !r.started) Advance(r, r.delay);  // only then its length is known
    if (r.alive) Advance(r, r.Total() + 1);
  } catch (...) {
    ReportError("a tween");
    End(r, true);
  }
}
}  // namespace

// ---- Handles

struct TweenRunner {
  static Tween ToTween(const Record& r) { return From<Tween>(r); }
  template <class Self>
  static Self From(const Record& r) {
    Self self;
    self.handle = {r.slot, r.generation};
    return self;
  }
  template <class Self>
  static Record* Find(const Self& tween) {
    return tween.Find();
  }

  // Moves a tween into a sequence.
  static void Put(Record* into, double at, Record* part) {
    if (!into || !part || part->nested) return;
    for (Record* above = into; above; above = above->parent)
      if (above == part) return;
    if (part->loops == ENDLESS) part->loops = 1;  // the sequence would never get past it
    if (part->speedBased && part->kind != eTween::Sequence && !part->started && !Gone(part->subject)) {
      // Its length has to be known here, so it is measured from where things are now.
      double start[4] = {};
      if (part->fromGiven) std::copy(part->from, part->from + 4, start);
      else Read(*part, start);
      if (part->kind == eTween::Value) {
        double sum = 0;
        for (int i = 0; i < part->property.count; i++) {
          double change = part->relative ? part->to[i] : part->to[i] - start[i];
          sum += change * change;
        }
        part->duration = part->duration > 0 ? std::sqrt(sum) / part->duration : 0;
        part->speedBased = false;
      }
    }
    part->nested = true;
    part->parent = into;
    part->begin = at;
    all.untidy = true;  // it leaves the list of outermost ones
    auto after = std::upper_bound(into->parts.begin(), into->parts.end(), at,
                                  [](double time, const Record* other) { return time < other->begin; });
    into->parts.insert(after, part);
    into->duration = std::max(into->duration, at + part->Total());
  }
};

template <class Self>
TweenRecord* TweenOptions<Self>::Find() const {
  if (handle.slot == 0) return nullptr;
  Record& r = all.records[handle.slot - 1];
  return r.generation == handle.generation && r.alive && !(r.nested && r.over) ? &r : nullptr;
}

#define OPTION(signature, change)            \
  template <class Self>                      \
  Self TweenOptions<Self>::signature const { \
    if (Record* r = Find()) {                \
      change;                                \
    }                                        \
    return Same();                           \
  }
OPTION(SetEase(eEase ease, float overshoot), r->ease = ease; r->overshoot = overshoot; r->curve.reset())
OPTION(SetEase(const Curve& curve), r->curve = std::make_unique<Curve>(curve))
OPTION(SetDelay(float seconds), r->delay = std::max(seconds, 0.0f))
OPTION(SetLoops(int count, eLoopType type), r->loops = count < 0 ? ENDLESS : std::max(count, 1); r->loopType = type)
OPTION(SetSpeedBased(bool on), r->speedBased = on)
OPTION(SetRelative(bool on), r->relative = on)
OPTION(SetRealTime(bool on), if (r->nested) return Same(); double passed = Now(*r) - r->begin; r->realTime = on;
       r->begin = Now(*r) - passed)
OPTION(SetFixedStep(bool on), r->fixedStep = on)
OPTION(SetTarget(const Tracked* target), r->target = target ? target->GetHandle() : Handle())
OPTION(SetId(std::string_view id), r->id = id)
OPTION(OnStart(Action<> call), r->Calls().start = std::move(call))
OPTION(OnStep(Action<> call), r->Calls().step = std::move(call))
OPTION(OnComplete(Action<> call), r->Calls().complete = std::move(call))
OPTION(OnKill(Action<> call), r->Calls().kill = std::move(call))
#undef OPTION

template <class Self>
Self TweenOptions<Self>::OnUpdate(Action<> call) const {
  Record* r = Find();
  if (r && r->updating) Log::Error("a tween's OnUpdate can't be replaced while it runs");
  else if (r) r->Calls().update = std::move(call);
  return Same();
}

template <class Self>
Self TweenOptions<Self>::SetSettings(const TweenSettings& settings) const {
  if (Record* r = Find(); r && r->kind != eTween::Sequence) r->duration = settings.duration;
  SetEase(settings.ease, settings.overshoot);
  if (!settings.curve.Empty()) SetEase(settings.curve);
  SetDelay(settings.delay);
  SetLoops(settings.loops, settings.loopType);
  SetSpeedBased(settings.speedBased);
  SetRelative(settings.relative);
  return SetRealTime(settings.realTime);
}

template <class Self>
void TweenOptions<Self>::Kill() const {
  Record* r = Find();
  if (!r) return;
  End(*r);
  EndIfEmpty(r->parent);
}

template <class Self>
void TweenOptions<Self>::Complete() const {
  if (Record* r = Find()) CompleteRecord(*r);
}

template <class Self>
float TweenOptions<Self>::Duration() const {
  Record* r = Find();
  return r ? float(r->duration) : 0;
}

template <class Self>
float TweenOptions<Self>::Progress() const {
  Record* r = Find();
  if (!r || !r->started || r->duration <= 0) return 0;
  double now = r->nested ? r->parent->position : Now(*r);
  return Clamp01(float((now - r->begin - r->delay) / r->duration - r->run));
}

template class TweenOptions<Tween>;
template class TweenOptions<Sequence>;

// ---- Sequences

Sequence::operator Tween() const {
  Record* r = Find();
  return r ? TweenRunner::ToTween(*r) : Tween();
}

Sequence Sequence::Append(Tween tween) const {
  if (Record* r = Find()) {
    r->joinAt = r->duration;
    TweenRunner::Put(r, r->joinAt, TweenRunner::Find(tween));
  }
  return *this;
}

Sequence Sequence::AppendInterval(float seconds) const {
  if (Record* r = Find()) r->duration += double(seconds);
  return *this;
}

Sequence Sequence::AppendCall(Action<> call) const { return Append(Tweens::DelayedCall(0, std::move(call))); }

Sequence Sequence::Join(Tween tween) const {
  if (Record* r = Find()) TweenRunner::Put(r, r->joinAt, TweenRunner::Find(tween));
  return *this;
}

Sequence Sequence::Insert(float time, Tween tween) const {
  TweenRunner::Put(Find(), double(time), TweenRunner::Find(tween));
  return *this;
}

Sequence Sequence::InsertCall(float time, Action<> call) const { return Insert(time, Tweens::DelayedCall(0, std::move(call))); }

// ---- Making

Tween TweenParts::Start(const Tracked* target, const TweenProperty& property, const double* to, float seconds) {
  if (!target) throw MissingReference(PrettyTypeName<Tracked>());
  Record& r = Make(eTween::Value, double(seconds));
  r.subject = r.target = target->GetHandle();
  r.property = property;
  std::copy(to, to + property.count, r.to);
  return TweenRunner::ToTween(r);
}

Tween TweenParts::Start(const Tracked* owner, int count, std::function<void(const double*)> set, const double* from,
                        const double* to, float seconds) {
  TweenProperty property{nullptr, nullptr, count};
  Tween tween = Start(owner, property, to, seconds);
  Record& r = *TweenRunner::Find(tween);
  r.set = std::move(set);
  r.fromGiven = true;
  std::copy(from, from + count, r.from);
  return tween;
}

namespace {
// A property of objects, by its getter and setter.
template <auto GET, auto SET>
constexpr TweenProperty Of(bool angle = false) {
  using Access = TweenParts::Access<GET, SET>;
  using V = typename Access::Value;
  return {[](Tracked* at, double* values) { TweenParts::Write<V>(Access::Get(static_cast<Object*>(at)), values); },
          [](Tracked* at, const double* values) { Access::Set(static_cast<Object*>(at), TweenParts::Read<V>(values)); },
          TweenParts::COUNT<V>, angle};
}
// One axis of it.
template <int AXIS, auto GET, auto SET>
constexpr TweenProperty Axis() {
  using Access = TweenParts::Access<GET, SET>;
  return {[](Tracked* at, double* values) {
    auto value = Access::Get(static_cast<Object*>(at));
    *values = double((&value.x)[AXIS]);
  }, [](Tracked* at, const double* values) {
    auto value = Access::Get(static_cast<Object*>(at));
    (&value.x)[AXIS] = float(*values);
    Access::Set(static_cast<Object*>(at), value);
  }, 1};
}

constexpr auto SET_SCALE = static_cast<void (Object::*)(Vec3)>(&Object::SetLocalScale);
constexpr TweenProperty WORLD = Of<&Object::Position, &Object::SetPosition>();
constexpr TweenProperty LOCAL = Of<&Object::LocalPosition, &Object::SetLocalPosition>();
constexpr TweenProperty ANCHORED = Of<&Object::AnchoredPosition, &Object::SetAnchoredPosition>();
constexpr TweenProperty ANCHORS = {[](Tracked* at, double* values) {
  const LayoutRect& rect = static_cast<Object*>(at)->Layout();
  TweenParts::Write<Vec4>({rect.anchorMin.x, rect.anchorMin.y, rect.anchorMax.x, rect.anchorMax.y}, values);
}, [](Tracked* at, const double* values) {
  auto value = TweenParts::Read<Vec4>(values);
  static_cast<Object*>(at)->SetAnchors({value.x, value.y}, {value.z, value.w});
}, 4};

template <class T>
Tween StartValue(Object* object, const TweenProperty& property, T to, float seconds) {
  double end[4];
  TweenParts::Write<T>(to, end);
  return TweenParts::Start(object, property, end, seconds);
}

Tween StartPath(Object* object, const TweenProperty& property, std::vector<Vec3> points, float seconds, int resolution,
                ePathType type) {
  if (points.empty()) return StartValue(object, property, Vec3(), 0).SetRelative();
  Tween tween = StartValue(object, property, points.back(), seconds);
  Record& r = *TweenRunner::Find(tween);
  r.kind = eTween::Path;
  r.way = std::make_unique<Way>();
  r.way->points = std::move(points);
  r.way->resolution = std::max(resolution, 1);
  r.way->type = type;
  return tween;
}

template <class T>
Tween StartJump(Object* object, const TweenProperty& property, T to, float height, int count, float seconds) {
  Tween tween = StartValue(object, property, to, seconds);
  Record& r = *TweenRunner::Find(tween);
  r.kind = eTween::Jump;
  r.height = height;
  r.count = std::max(count, 1);
  return tween;
}
}  // namespace

Tween Tweens::Move(Object* object, Vec3 to, float seconds) { return StartValue(object, WORLD, to, seconds); }
Tween Tweens::MoveX(Object* object, float to, float seconds) {
  return StartValue(object, Axis<0, &Object::Position, &Object::SetPosition>(), to, seconds);
}
Tween Tweens::MoveY(Object* object, float to, float seconds) {
  return StartValue(object, Axis<1, &Object::Position, &Object::SetPosition>(), to, seconds);
}
Tween Tweens::MoveLocal(Object* object, Vec3 to, float seconds) { return StartValue(object, LOCAL, to, seconds); }
Tween Tweens::MoveLocalY(Object* object, float to, float seconds) {
  return StartValue(object, Axis<1, &Object::LocalPosition, &Object::SetLocalPosition>(), to, seconds);
}
Tween Tweens::MoveAnchored(Object* object, Vec2 to, float seconds) { return StartValue(object, ANCHORED, to, seconds); }
Tween Tweens::MoveAnchoredX(Object* object, float to, float seconds) {
  return StartValue(object, Axis<0, &Object::AnchoredPosition, &Object::SetAnchoredPosition>(), to, seconds);
}
Tween Tweens::MoveAnchoredY(Object* object, float to, float seconds) {
  return StartValue(object, Axis<1, &Object::AnchoredPosition, &Object::SetAnchoredPosition>(), to, seconds);
}
Tween Tweens::Anchors(Object* object, Vec2 min, Vec2 max, float seconds) {
  return StartValue(object, ANCHORS, Vec4{min.x, min.y, max.x, max.y}, seconds);
}
Tween Tweens::Scale(Object* object, Vec3 to, float seconds) {
  return StartValue(object, Of<&Object::LocalScale, SET_SCALE>(), to, seconds);
}
Tween Tweens::Scale(Object* object, float to, float seconds) { return Scale(object, Vec3(to, to, to), seconds); }
Tween Tweens::ScaleX(Object* object, float to, float seconds) {
  return StartValue(object, Axis<0, &Object::LocalScale, SET_SCALE>(), to, seconds);
}
Tween Tweens::Rotate(Object* object, float to, float seconds) {
  return StartValue(object, Of<&Object::LocalAngle, &Object::SetLocalAngle>(true), to, seconds);
}
Tween Tweens::RotateWorld(Object* object, float to, float seconds) {
  return StartValue(object, Of<&Object::Angle, &Object::SetAngle>(true), to, seconds);
}
Tween Tweens::RotateBy(Object* object, float degrees, float seconds) {
  return StartValue(object, Of<&Object::LocalAngle, &Object::SetLocalAngle>(), degrees, seconds).SetRelative();
}
Tween Tweens::RotateAxes(Object* object, Vec3 to, float seconds) {
  return StartValue(object, Of<&Object::LocalAngles, &Object::SetLocalAngles>(), to, seconds);
}
Tween Tweens::Height(Object* object, float to, float seconds) {
  return StartValue(object, Axis<1, &Object::Size, &Object::SetSize>(), to, seconds);
}

Tween Tweens::Path(Object* object, std::vector<Vec3> points, float seconds, int resolution, ePathType type) {
  return StartPath(object, WORLD, std::move(points), seconds, resolution, type);
}
Tween Tweens::PathLocal(Object* object, std::vector<Vec3> points, float seconds, int resolution, ePathType type) {
  return StartPath(object, LOCAL, std::move(points), seconds, resolution, type);
}
Tween Tweens::Jump(Object* object, Vec3 to, float height, int count, float seconds) {
  return StartJump(object, WORLD, to, height, count, seconds);
}
Tween Tweens::JumpLocal(Object* object, Vec3 to, float height, int count, float seconds) {
  return StartJump(object, LOCAL, to, height, count, seconds);
}
Tween Tweens::JumpAnchored(Object* object, Vec2 to, float height, int count, float seconds) {
  return StartJump(object, ANCHORED, to, height, count, seconds);
}

Tween Tweens::Shake(Object* object, float seconds, Vec3 strength, int vibrato, float randomness, bool fadeOut) {
  Tween tween = StartValue(object, LOCAL, strength, seconds);
  Record& r = *TweenRunner::Find(tween);
  r.kind = eTween::Shake;
  r.count = vibrato;
  r.randomness = randomness;
  r.fadeOut = fadeOut;
  return tween;
}

Sequence Tweens::Sequence() { return TweenRunner::From<::Sequence>(Make(eTween::Sequence, 0)); }

Tween Tweens::DelayedCall(float seconds, Action<> call, bool realTime) {
  Record& r = Make(eTween::Call, double(seconds));
  r.action = std::move(call);
  return TweenRunner::ToTween(r).SetRealTime(realTime);
}

// ---- By target

namespace {
// Also looks inside sequences.
template <class F>
void ForEach(const std::vector<Record*>& list, F&& visit) {
  for (size_t i = 0, count = list.size(); i < count; i++) {
    Record* r = list[i];
    if (!r->alive || (&list == &all.running && r->nested)) continue;
    if (visit(*r)) continue;
    ForEach(r->parts, visit);
  }
}

template <class F>
void KillWhere(F&& wanted) {
  ForEach(all.running, [&](Record& r) {
    if (!wanted(r)) return false;
    End(r);
    EndIfEmpty(r.parent);
    return true;
  });
}
}  // namespace

void Tweens::Kill(const Tracked* target) {
  if (target) KillWhere([handle = target->GetHandle()](const Record& r) { return r.target == handle; });
}

void Tweens::Kill(std::string_view id) {
  if (!id.empty()) KillWhere([id](const Record& r) { return r.id == id; });
}

void Tweens::KillAll() {
  KillWhere([](const Record&) { return true; });
}

void Tweens::Complete(const Tracked* target) {
  if (!target) return;
  ForEach(all.running, [handle = target->GetHandle()](Record& r) {
    if (r.target != handle) return false;
    CompleteRecord(r);
    return true;
  });
}

bool Tweens::Running(const Tracked* target) {
  bool found = false;
  if (target)
    ForEach(all.running, [&, handle = target->GetHandle()](const Record& r) { return found = found || r.target == handle; });
  return found;
}

size_t Tweens::Count() {
  return size_t(std::count_if(all.running.begin(), all.running.end(), [](const Record* r) { return r->alive && !r->nested; }));
}

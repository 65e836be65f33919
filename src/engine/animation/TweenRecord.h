// TweenRecord.h: what is remembered of each tween and sequence while it lives. Only the files Tween….cpp need it: Tween.cpp takes
// orders, Tween.Motion.cpp moves, and Tween.Make.cpp makes tweens.
#pragma once
#include <memory>

#include "engine/animation/Tween.h"
#include "engine/animation/TweenWay.h"

// Records are used again, so one that ends gets another generation: old handles no longer find it.
struct TweenRecord {
  enum class eKind : uint8_t { Value, Path, Jump, Shake, Call, Sequence };
  static constexpr int ENDLESS = -1;

  eKind kind = eKind::Value;
  eEase ease = eEase::OutQuad;
  eLoopType loopType = eLoopType::Restart;
  bool isAlive = false;
  bool hasStarted = false;  // Its delay is over, and the start value was read.
  bool hasHadFrame = false;
  bool isOver = false;     // It is at its end. Only parts of a sequence live on then.
  bool isRewound = false;  // The sequence around it went back beyond its beginning.
  bool isPart = false;     // of a sequence
  bool realTime = false;
  bool speedBased = false;
  bool relative = false;
  bool fixedStep = false;
  bool isStartGiven = false;  // The start value isn't read from the target.
  bool fadesOut = false;      // a shake that gets weaker
  bool isCompleting = false;
  bool isCallingUpdate = false;
  uint32_t slot = 0, generation = 1;

  // Times are in seconds.
  double begin = 0;  // by its clock; for a part, from the start of the sequence
  double delay = 0;
  double duration = 0;  // of one run; with `speedBased` still a speed
  int loops = 1;
  int run = 0;     // counted from 0
  Handle subject;  // what it changes
  Handle target;   // by what Tweens::Kill finds it
  struct Calls {
    Action<> start, update, step, complete, kill;
  };
  std::unique_ptr<Calls> calls;
  std::unique_ptr<Curve> curve;
  TweenProperty property{};
  float overshoot = DEFAULT_OVERSHOOT;
  double from[4], to[4];
  // Most frames need nothing of what follows: so it stands last, and stays out of the processor's cache.

  std::function<void(const double*)> setNumbers;  // in place of the property
  std::unique_ptr<TweenWay> way;                  // of a path or a shake
  Action<> action;                                // of a call
  std::string id;
  float jumpHeight = 0;
  int count = 0;              // a jump's arcs, or how often a shake goes to and fro in a second
  float randomness = 0;       // of a shake, in degrees
  double fixedStepsDone = 0;  // in seconds

  // ---- Of a sequence
  std::vector<TweenRecord*> parts;  // by `begin`
  TweenRecord* parent = nullptr;    // the sequence around it
  double position = 0;              // in the present run
  double lastAppended = 0;          // where that part begins

  Calls& MakeCalls() {
    if (!calls) calls = std::make_unique<Calls>();
    return *calls;
  }
  double WholeDuration() const { return delay + duration * std::max(loops, 1); }
  double Now() const;  // by the clock that it follows
};

namespace TweenRecords {
using Record = TweenRecord;

Record& Make(Record::eKind kind, double duration);
// None if it has ended.
Record* Find(Handle handle);
// All that are no part of a sequence, in the order in which they were made. Some may have ended, or have become parts, since the
// last RemoveEnded.
std::vector<Record*>& Outermost();

enum class eEnd : uint8_t { CallsOnKill, IsSilent };
// Its parts end with it. The records stay until RemoveEnded, since somebody may be at work on them.
void End(Record& record, eEnd how = eEnd::CallsOnKill);
// Ends a sequence in which nothing moves any more, and those around it. May be none.
void EndIfNothingMoves(Record* sequence);
// Takes a record out of the list, since it has become part of a sequence.
void OnBecamePart(Record& record);
void RemoveEnded();

// Whether a handle has led to something that is gone. False for an empty handle.
inline bool IsGone(Handle handle) { return handle != Handle() && !RefTable::Find(handle); }
}  // namespace TweenRecords

// Tween.Motion.cpp
namespace TweenMotion {
void ReadNow(const TweenRecord& record, double* values);
void Complete(TweenRecord& record);
}  // namespace TweenMotion

// Turns records into what the game holds, and back.
struct TweenHandles {
  template <class Self>
  static Self For(const TweenRecord& record) {
    Self self;
    self.handle = {record.slot, record.generation};
    return self;
  }
  template <class Self>
  static TweenRecord* Find(const Self& tween) {
    return tween.Find();
  }
};

// TweenRecord.h: one tween, sequence or delayed call while it lives: its settings, how far it has come, and what it does. The
// game holds a Tween or Sequence (Tween.h), which finds its record as long as that lives.
#pragma once
#include "engine/tweens/TweenMovement.h"
#include "engine/tweens/TweenSequence.h"

struct TweenRecord {
  static constexpr int ENDLESS = -1;

  // ---- What it does. A delayed call has neither of these.

  std::unique_ptr<TweenMovement> movement;
  std::unique_ptr<TweenSequence> sequence;
  bool IsCall() const { return !movement && !sequence; }

  // ---- How far it is

  enum class eProgress : uint8_t {
    Waiting,  // for the end of its delay
    Moving,
    Over,     // at its end. Only parts of a sequence live on then.
    Rewound,  // The sequence around it went back beyond its beginning.
  };
  bool isAlive = false;
  bool hasHadFrame = false;
  eProgress progress = eProgress::Waiting;
  int run = 0;                    // counted from 0
  double begin = 0;               // by its clock; for a part, from the start of the sequence
  TweenRecord* parent = nullptr;  // the sequence around it
  double Now() const;             // by the clock that it follows
  double WholeDuration() const { return delay + duration * std::max(loops, 1); }
  // From 0 to 1, before easing.
  float PartOfRun() const;

  // ---- Settings. Times are in seconds.

  double delay = 0;
  double duration = 0;  // of one run; with `speedBased` still a speed
  int loops = 1;
  eLoopType loopType = eLoopType::Restart;
  eEase ease = eEase::OutQuad;
  float overshoot = DEFAULT_OVERSHOOT;
  std::unique_ptr<Curve> curve;  // in place of the ease
  Handle target;                 // by what Tweens::Kill finds it
  bool speedBased = false;
  bool relative = false;
  bool fixedStep = false;
  bool realTime = false;
  struct Calls {
    Action<> start, update, step, complete, kill;
  };
  std::unique_ptr<Calls> calls;
  Calls& MakeCalls() {
    if (!calls) calls = std::make_unique<Calls>();
    return *calls;
  }
  // Most frames read nothing of what follows. So it stands last, and stays out of the processor's cache.
  Action<> action;  // of a delayed call
  std::string id;

  // ---- Moving. Each call of the game may end this, or destroy what it changes.

  // Moves on to a time since its begin, with all calls that belong to what lies between.
  void MoveTo(double time);
  // Moves back to such a time, as a part of a sequence that goes back.
  void GoBackTo(double time);
  // Puts it back to its beginning, for the next run of the sequence around it.
  void Rewind(eStartValue startValue);
  // Jumps to the end, with all calls that still belong to it.
  void Complete();
  // Finds its way. From then on the duration is known if it was given as a speed.
  void PrepareMovement();

  // ---- For TweenRecords and TweenFrames

  double fixedStepsDone = 0;  // in seconds
  uint32_t slot = 0, generation = 1;

  // ---- For OnUpdate
  bool isCallingUpdate = false;

 private:
  // A time since the first run began, as a run and a time within it.
  struct Moment {
    int run = 0;
    double timeInRun = 0;
    bool isEnd = false;  // of the last run
  };
  Moment MomentAt(double timeSinceDelay) const;
  bool IsWayBack(int ofRun) const { return loopType == eLoopType::Yoyo && ofRun % 2 == 1; }
  bool HasLostTarget() const;
  void BeginFirstRun();
  void BeginNextRun();
  void EndRun();
  void ShowMoment(const Moment& moment);
  bool Place(float partOfRun);  // false when what it moves is gone

  bool isCompleting = false;
};
